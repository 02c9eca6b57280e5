#include "engine/draw/Renderer.h"

#include "engine/core/EngineOptions.h"
#include "engine/core/Log.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <dlfcn.h>
#include <sys/shm.h>
#include <sys/syscall.h>
#include <unistd.h>

// SDL's own renderer shows its pictures through memory that it opens to all users of the computer, who could read the player's letters there.
// This function takes the place of the C library's.
extern "C" int shmget(key_t key, size_t size, int flags) noexcept { return static_cast<int>(syscall(SYS_shmget, key, size, flags & ~077)); }

// Without a display, SDL quietly chooses a driver that shows nothing.
static bool HasDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        unsetenv("SDL_VIDEODRIVER");   // it may name a kind of desktop that isn't running now
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    }
    std::string_view driver = SDL_GetCurrentVideoDriver();
    return std::getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

// An error that the X server reports would end the program, such as when the graphics driver was updated and waits for a restart. Ignored,
// it only makes SDL choose another renderer.
static void IgnoreDisplayErrors() {
    using Handler = int (*)(void* display, void* error);
    void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);   // null under Wayland
    auto set = library ? reinterpret_cast<Handler (*)(Handler)>(dlsym(library, "XSetErrorHandler")) : nullptr;
    if (set) set([](void*, void*) { return 0; });
}

static bool IsSoftware(SDL_Renderer* renderer) {
    SDL_RendererInfo info{};
    return SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
}

// The window fits into the screen with its title bar, beside the desktop's own bars. Wayland doesn't tell how much room those need.
static SDL_Rect PlaceFor(const EngineOptions& options) {
    SDL_Rect screen{0, 0, options.width, options.height};
    SDL_GetDisplayBounds(0, &screen);
    SDL_Rect free = screen;
    SDL_GetDisplayUsableBounds(0, &free);
    const int scale = std::max(std::min(screen.w / 1920, screen.h / 1080), 1);   // a 4K screen has small pixels
    const int bar = 40 * scale;
    free.h = std::min(free.h, screen.h - bar) - bar;
    const int width = std::min(options.width * scale, free.w), height = std::min(options.height * scale, free.h);
    return {free.x + (free.w - width) / 2, free.y + (free.h - height) / 2, width, height};
}

static Renderer OpenWindow(const EngineOptions& options) {
    Renderer made;
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());   // the desktop shows it where it lists what plays sound or keeps the screen on
    if (!HasDisplay()) {
        Log::Error("There is no display: start the game in a desktop session, or with --headless");
        return made;
    }
    IgnoreDisplayErrors();
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");             // the click that brings the window to the front counts, too
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");            // or a long text that is being composed comes in pieces
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");   // or some desktops turn off their shadows and transparency
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");            // Input ends the game, perhaps after a question
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");             // or SDL's own renderer shows its pictures through a slow OpenGL
    SDL_Rect place = PlaceFor(options);
    made.window = SDL_CreateWindow(options.title.c_str(), place.x, place.y, place.w, place.h,
                                   SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (made.window) made.renderer = SDL_CreateRenderer(made.window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
    if (made.window && !made.renderer) made.renderer = SDL_CreateRenderer(made.window, -1, SDL_RENDERER_SOFTWARE);
    if (made.renderer) made.software = IsSoftware(made.renderer);   // SDL falls back to it by itself, too
    else Log::Error("No window: {}", SDL_GetError());
    SDL_StopTextInput();   // else a screen keyboard comes up at each return to the game, but not for the first field
    return made;
}

static Renderer OpenOffscreen() {
    Renderer made;
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);   // whatever SDL_VIDEODRIVER names
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        SDL_Window* window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        if (window) made.renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
    }
    if (!made.renderer) Log::Warning("No OpenGL without a display ({}): drawing with the software renderer", SDL_GetError());
    return made;
}

static Renderer OpenPlain() {
    // It draws into textures only, so its own surface can be small.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_RGBA32);
    return {nullptr, SDL_CreateSoftwareRenderer(surface), true};
}

Renderer& Renderer::Get() {
    const EngineOptions& options = EngineOptions::Current();
    if (options.window) {
        static Renderer window = OpenWindow(options);
        if (window.renderer) return window;
    } else if (options.smooth) {
        static Renderer offscreen = OpenOffscreen();
        if (offscreen.renderer) return offscreen;
    }
    static Renderer plain = OpenPlain();
    return plain;
}

int Renderer::RefreshRate() {
    SDL_DisplayMode mode{};
    if (EngineOptions::Current().window) SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Get().window), &mode);
    return mode.refresh_rate;
}
