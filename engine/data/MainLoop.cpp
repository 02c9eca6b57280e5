#include "engine/data/MainLoop.h"

void MainLoop::Post(std::function<void()> function) {
    std::lock_guard guard(lock);
    posted.push_back(std::move(function));
}

void MainLoop::Run() {
    std::vector<std::function<void()>> due;
    {
        std::lock_guard guard(lock);
        due.swap(posted);
    }
    for (auto& function : due) Guarded("posted function", function);
}
