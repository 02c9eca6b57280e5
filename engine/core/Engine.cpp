/*
 * Drives one run of the game: the constructor sets up storage and scene, Frame moves clock and
 * scene on, and the destructor takes them down in reverse.
 */
#include "engine/core/Engine.h"

#include "engine/core/Clock.h"
#include "engine/core/PerRun.h"
#include "engine/core/Scene.h"

#include <stdexcept>

namespace {
Engine* running = nullptr;
}

Engine::Engine(EngineOptions given) : options(std::move(given)) {
    if (running) throw std::logic_error("one engine at a time");
    running = this;
    RunStorage::Begin();
    Scene::Instance();
}

Engine::~Engine() {
    Scene::Instance().TellAll([](Component& component) { component.OnQuit(); });
    // Destroyed while the run's storage still exists, as the hooks may use it.
    Scene::Instance().DestroyAll();
    RunStorage::End();
    running = nullptr;
}

Engine& Engine::Current() { return *running; }

void Engine::Frame(float seconds) {
    Scene& scene = Scene::Instance();
    // The clock goes first, so that steps and routines see the new time; late steps follow both.
    Clock::Instance().Advance(seconds);
    scene.Steps();
    Routines::Step();
    scene.LateSteps();
    scene.Clean();
    Routines::EndFrame();
    scene.Clean();
}

void Engine::Run() {}

void Engine::Focus(bool gained) {
    if (focused == gained) return;
    // Set before the hooks run, so that they read the new value.
    focused = gained;
    Scene::Instance().TellAll([gained](Component& component) { component.OnFocus(gained); });
}

void Engine::Pause(bool now) {
    if (paused == now) return;
    paused = now;
    Scene::Instance().TellAll([now](Component& component) { component.OnPause(now); });
}
