// One thread for what would hold up a frame.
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
    virtual void OnFinish() {}       // on the main thread, in a later frame
    std::exception_ptr exception;    // what Execute threw, which is logged too
};

class Worker : public Service<Worker> {
public:
    ~Worker() { Stop(); }

    // Tasks are done one at a time in the order in which they came, and handed back so, at most one a frame.
    void Add(std::shared_ptr<WorkerTask> task);
    // The same for two functions; the second hears whether the first got through without an exception.
    void Add(std::function<void()> work, std::function<void(bool done)> finished = {});

    void Finish();   // waits until all that was added has been executed
    void Stop();     // waits for the task in hand only and drops the others; from then on nothing is taken

    void Step();     // called by the frame

private:
    void Work();

    std::mutex lock;                                      // of all below
    std::condition_variable changed;
    std::deque<std::shared_ptr<WorkerTask>> waiting;      // the first one is in hand
    std::deque<std::shared_ptr<WorkerTask>> finished;
    bool stopped = false;
    std::thread thread;                                   // begins with the first task
};
