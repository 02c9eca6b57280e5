#include "game/save/DeviceHelper.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/EngineOptions.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/draw/Screen.h"
#include "game/core/Format.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

#include <sys/random.h>

const std::string& DeviceHelper::GetInstallationId() {
    static PerRun<std::string> kept;
    std::string& id = *kept;
    if (!id.empty()) return id;
    std::string path = Files::DataFolder() + "/device";
    id = Files::Read(path).value_or("");
    if (id.size() == 32 && id.find_first_not_of("0123456789abcdef") == id.npos) return id;
    if (Files::Exists(path)) Files::PutAside(path);
    char bits[16];
    if (getentropy(bits, sizeof bits) != 0) throw std::runtime_error("cannot get random bits from the system");
    id = ToHex({bits, sizeof bits});
    Files::Replace(path, id, {.secret = true, .sync = true});
    return id;
}

std::string DeviceHelper::GetDeviceId() {
    auto& save = StorageManager::Instance();
    if (!save.Inited()) return GetInstallationId();
    auto& known = save.GetStorage<StorageCommon>().DeviceId;
    if (known->empty()) known = GetInstallationId();
    return known;
}

DeviceHelper::NetworkStatus DeviceHelper::GetNetworkStatus() {
    switch (Device::Instance().network) {
    case NetworkKind::None: return NetworkStatus::NoNetwork;
    case NetworkKind::Mobile: return NetworkStatus::Cellular;
    case NetworkKind::Local: return NetworkStatus::Wifi;
    }
    return NetworkStatus::Unknown;
}

std::string DeviceHelper::GetUserAgent() {
    return EngineOptions::Current().title + "/" + GetPlatformString() + "/" + Device::Instance().version;
}

uint64_t DeviceHelper::CurrentTimeMillis() { return static_cast<uint64_t>(Clock::Instance().UtcNow()); }

std::string DeviceHelper::GetResolution() {
    Vec2 size = Screen::Instance().Size();
    return Format("{0} x {1}", size.x, size.y);
}

std::string DeviceHelper::GetLanguage() {
    static constexpr std::pair<std::string_view, const char*> names[] = {
        {"af", "Afrikaans"}, {"ar", "Arabic"}, {"be", "Belarusian"}, {"bg", "Bulgarian"}, {"ca", "Catalan"}, {"cs", "Czech"},
        {"da", "Danish"}, {"de", "German"}, {"el", "Greek"}, {"en", "English"}, {"es", "Spanish"}, {"et", "Estonian"},
        {"eu", "Basque"}, {"fi", "Finnish"}, {"fo", "Faroese"}, {"fr", "French"}, {"he", "Hebrew"}, {"hr", "Croatian"},
        {"hu", "Hungarian"}, {"id", "Indonesian"}, {"is", "Icelandic"}, {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"},
        {"lt", "Lithuanian"}, {"lv", "Latvian"}, {"nb", "Norwegian"}, {"nl", "Dutch"}, {"nn", "Norwegian"}, {"pl", "Polish"},
        {"pt", "Portuguese"}, {"ro", "Romanian"}, {"ru", "Russian"}, {"sk", "Slovak"}, {"sl", "Slovenian"}, {"sr", "Serbian"},
        {"sv", "Swedish"}, {"th", "Thai"}, {"tr", "Turkish"}, {"uk", "Ukrainian"}, {"vi", "Vietnamese"}, {"zh", "Chinese"}};
    const std::string& language = Device::Instance().language;
    std::string code = language.substr(0, language.find('-'));
    auto known = std::ranges::find(names, code, [](auto& name) { return name.first; });
    return known != std::end(names) ? known->second : code;
}

std::string DeviceHelper::GetTimezone() {
    const std::string& zone = Device::Instance().timeZone;
    return zone.empty() ? "UNKNOWN" : zone;
}

bool CommonUtils::IsEmulator() { return Device::Instance().model.find("Netease") != std::string::npos; }
