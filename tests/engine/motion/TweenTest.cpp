/*
 * Runs tweens and sequences frame by frame and checks the values they set and the callbacks they
 * make. Callbacks append words to one shared string, which a test reads and empties, so a single
 * comparison covers which of them ran, how often and in what order. Ownership runs through many of
 * the tests: a tween ends with the node it moves or is tied to by On, and one that calls back
 * without such a node is logged. The last test checks Glide, which approaches a target step by
 * step and keeps its speed in the caller's variable.
 */
#include "engine/motion/Tween.h"

#include "tests/Fixture.h"

#include "engine/motion/Glide.h"

namespace {

struct TweenTest : Fixture {
    // Hides the fixture's method to add a usual frame length of 0.1 s. The qualified call is
    // needed, or it would call itself.
    void Frames(int count, float seconds = 0.1f) { Fixture::Frames(count, seconds); }
    // Only makes the callback. Nothing is appended until it is called.
    std::function<void()> Say(std::string what) {
        return [this, what] { said += what; };
    }
    std::string Said() { return std::exchange(said, ""); }

    Node& node = Scene::Instance().Make("node");
    std::string said;
};

TEST_F(TweenTest, ReadsItsStartValueAfterTheDelayEvenWhenHidden) {
    node.SetActive(false);
    Tween::Move(node, {10, 0}, 0.4f).Ease(Ease::Linear).Delay(0.2f).OnComplete(Say("done"));
    Frames(1);
    // The delay of 0.2 s isn't over yet, so the move must start from here. Halfway it is at 2 +
    // (10 - 2) / 2 = 6, whereas a start value read at creation would give 5.
    node.SetLocal({2, 0});
    Frames(3);
    EXPECT_NEAR(node.Local().x, 6, 1e-4);
    Frames(2);
    EXPECT_EQ(node.Local(), (Vec2{10, 0}));
    EXPECT_EQ(Said(), "done");
}

TEST_F(TweenTest, ValuesOfAllKindsEndExactly) {
    int coins = 0;
    Color color;
    float part = 0;
    // The end value fits into an int but lies far above 2^24, up to which a float can hold every
    // whole number, so the exact result can't be taken for granted.
    Tween::Value(7, 2000000000, 0.3f, [&](int now) { coins = now; }).On(node);
    Tween::Value([] { return Color{0, 0, 0, 0}; }, Color{0.1f, 0.2f, 0.3f, 1}, 0.3f, [&](Color now) { color = now; }).On(node);
    Tween::Value(0, 0.7f, 0, [&](float now) { part = now; }).On(node);
    // Between whole numbers there are fractions, too, if the function takes a float.
    float smooth = 0;
    Tween::Value(0, 1, 0.3f, [&](float now) { smooth = now; }).On(node).Ease(Ease::Linear);
    Frames(1);
    EXPECT_EQ(part, 0.7f);
    EXPECT_NEAR(smooth, 1 / 3.0f, 1e-4);
    EXPECT_GT(coins, 7);
    Frames(2);
    EXPECT_EQ(coins, 2000000000);
    EXPECT_EQ(color, (Color{0.1f, 0.2f, 0.3f, 1}));
    EXPECT_EQ(Tweens::All().Count(), 0);
}

TEST_F(TweenTest, NoEaseJumpsAtItsStartOrEnd) {
    // Relies on the eases being numbered from 0 with InOutBack as the last. One added after it
    // would not be tested.
    for (int ease = 0; ease <= static_cast<int>(Ease::InOutBack); ++ease) {
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0.001f), 0, 0.01f) << ease;
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0.999f), 1, 0.01f) << ease;
    }
}

TEST_F(TweenTest, SequencesPlayInOrderAndRepeat) {
    Sequence()
        .Append(Tween::Scale(node, 2, 0.2f).OnComplete(Say("a")))
        .Join(Tween::Turn(node, -720 - 90, 0.1f))
        .Call(Say("b"))
        .Wait(0.1f)
        .Append(Tween::Scale(node, 1, 0.1f))
        .Call(Say("c"))
        .Loop(2)
        .OnComplete(Say("!"));
    Frames(2);
    EXPECT_EQ(node.Scale().x, 2);
    EXPECT_EQ(node.Rotation(), 270);
    EXPECT_EQ(Said(), "ab");
    Frames(2);
    EXPECT_EQ(node.Scale().x, 1);
    EXPECT_EQ(Said(), "c");
    Frames(1);
    // The second round turns from the original rotation again. Turning by another -810 from 270
    // would end at 180.
    EXPECT_NEAR(node.Rotation(), 270, 1e-3);
    // The round goes from 0.1 s to 0.35 s, past the end of the scaling at 0.2 s and of the wait at
    // 0.3 s, and the callbacks between them must not get lost.
    Frames(1, 0.25f);   // two parts in one frame
    EXPECT_EQ(Said(), "ab");
    Frames(1);
    EXPECT_EQ(Said(), "c!");
}

