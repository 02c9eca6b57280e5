// What would hold up a frame: one thread works, another one waits for the disk.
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
    virtual bool HandsBack() const { return true; }   // else nothing follows, and no other task waits for its turn
    std::exception_ptr exception;    // what Execute threw, which is logged too
};

class Worker : public Service<Worker> {
public:
    ~Worker() { Stop(); }

    // Tasks are done one at a time in the order in which they came, and handed back so, at most one a frame.
    void Add(std::shared_ptr<WorkerTask> task) { Take(works, std::move(task)); }
    // The same for two functions; the second hears whether the first got through without an exception.
    void Add(std::function<void()> work, std::function<void(bool done)> finished = {});
    // What has to be safe on the disk, which may take long: no picture waits for it.
    void AddWriting(std::shared_ptr<WorkerTask> task) { Take(writes, std::move(task)); }

    void Finish();          // waits until all that was added has been executed
    void FinishWriting();   // only for what has to be safe on the disk
    void Stop();            // waits for the tasks in hand only and drops the others; from then on nothing is taken

    void Step();            // called by the frame

private:
    struct Line {
        std::deque<std::shared_ptr<WorkerTask>> waiting;  // the first one is in hand
        std::thread thread;                               // begins with the first task
    };
    void Take(Line& line, std::shared_ptr<WorkerTask> task);
    void Work(Line& line);
    void Finish(const Line& line);

    std::mutex lock;                                      // of all below
    std::condition_variable changed;
    std::deque<std::shared_ptr<WorkerTask>> finished;
    bool stopped = false;
    Line works, writes;
};
