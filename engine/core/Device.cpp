/*
 * Reads facts about the machine from SDL and the C library once, in the constructor, and passes
 * later requests for the clipboard, a web page or the screen saver on to SDL.
 */
#include "engine/core/Device.h"

#include "engine/core/EngineOptions.h"
#include "engine/core/Log.h"

#include <SDL.h>

#include <sys/utsname.h>

#include <ctime>

namespace {

std::string SystemLanguage() {
    std::unique_ptr<SDL_Locale, void (*)(void*)> preferred(SDL_GetPreferredLocales(), SDL_free);
    std::string language = preferred && preferred->language ? preferred->language : "";
    // The C locale's name has one letter, and like POSIX it names no real language.
    if (language.size() < 2 || language == "POSIX") return "en";
    return preferred->country ? language + "-" + preferred->country : language;
}

}  // namespace

Device::Device() : language(SystemLanguage()), totalMemory(SDL_GetSystemRAM()) {
    const EngineOptions& options = EngineOptions::Current();
    version = options.version;
    versionCode = options.versionCode;
    tzset();
    timeZone = tzname[0];
    utsname names{};
    uname(&names);
    system = fmt::format("{} {}", names.sysname, names.release);
    model = fmt::format("{} computer", names.sysname);
    if (options.window) browser = [](const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; };
}

std::string Device::Clipboard() const {
    // Without SDL's video there is no system clipboard to ask, so the copy that SetClipboard keeps
    // answers.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return clipboard;
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(const std::string& text) {
    clipboard = text;
    SDL_SetClipboardText(text.c_str());
}

bool Device::OpenPage(const std::string& url) {
    bool page = url.starts_with("https://") || url.starts_with("http://");
    // As plain char, letters beyond ASCII could be negative and would then count as lower than a
    // space.
    if (!page || url.size() > 2048 || std::ranges::any_of(url, [](unsigned char letter) { return letter <= ' ' || letter == 127; })) {
        Log::Warning("Link not opened: it is not a web address");
        return false;
    }
    // With no browser set, a valid address counts as opened.
    return !browser || browser(url);
}

void Device::KeepAwake(bool awake) {
    if (awake) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}
