/*
 * Checks the exchange between the worker thread and the frames of the main loop. Work runs on the
 * worker in the order it was added; its completion function waits for a frame and learns whether
 * the work succeeded. Functions posted from another thread run in the next frame. An exception is
 * logged and doesn't stop what follows.
 */
#include "engine/data/Worker.h"

#include "engine/data/MainLoop.h"
#include "tests/Fixture.h"

namespace {

using WorkerTest = Fixture;

TEST_F(WorkerTest, FinishesOneTaskAFrameInOrder) {
    std::vector<int> executed;
    std::vector<std::string> finished;
    for (int i = 0; i < 3; ++i) {
        auto work = [&executed, i] {
            executed.push_back(i);
            if (i == 1) throw std::runtime_error("broken task");
        };
        Worker::Instance().Add(work, [&finished, i](bool done) { finished.push_back(fmt::format("{} {}", i, done)); });
    }
    ExpectLog(testing::HasSubstr("broken task"));
    Worker::Instance().Finish();
    EXPECT_EQ(executed, (std::vector<int>{0, 1, 2}));
    // Finish waits for the work, not for the completion functions, which come one a frame.
    EXPECT_TRUE(finished.empty());
    Frames();
    EXPECT_EQ(finished, (std::vector<std::string>{"0 true"}));
    Frames(2);
    EXPECT_EQ(finished, (std::vector<std::string>{"0 true", "1 false", "2 true"}));
}

TEST_F(WorkerTest, TheEngineWaitsForTheRunningTask) {
    std::atomic<int> begun = 0, ended = 0;
    std::atomic<bool> quitting = false;
    // Leaving has to be announced before the engine waits for the worker, since the running task
    // goes on until then.
    MainLoop::Instance().Leaving.Add([&] { quitting = true; }).Forever();
    for (int i = 0; i < 2; ++i)
        Worker::Instance().Add([&] {
            ++begun;
            while (!quitting) std::this_thread::yield();
            ++ended;
        });
    while (begun == 0) std::this_thread::yield();
    engine.reset();
    EXPECT_GE(ended, 1);
    // The second task may be dropped or run whole, but not be cut off.
    EXPECT_EQ(begun, ended);
}

TEST_F(WorkerTest, PostedFunctionsRunInTheNextFrame) {
    std::vector<int> order;
    MainLoop& loop = MainLoop::Instance();
    std::thread other([&] {
        for (int i = 0; i < 3; ++i)
            loop.Post([&, i] {
                order.push_back(i);
                // Posted while the frame's functions are running, it waits for the next frame;
                // otherwise a function that posts itself again would keep the frame from ending.
                if (i == 0) loop.Post([&] { order.push_back(9); });
                if (i == 1) throw std::runtime_error("broken function");
            });
    });
    other.join();
    EXPECT_TRUE(order.empty());
    ExpectLog(testing::HasSubstr("broken function"));
    Frames();
    EXPECT_EQ(order, (std::vector<int>{0, 1, 2}));
    Frames();
    EXPECT_EQ(order, (std::vector<int>{0, 1, 2, 9}));
}

}  // namespace