TEST_F(TweenTest, GoesBackAndForthWithoutEnd) {
    Tween swing = Tween::MoveAnchored(node, {8, 0}, 0.2f).Ease(Ease::Linear).BackAndForth();
    std::string places;
    for (int i = 0; i < 8; ++i) {
        Frames(1, 0.1f);
        places += fmt::format("{:.0f} ", node.Anchored().x);
    }
    EXPECT_EQ(places, "4 8 4 0 4 8 4 0 ");
    // A tween without end can still be completed, which ends it.
    swing.Complete();
    EXPECT_FALSE(swing.Alive());

    // On the way back, a sequence runs its parts from last to first, and calls nothing.
    Sequence().Append(Tween::Scale(node, 3, 0.1f)).Append(Tween::Scale(node, 5, 0.1f)).Call(Say("x")).BackAndForth(3);
    places.clear();
    for (int i = 0; i < 6; ++i) {
        Frames(1);
        places += fmt::format("{:.0f} ", node.Scale().x);
    }
    // Three runs of 0.2 s go forth, back and forth again. Only the two forward runs reach the
    // call, hence two "x".
    EXPECT_EQ(places, "3 5 3 1 3 5 ");
    EXPECT_EQ(Said(), "xx");
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    Node& other = Scene::Instance().Make("other");
    Tween::Move(other, {1, 1}, 0.2f).OnComplete(Say("move"));
    Tween::After(0.2f, Say("call")).On(other);
    Sequence().Append(Tween::Move(other, {1, 1}, 0.2f)).Call(Say("sequence"));
    // Goes on, since one of its targets is left.
    Sequence().Append(Tween::Move(other, {1, 1}, 0.1f)).Append(Tween::Move(node, {1, 1}, 0.1f)).Call(Say("half"));
    other.Destroy();
    Frames(4);
    EXPECT_EQ(Said(), "half");
}

TEST_F(TweenTest, MayBeKilledAndReplacedInItsCallbacks) {
    Tween self, next;
    // Killing itself in a callback must stop the sequence right there, with neither the next call
    // nor the completion. The callbacks capture the handles by reference, as these are assigned
    // only after the tween has been made.
    self = Sequence().Call([&] { self.Kill(); Say("once")(); }).Call(Say("never")).OnComplete(Say("never")).On(node);
    next = Tween::After(0, [&] {
        // The handle is already dead while its last callback runs, so it can be given a new tween
        // there without ending that one.
        EXPECT_FALSE(next.Alive());
        next = Tween::After(0.1f, Say(" next")).On(node);
    }).On(node);
    float last = 0;
    Tween stepped = Tween::Value(0.0f, 9.0f, 1, [&](float now) {
        last = now;
        if (now > 0) stepped.Kill();
    }).On(node);
    Frames(3);
    EXPECT_EQ(Said(), "once next");
    EXPECT_LT(last, 9);
    // Using the handle of a killed tween is allowed and doesn't revive it.
    stepped.Pause();
    stepped.Complete();
    EXPECT_FALSE(stepped.Playing());
}

TEST_F(TweenTest, ANewMoveReplacesTheOldOne) {
    // Both ways of moving compete for the node's position, so the later one ends the earlier
    // without its completion. The scaling is independent and runs to its end.
    Tween::Move(node, {100, 0}, 1).OnComplete(Say("old"));
    Tween::Scale(node, 2, 1);
    Frames(1);
    Tween::MoveAnchored(node, {0, 50}, 0.2f).Delay(0.1f).OnComplete(Say("new"));
    Frames(1);
    EXPECT_GT(node.Local().x, 20);   // the old move goes on until the new one starts
    Frames(10);
    EXPECT_EQ(node.Local(), (Vec2{0, 50}));
    EXPECT_EQ(node.Scale().x, 2);
    EXPECT_EQ(Said(), "new");
}

TEST_F(TweenTest, TweensAreSelectedByTargetOrSubtree) {
    Node& child = node.Make("child");
    Node& other = Scene::Instance().Make("other");
    Tween::Move(node, {5, 5}, 1).OnComplete(Say("node "));
    Tween::Scale(child, 2, 1).OnComplete(Say("child "));
    Tween::Move(other, {5, 5}, 1).OnComplete(Say("other "));
    Tween::After(9, Say("call ")).On(other);
    EXPECT_EQ(Tweens::Of(node).Count(), 1);
    // Below counts the node's own tween as well as the child's, while Of counts only the former.
    EXPECT_EQ(Tweens::Below(node).Count(), 2);
    Tweens::Below(node).Pause();
    Frames(1);
    EXPECT_EQ(node.Local(), Vec2());
    EXPECT_NE(other.Local(), Vec2());
    Tweens::Of(child).Kill();
    // Completing also reaches the paused move and the call that is 9 s away. The child's tween was
    // killed before, so it says nothing.
    Tweens::All().Complete();
    EXPECT_EQ(Said(), "node other call ");
    EXPECT_EQ(node.Local(), (Vec2{5, 5}));
}

