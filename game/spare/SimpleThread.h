// A separate thread for actions that take so long that they would hold up the Worker. They run one after the other.
#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

class SimpleThread {
public:
    SimpleThread() : thread([this] { Work(); }) {}
    ~SimpleThread() { Abort(); }

    void Add(std::function<void()> action);
    void Abort();   // waits for the running action; the others are dropped
    bool IsAlive() const { return alive; }

private:
    void Work();

    std::atomic<bool> alive = true;
    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> handlerQueue;
    std::thread thread;   // must be last: the thread uses the other members from its start
};
