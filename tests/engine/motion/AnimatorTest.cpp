/*
 * Plays named animation states on small node trees and checks the nodes' poses, the end action,
 * the clip events and the logged faults. Each tree is built from XML, then time is moved on by a
 * chosen number of frames of a chosen length, so that a check falls at or just past a known key.
 * Key lists hold pairs of a time in seconds and a value. Tests that expect a log message announce
 * it before they build the tree that causes it.
 */
#include "engine/motion/Animator.h"

#include "tests/Fixture.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Clip.h"

namespace {

struct AnimatorTest : Fixture {
    // The attributes are pasted into the animator's tag, so a test can pass start="slide" to have
    // that state play by itself. "appear", "slide" and "swing" last 0.4 s, while "still" has no
    // keys and lasts no time.
    Node& Make(const std::string& attributes = "") {
        return FromXml(R"(<animator name="A" )" + attributes + R"( states='{
                "appear": {"Icon.scale":[0,0.5, 0.2,1.5, 0.4,1], "Icon.alpha":[0,0, 0.2,1], "events":[0.2,"ding"]},
                "slide": {"Icon.dx":[0,0, 0.4,40], "Icon.active":[0,1, 0.3,0]},
                "swing": {"loop":1, "turn":[0,0, 0.1,10, 0.3,-10, 0.4,0], "events":[0.3,"tick"]},
                "still": {}}'>
            <image name="Icon" at="5 0"/>
        </animator>)");
    }
};

TEST_F(AnimatorTest, StatesMoveNodesAndPutThemBack) {
    Node &node = Make(), &icon = *node.Find("Icon");
    Animator& animator = *node.Get<Animator>();
    EXPECT_TRUE(animator.Play("appear"));
    EXPECT_EQ(icon.Scale().x, 0.5f);                 // shows the first pose at once
    // Two frames of 0.1 s reach the key at 0.2 s, where the scale is 1.5.
    Frames(2, 0.1f);
    EXPECT_EQ(icon.Scale().x, 1.5f);
    EXPECT_TRUE(animator.Play("appear"));            // doesn't start it again
    // 0.2 s of 0.4 s have been played. A restart would have put this back to 0.
    EXPECT_NEAR(animator.Progress(), 0.5f, 1e-4);
    Frames(3, 0.1f);
    icon.SetScale(3);                                // the state has ended, so this stays
    Frames(1, 0.1f);
    EXPECT_EQ(icon.Scale().x, 3);

    // Starting at progress 1 shows the last pose at once: "Icon" stands at x 5 and dx adds 40,
    // hence 45. The scale of 3 came from outside, yet it goes back to 1 because "appear" had moved
    // that value.
    animator.PlayFrom("slide", 1);
    EXPECT_EQ(icon.Scale().x, 1);
    EXPECT_EQ(icon.Anchored().x, 45);
    EXPECT_FALSE(icon.Active());
    animator.PlayFrom("appear", 1);                  // what the previous state has moved goes back
    EXPECT_EQ(icon.Anchored().x, 5);
    EXPECT_TRUE(icon.Active());
    EXPECT_EQ(CanvasGroup::AlphaOf(icon), 1);

    EXPECT_FALSE(animator.Play("nothing"));
    // An unknown state has a length of 1, not 0, so callers can't tell from the length whether a
    // state exists.
    EXPECT_EQ(animator.LengthOf("nothing"), 1);
    EXPECT_EQ(animator.LengthOf("slide"), 0.4f);
}

TEST_F(AnimatorTest, TheEndActionRunsExactlyOnce) {
    struct Case {
        const char* what;
        const char* state;
        std::function<void(Node&)> meanwhile;
        int frame;                                   // the one that calls the action, counted from PlayThen
    };
    const Case cases[] = {
        {"plays to its end", "slide", {}, 4},
        {"a round of a loop", "swing", {}, 4},
        {"lasts no time", "still", {}, 1},
        {"no such state", "nothing", {}, 1},
        {"replaced", "slide", [](Node& node) { node.Get<Animator>()->Play("appear"); }, 1},
        {"switched off", "slide", [](Node& node) { node.Get<Animator>()->SetEnabled(false); }, 1},
        {"hidden", "slide", [](Node& node) { node.SetActive(false); }, 1},
        {"destroyed", "slide", [](Node& node) { node.Destroy(); }, 1},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Node& node = Make();
        // The handle becomes empty when the node is destroyed, as in the last case, so the cleanup
        // below doesn't touch a dead node.
        Ref<Node> handle = node;
        int calls = 0, first = 0, frame = 0;
        bool known = std::string(each.state) != "nothing";
        // PlayThen is called between two frames.
        Frames(1, 0);
        // The result tells whether the state exists, but the action runs either way. It captures
        // the frame counter by reference, so it records the frame in which it is called.
        EXPECT_EQ(Animator::PlayThen(&node, each.state, [&] { ++calls; first = frame; }), known);
        if (each.meanwhile) each.meanwhile(node);
        EXPECT_EQ(calls, 0);
        // Frames slightly longer than 0.1 s make the count certain: three give 0.3003 s, four give
        // 0.4004 s and so pass the end at 0.4 s in spite of rounding.
        for (frame = 1; frame < 8; ++frame) Frames(1, 0.1001f);
        EXPECT_EQ(calls, 1);
        EXPECT_EQ(first, each.frame);
        if (handle) node.Destroy();
    }
    int calls = 0;
    // Without a node or an animator there is nothing to play, but a caller that waits for the
    // action must still get it, here within two frames.
    EXPECT_FALSE(Animator::PlayThen(nullptr, "x", [&] { ++calls; }));
    EXPECT_FALSE(Animator::PlayThen(&Scene::Instance().Make("plain"), "x", [&] { ++calls; }));
    Frames(2);
    EXPECT_EQ(calls, 2);
}