TEST_F(TweenTest, AnExceptionEndsOnlyItsTween) {
    ExpectLog("tween: used an object that does not exist any more");
    ExpectLog("tween: broken");
    Ref<Node> gone;
    // The reference is empty, so reading the start value throws. The tween is logged and dropped
    // without completing, and the others in the same frame go on.
    Tween::Value([gone] { return gone->Local(); }, Vec2{1, 1}, 0.2f, [](Vec2) {}).OnComplete(Say("never")).On(node);
    Tween::After(0, [] { throw std::runtime_error("broken"); }).On(node);
    Tween::After(0.1f, Say("next")).On(node);
    Frames(3);
    EXPECT_EQ(Said(), "next");
}

TEST_F(TweenTest, ATweenWithCallbacksNeedsAnOwner) {
    auto calls = [] {};
    Tween::After(0.2f, calls);
    Sequence().Wait(0.1f).Call(calls);
    Tween::Value(0, 1, 0.1f, [](int) {});
    Sequence().Wait(0.1f);                       // calls nothing
    // Needs no On, because the node it moves serves as its owner. So the three messages expected
    // below belong to the first three tweens.
    Sequence().Append(Tween::Move(node, {1, 1}, 0.1f)).Call(calls);
    for (int i = 0; i < 3; ++i) ExpectLog(testing::HasSubstr("ATweenWithCallbacksNeedsAnOwner"));
    Frames(4);
}

TEST_F(TweenTest, RepeatedCallsEndWithTheirOwner) {
    Node& owner = Scene::Instance().Make("owner");
    Tween::Every(0.2f, Say("x")).Delay(0.1f).On(owner);
    owner.SetActive(false);
    std::string heard;
    for (int i = 0; i < 6; ++i) {
        Frames(1, 0.1001f);
        heard += Said() + ",";
    }
    // Calls come at 0.1, 0.3 and 0.5 s: the delay sets the first one and the interval the rest.
    // They continue although the owner is inactive, and only destroying it ends them.
    EXPECT_EQ(heard, "x,,x,,x,,");
    owner.Destroy();
    Frames(5);
    EXPECT_EQ(Said(), "");
}

TEST_F(TweenTest, ShakesRestoreTheSize) {
    // A shake shows in the world matrix but not in Scale(), so comparing the two tells whether one
    // is at work.
    auto width = [this] { return node.ToWorld().x.Length(); };
    Tween::Scale(node, 2, 0.3f);                 // the node still grows when the coins land
    // Each shake lasts 0.4 s and the next begins after 0.13 s, so they overlap. None may take a
    // size changed by another shake, or by the scaling, for the one to restore.
    for (int coin = 0; coin < 3; ++coin) {
        Tween::ShakeScale(node, 0.4f);
        Frames(1, 0.13f);
        EXPECT_NE(width(), node.Scale().x);
    }
    Frames(4);
    EXPECT_EQ(width(), 2);
    Tween killed = Tween::ShakeScale(node, 0.4f);
    Frames(1, 0.13f);
    // Killed in the middle, a shake must still give back the size.
    killed.Kill();
    Frames(1);
    EXPECT_EQ(width(), 2);
}

struct Waiter : Component {
    // The string is held by reference across the wait, so it has to outlive the routine. Here it
    // belongs to the fixture.
    Routine Wait(Tween tween, std::string& said) {
        co_await Ended(tween);
        said += "goes on";
    }
};

TEST_F(TweenTest, RoutinesCanWaitForAKilledTween) {
    // With the clock stopped, only the tween in real time moves. The other stays alive, and the
    // routine waits on until it is killed.
    Clock::Instance().SetScale(0);
    Tween scaled = Tween::Move(node, {1, 1}, 0.1f);
    Tween::Scale(node, 2, 0.1f).RealTime();
    auto& waiter = node.Add<Waiter>();
    waiter.Run(waiter.Wait(scaled, said));
    Frames(3);
    EXPECT_EQ(node.Scale().x, 2);
    EXPECT_TRUE(scaled.Alive());
    EXPECT_EQ(Said(), "");
    scaled.Kill();
    Frames(1);
    EXPECT_EQ(Said(), "goes on");
}

TEST(GlideTest, ArrivesWithoutPassingTheTarget) {
    float position = 0, velocity = 0, last = 0;
    for (int frame = 0; frame < 120; ++frame) {
        // The velocity is passed by reference and carried from frame to frame, so it must be kept
        // together with the position. 120 frames make 2 s.
        position = Glide(position, 100, velocity, 0.3f, 1 / 60.0f);
        EXPECT_GE(position, last);
        EXPECT_LE(position, 100);
        last = position;
    }
    EXPECT_NEAR(position, 100, 0.01);
    float thrown = 5000;
    // At a speed of 5000, a step of 0.1 s would lead far past 100. It stops on the target instead
    // and clears the speed.
    EXPECT_EQ(Glide(90, 100, thrown, 0.3f, 0.1f), 100);
    EXPECT_EQ(thrown, 0);
    // A frame that lasts no time leaves the position as it is.
    EXPECT_EQ(Glide(7, 100, thrown, 0.3f, 0), 7);
}

}  // namespace
