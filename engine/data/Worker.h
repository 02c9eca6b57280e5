// Work that would hold up a frame: one thread writes to the disk, another one does the rest.
#pragma once

#include "engine/core/PerRun.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

class WorkerTask {
public:
    virtual ~WorkerTask() = default;
    virtual void Execute() = 0;      // on the worker's thread
    virtual void OnFinish() {}       // then on the main thread, in Worker::Step
    virtual bool WantsOnFinish() const { return true; }   // false: OnFinish isn't called, and other tasks don't wait for it
    std::exception_ptr exception;    // what Execute threw, if anything; it is also logged
};

class Worker : public Service<Worker> {
public:
    ~Worker() { Stop(); }

    // Tasks are executed one at a time, in the order added. OnFinish follows in the same order, at most one a frame.
    void Add(std::shared_ptr<WorkerTask> task) { Enqueue(general, std::move(task)); }
    // The same for two functions; the second is told whether the first ended without an exception.
    void Add(std::function<void()> work, std::function<void(bool done)> finished = {});
    // For writing what must not be lost. That may take long, so it has its own thread, and pictures don't wait for it.
    void AddWriting(std::shared_ptr<WorkerTask> task) { Enqueue(writing, std::move(task)); }

    void Finish();          // waits until all that was added has been executed
    void FinishWriting();   // only for the tasks of AddWriting
    void Stop();            // waits for tasks that are being executed, and drops all others and later ones

    void Step();            // called once a frame

private:
    struct Queue {
        std::deque<std::shared_ptr<WorkerTask>> waiting;  // the first one is being executed
        std::thread thread;                               // started by the first task
    };
    void Enqueue(Queue& queue, std::shared_ptr<WorkerTask> task);
    void ExecuteTasks(Queue& queue);
    void Finish(const Queue& queue);

    std::mutex lock;                                      // guards all members below
    std::condition_variable changed;
    std::deque<std::shared_ptr<WorkerTask>> finished;
    bool stopped = false;
    Queue general, writing;
};
