#include "engine/Engine.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/core/Scene.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Worker.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Animations.h"
#include "engine/motion/Tween.h"
#include "engine/net/Http.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/WindowClosing.h"

#include <SDL.h>
#include <malloc.h>

#include <chrono>
#include <cmath>
#include <stdexcept>
#include <thread>

namespace {
Engine* running = nullptr;
}

Engine::Engine(EngineOptions options) {
    if (running) throw std::logic_error("an engine is already running");
    running = this;
    // Returns the memory of the largest pictures to the system when it is freed; by default, glibc would soon keep it. What SDL's own
    // renderer needs for a wall wider than the screen is below the limit: allocating it again each frame costs too much.
    mallopt(M_MMAP_THRESHOLD, 10 << 20);
    mallopt(M_TRIM_THRESHOLD, 20 << 20);
    mallopt(M_ARENA_MAX, 1);   // else each thread that decodes pictures would keep as much memory as it once needed
    RunStorage::Clear();   // destroys what was made since the last run
    EngineOptions::Current() = std::move(options);
    Log::SetEnabled(true);
    MainLoop::Instance();   // made before any thread can ask for it
    Scene::Instance();
}

Engine::~Engine() {
    Scene::Instance().TellAll([](Component& component) { component.OnQuit(); });
    MainLoop::Instance().Leaving();
    Worker::Instance().Stop();
    Scene::Instance().DestroyAll();
    RunStorage::Clear();
    running = nullptr;
}

Engine& Engine::Current() { return *running; }

void Engine::Frame(float seconds) {
    if (paused) return;
    Scene& scene = Scene::Instance();
    if (cover) {
        Pointers::Instance().Wait(seconds);
        Input::Instance().Step();
        if (auto instead = cover) instead(seconds);   // a copy: the call may end the cover
        scene.Clean();
        Layout::Now();
        return Screen::Instance().Draw();
    }
    Clock::Instance().Advance(seconds);
    MainLoop::Instance().Run();
    Worker::Instance().Step();
    Input::Instance().Step();
    Http::Instance().Step();
    Sound::Instance().Step(focused);
    scene.RunSteps();
    Routines::Step();
    Tweens::Step();
    Animations::Step();
    scene.RunLateSteps();
    scene.Clean();
    Layout::Now();
    Screen::Instance().Draw();
    Routines::EndFrame();
    scene.Clean();
}

// At least `wanted` frames a second, but each stays for a whole number of the screen's refreshes, or what moves would tremble.
static double FrameRate(double wanted) {
    const int screen = Renderer::RefreshRate();
    const double refreshes = std::floor(screen / wanted + 0.05);   // a screen of 119.88 Hz counts as one of 120
    return refreshes > 0 ? screen / refreshes : wanted;
}

void Engine::Run() {
    using Time = std::chrono::steady_clock;
    Time::time_point last = Time::now();
    double up = Clock::Instance().Uptime();
    while (!quitting) {
        Input::Instance().Poll([this](const SDL_Event& event) { OnEvent(event); });
        Time::time_point now = Time::now();
        float seconds = std::chrono::duration<float>(now - last).count();
        // Only Uptime goes on while the machine sleeps. After that, the game is told that it was paused.
        constexpr double noticed = 3;
        double before = std::exchange(up, Clock::Instance().Uptime());
        if (up - before - seconds > noticed) {
            Screen::Instance().OnExposed();   // some graphics drivers have lost what was painted
            if (!paused) {
                Pause(true);
                Pause(false);
            }
        }
        Frame(seconds);
        last = now;
        // Half the frames are enough while another window has the focus.
        const double rate = FrameRate(Clock::Instance().TargetFrameRate() / (focused ? 1.0 : 2.0));
        // Sleeps only for what is left of the frame: drawing may have waited for vertical sync already. A tap ends the sleep:
        // the kitchen answers when it begins, a button when it ends.
        const Time::time_point next = now + std::chrono::microseconds(paused ? 50'000 : static_cast<int>(1e6 / rate) - 500);
        const std::chrono::milliseconds look(focused && !paused ? 4 : 50);
        while (Time::now() < next && !Input::TapWaits()) std::this_thread::sleep_until(std::min(next, Time::now() + look));
    }
    // The game may have been closed while paused or covered. Callers can still run frames to finish something.
    paused = false;
    cover = {};
    Input::Instance().Covered = false;
}

void Engine::OnEvent(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT: return Quit();
    case SDL_APP_LOWMEMORY: return LowMemory();
    case SDL_RENDER_TARGETS_RESET: return Screen::Instance().OnExposed();
    case SDL_WINDOWEVENT: return OnWindowEvent(event.window.event);
    case SDL_AUDIODEVICEREMOVED:
        if (!event.adevice.iscapture) Sound::Instance().OnDeviceLost();   // perhaps not the game's: on SDL 3, the event doesn't tell
    }
}

void Engine::OnWindowEvent(uint8_t event) {
    switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(Renderer::Get().renderer, &width, &height);
        return Screen::Instance().SetSize(width, height);
    }
    case SDL_WINDOWEVENT_EXPOSED: return Screen::Instance().OnExposed();
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        // SDL begins with text input switched on, unless it shows a keyboard itself. Some Wayland desktops show theirs then, and don't hide
        // it before the window has the focus.
        if (static bool first = true; std::exchange(first, false) && !SDL_IsTextInputActive() && !SDL_HasScreenKeyboardSupport()) {
            SDL_StartTextInput();
            SDL_StopTextInput();
        }
        return Focus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Focus(false);
    case SDL_WINDOWEVENT_MINIMIZED: return Pause(true);
    case SDL_WINDOWEVENT_RESTORED: return Pause(false);
    case SDL_WINDOWEVENT_CLOSE:   // while nothing moves, no question could be seen
        if (WindowClosing::Instance().Ask() || Paused()) Quit();
    }
}

void Engine::Focus(bool gained) {
    if (focused == gained) return;
    focused = gained;
    Scene::Instance().TellAll([gained](Component& component) { component.OnFocus(gained); });
}

void Engine::Pause(bool now) { TellPaused(std::exchange(paused, now) || cover); }

void Engine::Cover(std::function<void(float)> instead) {
    bool before = Paused();
    cover = std::move(instead);
    Input::Instance().Covered = Covered();
    TellPaused(before);
}

void Engine::TellPaused(bool before) {
    bool now = Paused();
    if (now == before) return;
    Sound::Instance().Suspend(now);
    Scene::Instance().TellAll([now](Component& component) { component.OnPause(now); });
    if (now) MainLoop::Instance().Leaving();
}

void Engine::LowMemory() {
    Scene::Instance().TellAll([](Component& component) { component.OnLowMemory(); });
}
