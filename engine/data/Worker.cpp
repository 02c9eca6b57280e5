#include "engine/data/Worker.h"

#include "engine/core/Signal.h"

namespace {

struct Functions : WorkerTask {
    std::function<void()> work;
    std::function<void(bool)> finished;
    void Execute() override { work(); }
    void OnFinish() override {
        if (finished) finished(!exception);
    }
};

}  // namespace

void Worker::Add(std::function<void()> work, std::function<void(bool)> finished) {
    auto task = std::make_shared<Functions>();
    task->work = std::move(work);
    task->finished = std::move(finished);
    Add(std::move(task));
}

void Worker::Add(std::shared_ptr<WorkerTask> task) {
    std::lock_guard guard(lock);
    if (stopped) return;
    waiting.push_back(std::move(task));
    if (!thread.joinable()) thread = std::thread([this] { Work(); });
    changed.notify_all();
}

void Worker::Work() {
    std::unique_lock guard(lock);
    while (true) {
        changed.wait(guard, [this] { return stopped || !waiting.empty(); });
        if (stopped) return;
        WorkerTask& task = *waiting.front();
        guard.unlock();
        try {
            task.Execute();
        } catch (...) {
            task.exception = std::current_exception();
            LogHandlerError("worker");
        }
        guard.lock();
        finished.push_back(std::move(waiting.front()));
        waiting.pop_front();
        changed.notify_all();
    }
}

void Worker::Step() {
    std::shared_ptr<WorkerTask> task;
    {
        std::lock_guard guard(lock);
        if (finished.empty()) return;
        task = std::move(finished.front());
        finished.pop_front();
    }
    Guarded("finished task", [&] { task->OnFinish(); });
}

void Worker::Finish() {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return stopped || waiting.empty(); });
}

void Worker::Stop() {
    {
        std::lock_guard guard(lock);
        stopped = true;
        changed.notify_all();
    }
    if (thread.joinable()) thread.join();
    waiting.clear();
    finished.clear();
}