TEST_F(AnimatorTest, ResumesWhenEnabledAndRestartsWithItsNode) {
    Node& node = Make(R"(start="slide")");
    Animator& animator = *node.Get<Animator>();
    EXPECT_EQ(animator.State(), "slide");
    animator.PlayFrom("appear", 0.5f);
    animator.SetEnabled(false);
    Frames(3, 0.1f);
    // Disabling keeps the state and its progress, and the 0.3 s that pass meanwhile don't count.
    // Deactivating the node, below, drops both and plays the start state again.
    animator.SetEnabled(true);
    EXPECT_EQ(animator.State(), "appear");
    EXPECT_NEAR(animator.Progress(), 0.5f, 1e-4);
    node.SetActive(false);
    node.SetActive(true);
    EXPECT_EQ(animator.State(), "slide");
    // "appear" was halfway, at a scale of 1.5, and restarting has put that back.
    EXPECT_EQ(node.Find("Icon")->Scale().x, 1);

    // The node was inactive while the animator was disabled.
    animator.PlayFrom("appear", 1);
    animator.SetEnabled(false);
    node.SetActive(false);
    node.SetActive(true);
    // Enabling would normally resume "appear", but the restart of the node takes precedence, even
    // though the animator couldn't act on it at the time.
    animator.SetEnabled(true);
    EXPECT_EQ(animator.State(), "slide");
}

// Collects the events in the order they arrive. It has to sit on the animator's own node to hear
// them.
struct EventRecorder : Component, ClipListener {
    void OnClipEvent(const std::string& event) override { heard += event + " "; }
    std::string heard;
};

TEST_F(AnimatorTest, EventsReachTheComponentsOfItsNode) {
    Node& node = Make(R"(start="swing")");
    EventRecorder& recorder = node.Add<EventRecorder>();
    // 0.808 s make two rounds of 0.4 s, with a tick at 0.3 s and 0.7 s. The third round is only
    // 0.008 s old, so the node is hardly turned.
    Frames(8, 0.101f);
    EXPECT_EQ(recorder.heard, "tick tick ");
    EXPECT_NEAR(node.Rotation(), 0, 1);
    node.Get<Animator>()->Play("appear");
    Frames(8, 0.101f);
    EXPECT_EQ(recorder.heard, "tick tick ding ");
}

TEST_F(AnimatorTest, AClipRestartsWithItsNode) {
    Node& node = FromXml(R"(<clip name="C" keys='{"x":[0,10, 0.2,30], "color":[0,"#ff0000", 0.2,"#0000ff"]}'><Image/></clip>)");
    Clip& clip = *node.Get<Clip>();
    EXPECT_EQ(node.Anchored().x, 10);
    // 0.2002 s pass the last key, so position and colour must equal its values exactly.
    Frames(2, 0.1001f);
    EXPECT_EQ(node.Anchored().x, 30);
    EXPECT_EQ(node.Get<Image>()->Tint(), (Color{0, 0, 1, 1}));
    EXPECT_FALSE(clip.Playing());
    node.SetActive(false);
    node.SetActive(true);
    EXPECT_EQ(node.Anchored().x, 10);
    EXPECT_TRUE(clip.Playing());
}

TEST_F(AnimatorTest, FaultsAreLogged) {
    ExpectLog("A: \"a\" has an invalid key: \"Icon.colour\"");
    // This animator has no start state, so the bad key is reported without the state ever being
    // played.
    FromXml(R"(<animator name="A" states='{"a":{"Icon.colour":[0,1]}}'/>)");
    ExpectLog("B wants UI/Missing: there is no such animation");
    FromXml(R"(<animator name="B" states="UI/Missing"/>)");
    ExpectLog("C: animation \"a\" moves \"Gone\", which is missing");
    FromXml(R"(<animator name="C" start="a" states='{"a":{"Gone.x":[0,1], "x":[0,7]}}'/>)");
    // A missing node costs only its own keys: "x" in the same state still moves the animator's
    // node.
    EXPECT_EQ(At("C").Anchored().x, 7);
}

}  // namespace
