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

void Worker::Enqueue(Queue& queue, std::shared_ptr<WorkerTask> task) {
    std::lock_guard guard(lock);
    if (stopped) return;
    queue.waiting.push_back(std::move(task));
    if (!queue.thread.joinable()) queue.thread = std::thread([this, &queue] { ExecuteTasks(queue); });
    changed.notify_all();
}

void Worker::ExecuteTasks(Queue& queue) {
    std::unique_lock guard(lock);
    while (true) {
        changed.wait(guard, [&] { return stopped || !queue.waiting.empty(); });
        if (stopped) return;
        WorkerTask& task = *queue.waiting.front();
        guard.unlock();
        try {
            task.Execute();
        } catch (...) {
            task.exception = std::current_exception();
            LogHandlerError("worker");
        }
        guard.lock();
        if (task.WantsOnFinish()) finished.push_back(std::move(queue.waiting.front()));
        queue.waiting.pop_front();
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

void Worker::Finish(const Queue& queue) {
    std::unique_lock guard(lock);
    changed.wait(guard, [&] { return stopped || queue.waiting.empty(); });
}

void Worker::FinishWriting() { Finish(writing); }

void Worker::Finish() {
    Finish(general);
    Finish(writing);
}

void Worker::Stop() {
    {
        std::lock_guard guard(lock);
        stopped = true;
        changed.notify_all();
    }
    for (Queue* queue : {&general, &writing})
        if (queue->thread.joinable()) queue->thread.join();
    for (Queue* queue : {&general, &writing}) queue->waiting.clear();
    finished.clear();
}
