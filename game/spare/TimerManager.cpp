#include "game/spare/TimerManager.h"

#include "engine/core/Clock.h"

void TimerManager::AddDelegate(std::function<void(float)> callback) {
    if (callback) timerDelegates.Add(std::move(callback)).Forever();
}

void TimerManager::Step() { timerDelegates(Clock::Instance().Delta()); }
