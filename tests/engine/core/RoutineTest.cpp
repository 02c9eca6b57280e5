/*
 * Checks when routines run, using a component that writes down its steps and an engine whose
 * frames last as long as the test says. Run takes a routine to its first wait at once, and frames
 * carry it on from there. Done empties the list as it returns it, so each expectation covers only
 * what came since the last one.
 */
#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"

#include <gtest/gtest.h>

namespace {

struct Worker : Component {
    std::vector<std::string> done;

    // The name is taken by value, because the routine needs its own copy after the wait; a
    // reference could be dangling by then.
    Routine Inner(std::string name, int frames) {
        done.push_back(name + " begins");
        co_await Frames(frames);
        done.push_back(name + " ends");
    }
    Routine Outer() {
        co_await Inner("first", 1);
        std::string word = "a text that is too long for the small string buffer";
        // The condition counts the lines in done, so a test can hold it back or let it through by
        // changing that list.
        auto test = [word, this] { return word.size() > 20 && done.size() > 2; };
        done.push_back("waits");
        co_await Until(test);
        done.push_back("done");
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
    Routine Catches() {
        try {
            co_await Fails();
        } catch (const std::exception& error) {
            done.push_back(error.what());
        }
    }
    // Stopping itself doesn't cut a routine off at once: it goes on to its next wait and is not
    // resumed after it. What it runs after StopAll is a new routine and lives on.
    Routine EndsItself() {
        StopAll();
        done.push_back("still here");
        Run(Inner("new", 1));
        co_await NextFrame();
        done.push_back("never");
    }
    Routine Waits(float seconds) {
        co_await Seconds(seconds);
        done.push_back(fmt::format("{} s", seconds));
    }
    Routine WaitsInRealTime(float seconds) {
        co_await RealSeconds(seconds);
        done.push_back(fmt::format("{} real s", seconds));
    }
};

class RoutineTest : public testing::Test {
protected:
    // Stands before worker because members are made in this order, and the worker's node needs the
    // engine's scene.
    Engine engine{{.window = false}};
    Worker& worker = Scene::Instance().Make("host").Add<Worker>();
    std::vector<std::string> Done() { return std::exchange(worker.done, {}); }
    using Lines = std::vector<std::string>;
};

TEST_F(RoutineTest, RunsAcrossFramesAndAwaitsOthers) {
    Ref<Task> task = worker.Run(worker.Outer());
    EXPECT_EQ(Done(), Lines{"first begins"});
    engine.Frame(0.1f);
    EXPECT_EQ(Done(), (Lines{"first ends", "waits"}));
    // Until wants more than two lines. It saw only "first ends" and "waits" in the last frame and
    // Done has emptied the list since, so these three let it through.
    worker.done = {"", "", ""};
    engine.Frame(0.1f);
    EXPECT_EQ(worker.done.back(), "done");
    EXPECT_FALSE(task);
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, WaitsUseScaledTimeAndZeroIsTheNextFrame) {
    Clock::Instance().SetScale(0.5f);
    // At half speed a frame of 0.1 counts as 0.05, enough for the waits of 0 and 0.05. The next
    // one brings the sum to 0.105, past the 0.1.
    for (float seconds : {0.1f, 0.0f, 0.05f}) worker.Run(worker.Waits(seconds));
    engine.Frame(0.1f);
    EXPECT_EQ(Done(), (Lines{"0 s", "0.05 s"}));
    engine.Frame(0.11f);
    EXPECT_EQ(Done(), Lines{"0.1 s"});
    // Real time ignores the scale: two frames give 0.2, while scaled time would have reached only
    // 0.1, short of 0.15.
    worker.Run(worker.WaitsInRealTime(0.15f));
    engine.Frame(0.1f);
    EXPECT_EQ(Done(), Lines{});
    engine.Frame(0.1f);
    EXPECT_EQ(Done(), Lines{"0.15 real s"});
}

TEST_F(RoutineTest, EndsWhenItsNodeIsDeactivated) {
    worker.Run(worker.Inner("a", 1));
    worker.SetEnabled(false);
    engine.Frame(0);
    EXPECT_EQ(Done(), (Lines{"a begins", "a ends"}));   // disabling only the component doesn't stop it
    worker.Run(worker.Inner("b", 1));
    worker.Owner().SetActive(false);
    // Activating the node again before the next frame doesn't bring the routine back, so "b ends"
    // is missing.
    worker.Owner().SetActive(true);
    engine.Frame(0);
    EXPECT_EQ(Done(), Lines{"b begins"});
    worker.Run(worker.EndsItself());
    engine.Frame(0);
    EXPECT_EQ(Done(), (Lines{"still here", "new begins", "new ends"}));
}

TEST_F(RoutineTest, StoppingAnEndedRoutineDoesNothing) {
    Ref<Task> stopped = worker.Run(worker.Inner("a", 1)), ended = worker.Run(worker.Inner("b", 1));
    worker.Stop(stopped);
    engine.Frame(0);
    // This routine ended in the frame above, so the reference no longer leads to a task.
    worker.Stop(ended);
    EXPECT_EQ(Done(), (Lines{"a begins", "b begins", "b ends"}));
}

TEST_F(RoutineTest, ExceptionsReachTheCallerOrTheLog) {
    std::vector<std::string> logged;
    auto before = Log::SetListener([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
    worker.Run(worker.Catches());
    // No other routine awaits this one, so its exception goes to the log, whereas Catches gets the
    // same one in its own try block.
    worker.Run(worker.Fails());
    engine.Frame(0);
    std::string text = "captured";
    // The call at the end makes the lambda a temporary. Its captures die with this statement, but
    // the routine would read them after its wait, so Run must refuse it and "captured" never shows
    // up.
    EXPECT_FALSE(worker.Run([this, text]() -> Routine {
        co_await NextFrame();
        worker.done.push_back(text);
    }()));
    worker.Owner().SetActive(false);
    EXPECT_FALSE(worker.Run(worker.Fails()));
    // The listener refers to the local list, so it has to go before the test returns.
    Log::SetListener(before);
    EXPECT_EQ(Done(), Lines{"broken"});
    EXPECT_EQ(logged, (Lines{"routine: broken",
                             "(anonymous namespace)::Worker: Run got the result of a lambda, which is gone at the first wait: "
                             "pass the lambda itself",
                             "(anonymous namespace)::Worker: a routine cannot start on the inactive node \"host\""}));
}

}  // namespace
