/*
 * Schedules small actions that append words to one string, so the string shows which of them ran
 * and in what order. DelayActionManager keeps actions by key and is asked from the main thread,
 * from another thread and from inside an action. The work made by CommonUtils is run by a
 * component of the scene instead. Time passes only in Play and Frames.
 */
#include "game/core/DelayActionManager.h"
#include "game/core/DelayUtils.h"

#include "tests/Fixture.h"

#include <thread>

namespace {

struct Host : Component {};

struct SchedulersTest : Fixture {
    Host& host = Scene::Instance().Make("Host").Add<Host>();
    std::string done;
    // The word is captured by value, since the action runs long after the caller's variable is
    // gone.
    std::function<void()> Append(std::string word) {
        return [this, word] { done += word; };
    }
};

}  // namespace

TEST_F(SchedulersTest, OnlyTheLastOfABurstRuns) {
    auto& delays = DelayActionManager::Instance();
    for (const char* word : {"a", "b", "c"}) {
        delays.DebounceInMainThread("key", 1000, Append(word));
        Play(0.3f);
    }
    // It is now 0.9 s. The word c was asked for at 0.6 s and is due at 1.6 s; a and b were
    // replaced by it.
    delays.DebounceInMainThread("other", 100, Append("x"));
    delays.DebounceInMainThread("", 100, Append("no"));
    // A delay of 0 runs the action without cancelling c, which waits under the same key. At 1.5 s
    // c is still missing, at 1.7 s it is there. The action with the empty key is dropped.
    delays.DebounceInMainThread("key", 0, Append("now "));
    Play(0.6f);
    EXPECT_EQ(done, "now x");
    Play(0.2f);
    EXPECT_EQ(done, "now xc");
}

TEST_F(SchedulersTest, AnActionMayScheduleTheNextOne) {
    auto& delays = DelayActionManager::Instance();
    delays.DebounceInMainThread("advert", 100, [&] {
        done += "failed ";
        // The key is in use by the action that is running, yet the new one must be kept and not
        // cleared away with the old.
        delays.DebounceInMainThread("advert", 100, Append("loaded"));
    });
    Play(0.3f);
    EXPECT_EQ(done, "failed loaded");
}

TEST_F(SchedulersTest, AnyThreadMaySchedule) {
    auto& delays = DelayActionManager::Instance();
    auto main = std::this_thread::get_id();
    auto note = [&] { done = std::this_thread::get_id() == main ? "here" : "there"; };
    std::thread([&] { delays.DebounceInMainThread("key", 1, note); }).join();
    Frames(2);
    EXPECT_EQ(done, "here");
}

TEST_F(SchedulersTest, DelayedWork) {
    // With 0 frames the work is done inside Run, before any frame.
    host.Run(CommonUtils::DelayFrameWork(0, Append("0 ")));
    EXPECT_EQ(done, "0 ");
    host.Run(CommonUtils::DelayFrameWork(2, Append("2 ")));
    host.Run(CommonUtils::DelayWork(0.5f, Append("half ")));
    host.Run(CommonUtils::EndOfFrameWork(Append("end ")));
    // An empty action is allowed and does nothing when its time comes.
    host.Run(CommonUtils::DelayWork(0.1f, {}));
    Frames(1);
    EXPECT_EQ(done, "0 end ");
    Frames(1);
    EXPECT_EQ(done, "0 end 2 ");
    Play(0.5f);
    EXPECT_EQ(done, "0 end 2 half ");
}
