#include "engine/data/Worker.h"

#include "engine/core/Signal.h"

namespace {

struct Functions : WorkerTask {
    std::function<void()> work;
    std::function<void(bool)> finished;
    void Execute() override { work(); }
    void OnFinish() override { finished(!exception); }
    bool WantsOnFinish() const override { return static_cast<bool>(finished); }
};

}  // namespace

void Worker::Add(std::function<void()> work, std::function<void(bool)> finished) {
    auto task = std::make_shared<Functions>();
    task->work = std::move(work);
    task->finished = std::move(finished);
    Add(std::move(task));
}

void Worker::Take(Line& line, std::shared_ptr<WorkerTask> task) {
    std::lock_guard guard(lock);
    if (stopped) return;
    line.waiting.push_back(std::move(task));
    if (!line.thread.joinable()) line.thread = std::thread([this, &line] { Work(line); });
    changed.notify_all();
}

void Worker::Work(Line& line) {
    std::unique_lock guard(lock);
    while (true) {
        changed.wait(guard, [&] { return stopped || !line.waiting.empty(); });
        if (stopped) return;
        WorkerTask& task = *line.waiting.front();
        guard.unlock();
        try {
            task.Execute();
        } catch (...) {
            task.exception = std::current_exception();
            LogHandlerError("worker");
        }
        guard.lock();
        if (task.WantsOnFinish()) finished.push_back(std::move(line.waiting.front()));
        line.waiting.pop_front();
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

void Worker::Finish(const Line& line) {
    std::unique_lock guard(lock);
    changed.wait(guard, [&] { return stopped || line.waiting.empty(); });
}

void Worker::FinishWriting() { Finish(writes); }

void Worker::Finish() {
    Finish(works);
    Finish(writes);
}

void Worker::Stop() {
    {
        std::lock_guard guard(lock);
        stopped = true;
        changed.notify_all();
    }
    for (Line* line : {&works, &writes})
        if (line->thread.joinable()) line->thread.join();
    for (Line* line : {&works, &writes}) line->waiting.clear();
    finished.clear();
}
