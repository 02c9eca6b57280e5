/*
 * Builds small canvases from XML, taps, drags and presses on them, and checks which controls
 * react. The handlers write into one list, and Heard returns that list and empties it, so each
 * check sees just what came since the last one. Several tests depend on time as well: how long a
 * button has been visible, or how far a press has sunk in, is set by the frames between the taps.
 * Others ask Pointers or Input directly, without a control in between.
 */
#include "engine/ui/Controls.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerTriggers.h"
#include "tests/Fixture.h"

namespace {

struct ControlsTest : Fixture {
    std::vector<std::string> heard;
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    using Lines = std::vector<std::string>;
};

TEST_F(ControlsTest, AButtonIsTappedWhereItIsSeen) {
    FromXml(R"(<canvas name="Root">
                 <button name="Play" at="100 50" size="80 40" turn="30"/>
                 <group name="Cover" alpha="0" anchor="fill"><image name="Sheet" anchor="fill" taps="1"/></group>
               </canvas>)");
    // The button is turned, so a tap must be compared with its shape as drawn, not with an upright
    // rectangle.
    auto& button = *At("Root/Play").Get<Button>();
    button.OnClick([this] { heard.push_back("click"); });
    At("Root/Cover").SetActive(false);
    Tap("Root/Play");
    button.SetInteractable(false);
    Tap("Root/Play");
    button.SetInteractable(true);
    At("Root/Cover").SetActive(true);
    // An active cover lets taps through if it doesn't block them. With the first tap that makes
    // two clicks, as the one on the locked button gives none.
    At("Root/Cover").Get<CanvasGroup>()->BlocksTaps = false;
    Tap("Root/Play");
    EXPECT_EQ(Heard(), (Lines{"click", "click"}));
    EXPECT_EQ(Pointers::Instance().HitsAt({5, 5}).size(), 0u);
    // Blocking doesn't depend on being visible: the group's alpha is 0, and still its sheet takes
    // the tap.
    At("Root/Cover").Get<CanvasGroup>()->BlocksTaps = true;
    EXPECT_EQ(Pointers::Instance().HitsAt({5, 5}).size(), 1u);
}

TEST_F(ControlsTest, AClickNeedsPressAndReleaseOnTheSameButton) {
    FromXml(R"(<canvas name="Root"><button name="A" size="80 40"/><button name="B" at="200 0" size="80 40"/></canvas>)");
    At("Root/A").Get<Button>()->OnClick([this] { heard.push_back("A"); });
    At("Root/B").Get<Button>()->OnClick([this] { heard.push_back("B"); });
    // Pressed on A and released over B, which is 200 to the right. Neither may count it as a
    // click.
    Drag(At("Root/A"), {200, 0});
    EXPECT_EQ(Heard(), Lines{});
    // If a button destroys itself while pressed, nothing else gets its click.
    At("Root/A").Get<Button>()->Down.Add([this] { At("Root/A").Destroy(); }).Forever();
    Press(At("Root/A"));
    Release();
    EXPECT_EQ(Heard(), Lines{});
}

TEST_F(ControlsTest, HalfADoubleClickSpendsNothing) {
    FromXml(R"(<canvas name="Root">
                 <button name="Pay" spends="1" size="80 40"/>
                 <button name="Play" at="200 0" size="80 40"/>
                 <button name="Close" size="500 40"/>
               </canvas>)");
    Button& pay = *At("Root/Pay").Get<Button>();
    pay.OnClick([this] { heard.push_back("pay"); });
    At("Root/Play").Get<Button>()->OnClick([this] { heard.push_back("play"); });
    At("Root/Close").Get<Button>()->OnClick([this] { At("Root/Close").SetActive(false); });
    // Worked out once, so that later taps hit whatever is on top at this point.
    Vec2 finger = Screen::Instance().FromNode(At("Root/Pay"), {});
    auto click = [&](int times) {
        for (; times > 0; --times) TapAt(finger);
        return Heard();
    };
    // "Close" comes last in the canvas, so it lies above the others. The first tap hides it, and
    // the other two reach "Pay", which has been uncovered too recently.
    EXPECT_EQ(click(3), Lines{}) << "the player only wanted to close what was above";
    Play(0.6f);
    // Once the wait is over, quick clicks all count. The wait starts with being uncovered, not
    // with each click.
    EXPECT_EQ(click(2), (Lines{"pay", "pay"}));
    pay.IgnoreClicks();
    // A single long frame must not use up the wait, as the player saw nothing in that time. After
    // 0.25 s more it is still too soon, and another 0.6 s are enough.
    Frames(1, 0.3f);                                 // it took long to show
    Play(0.25f);
    EXPECT_EQ(click(1), Lines{}) << "the player has only just seen the new price";
    Play(0.6f);
    EXPECT_EQ(click(1), Lines{"pay"});

    finger = Screen::Instance().FromNode(At("Root/Play"), {});
    At("Root/Close").SetActive(true);
    TapAt(finger);
    Frames(1, 0.3f);                                 // it took long to open
    EXPECT_EQ(click(1), Lines{}) << "the player hasn't seen the button yet";
    // Shorter than what "Pay" needs, since this button doesn't spend anything.
    Play(0.3f);
    EXPECT_EQ(click(1), Lines{"play"}) << "a button that costs nothing should work again at once";
}

TEST_F(ControlsTest, QuickTapsOnNeighbouringButtonsAllCount) {
    FromXml(R"(<canvas name="Root"><button name="Red" size="40 48"/><button name="Blue" at="45 0" size="40 48"/></canvas>)");
    for (const char* colour : {"Red", "Blue"}) At("Root").Find(colour)->Get<Button>()->OnClick([this, colour] { heard.push_back(colour); });
    // Red reaches from -20 to 20 and Blue from 25 to 65, so the taps at 10 and 35 are close
    // together but on different buttons. They must not be mistaken for one repeated tap.
    for (float at : {10, 35, 10}) TapAt(Screen::Instance().FromNode(At("Root"), {at, 0}));
    EXPECT_EQ(Heard(), (Lines{"Red", "Blue", "Red"}));
}

TEST_F(ControlsTest, APressLeavesNoTrace) {
    FromXml(R"(<canvas name="Root"><button name="A" size="200 100" color="#ffffff00"/></canvas>)");
    Node& node = At("Root/A");
    // The length of the x axis in the world shows how large the node is drawn, including the
    // shrinking while it is pressed.
    float size = node.ToWorld().x.Length();
    Press(node);
    Play(0.3f);
    EXPECT_EQ(node.ToWorld().x.Length(), size) << "without handlers it is only a picture";
    Release();
    node.Get<Button>()->OnClick([this] { heard.push_back("click"); });
    // The second round would show a size left over from the first. The third shakes the node
    // during the press, when two animations change its size at once.
    for (bool shakes : {false, false, true}) {
        Press(node);
        if (shakes) Tween::ShakeScale(node, 0.2f);
        Play(0.3f);
        EXPECT_LT(node.ToWorld().x.Length(), size);
        Release();
        Play(1);
        // Compared exactly, so that not even a rounding error may add up over many presses.
        EXPECT_EQ(node.ToWorld().x.Length(), size);
        EXPECT_EQ(node.Scale(), (Vec2{1, 1}));
    }
    // A transparent button stays transparent, locked or not.
    for (bool free : {false, true}) {
        node.Get<Button>()->SetInteractable(free);
        // The colours for locked and free must keep the button's own alpha.
        EXPECT_EQ(node.Get<Graphic>()->Tint().a, 0);
    }

    // It can be tapped at its very edge, though it sinks away from under the finger.
    heard.clear();
    // Two units inside the corner. Half the width is 100, so shrinking by more than 2% draws the
    // edge away from the finger, and the release must still count.
    Vec2 edge = Screen::Instance().FromNode(node, node.Rect().low + Vec2{2, 2});
    Input::Instance().Add({Input::Action::Down, 0, edge, {}});
    Play(0.2f);
    Input::Instance().Add({Input::Action::Up, 0, edge, {}});
    Frames();
    EXPECT_EQ(Heard(), Lines{"click"});
}

TEST_F(ControlsTest, TriggersReportANodesEvents) {
    FromXml(R"(<canvas name="Root"><image name="A" size="50 50" taps="1"/></canvas>)");
    auto& triggers = At("Root/A").Add<PointerTriggers>();
    for (auto [kind, name] : {std::pair{PointerKind::Down, "down"}, {PointerKind::Up, "up"}})
        triggers.On(kind).Add([this, name = name](PointerEvent&) { heard.push_back(name); }).Forever();
    // A tap is reported as two events, in this order.
    Tap("Root/A");
    EXPECT_EQ(Heard(), (Lines{"down", "up"}));
}

struct Picky : Component, TapFilter {
    // Must be set before the next tap or search, as calling an empty function throws.
    std::function<bool()> decide;
    bool Takes(Vec2) override { return decide(); }
};

TEST_F(ControlsTest, FiltersDecideWhatATapReaches) {
    FromXml(R"(<canvas name="Root"><image name="Back" anchor="fill" taps="1"/>
                 <image name="Front" anchor="fill" taps="1"/></canvas>)");
    auto& filter = At("Root/Front").Add<Picky>();
    // The first hit is the topmost one. "Front" comes later in the canvas and so lies above
    // "Back".
    auto front = [] { return Pointers::Instance().HitsAt({5, 5}).front().graphic->Owner().Name(); };
    // A refused tap isn't lost, but goes to what lies behind.
    filter.decide = [] { return false; };
    EXPECT_EQ(front(), "Back");
    // A disabled filter isn't asked, so its node takes taps as if it had none.
    filter.SetEnabled(false);
    EXPECT_EQ(front(), "Front");
    filter.SetEnabled(true);
    // A filter that throws doesn't end the frame.
    filter.decide = [] { return Ref<Node>()->Active(); };
    // The empty reference throws. The node then counts as hit, and the log names the filter's
    // type.
    EXPECT_EQ(front(), "Front");
    ExpectLog(testing::HasSubstr("Picky"));
    // What a filter hides isn't hit by this tap any more.
    filter.decide = [&] {
        At("Root/Back").SetActive(false);
        return true;
    };
    // "Back" is hidden in the middle of the search, and still only "Front" may be reported.
    EXPECT_EQ(Pointers::Instance().HitsAt({5, 5}).size(), 1u);
}

TEST_F(ControlsTest, QuickTapsAreReportedOneByOne) {
    FromXml(R"(<canvas name="Root"><button name="A" size="80 40"/></canvas>)");
    At("Root/A").Get<Button>()->OnClick([this] { heard.push_back("click"); });
    Input& input = Input::Instance();
    Vec2 middle = Screen::Instance().Size() * 0.5f;
    using enum Input::Action;
    // All four arrive before the first frame. Each frame must take just one of them, or a press
    // and its release would cancel out unseen.
    for (Input::Action action : {Down, Up, Down, Up}) input.Add({action, 0, middle, {}});
    for (int frame = 0; frame < 4; ++frame) {
        Frames();
        EXPECT_EQ(input.WentDown(), frame % 2 == 0);
        EXPECT_EQ(input.Released(), frame % 2 == 1);
        // The finger must still be listed in the frame in which it is lifted.
        EXPECT_EQ(input.Touches()[0].phase, frame % 2 ? Input::Phase::Ended : Input::Phase::Began);
    }
    EXPECT_EQ(Heard(), (Lines{"click", "click"}));
}

TEST_F(ControlsTest, AThumbOnTheEdgeHidesNoOtherFinger) {
    Input& input = Input::Instance();
    using enum Input::Action;
    // This finger stays down until the end of the test. It rests 2 units from the edge, as a hand
    // holding the device would.
    input.Add({Down, 1, {2, 300}, {}});
    Frames();
    input.Add({Down, 2, {500, 300}, {}});
    Frames();
    // The second finger counts as a new press and gives the position, as if the first weren't
    // there.
    EXPECT_TRUE(input.WentDown());
    EXPECT_EQ(input.Position(), (Vec2{500, 300}));
    input.Add({Up, 2, {500, 300}, {}});
    Frames();
    // Nothing is held any more, though the thumb was never lifted.
    EXPECT_FALSE(input.Held());
}

TEST_F(ControlsTest, InAGroupTheOthersReportFirst) {
    FromXml(R"(<canvas name="Root"><toggles name="Tabs">
                 <toggle name="A" size="50 50" group="Tabs" on="1" at="-100 0"/>
                 <toggle name="B" size="50 50" group="Tabs" mark="Mark"><node name="Mark"/></toggle>
               </toggles></canvas>)");
    for (const char* name : {"A", "B"})
        At(std::string("Root/Tabs/") + name)
            .Get<Toggle>()
            ->Changed.Add([this, name](bool on) { heard.push_back(std::string(name) + (on ? " on" : " off")); })
            .Forever();
    EXPECT_FALSE(At("Root/Tabs/B/Mark").Active());
    // A goes off before B reports, so a handler of B never finds two toggles on.
    Tap("Root/Tabs/B");
    EXPECT_EQ(Heard(), (Lines{"A off", "B on"}));
    EXPECT_TRUE(At("Root/Tabs/B/Mark").Active());
    // A tap can't turn off the one that is on, but Set can, which leaves the group with none.
    Tap("Root/Tabs/B");
    EXPECT_EQ(Heard(), Lines{});
    At("Root/Tabs/B").Get<Toggle>()->Set(false);
    EXPECT_EQ(Heard(), Lines{"B off"});
    // Without reports the group's rule still holds: B is set last, so A goes off again.
    for (const char* name : {"A", "B"}) At(std::string("Root/Tabs/") + name).Get<Toggle>()->SetQuietly(true);
    EXPECT_EQ(Heard(), Lines{});
    EXPECT_FALSE(At("Root/Tabs/A").Get<Toggle>()->On());
    EXPECT_TRUE(At("Root/Tabs/B").Get<Toggle>()->On());
}

TEST_F(ControlsTest, ASliderFollowsTheFinger) {
    FromXml(R"(<canvas name="Root"><slider name="Volume" size="200 20" most="10" whole="1" handle="Knob"><image name="Knob" size="20 20"/></slider></canvas>)");
    auto& slider = *At("Root/Volume").Get<Slider>();
    slider.Changed.Add([this](float value) { heard.push_back(fmt::format("{}", value)); }).Forever();
    Drag(At("Root/Volume"), {45, 0}, 1);
    // From -100 to 100 the slider covers 0 to 10. The press in the middle gives 5, and at 45 the
    // value is 145 / 200 * 10 = 7.25, rounded to 7.
    EXPECT_EQ(Heard(), (Lines{"5", "7"}));
    // The knob stands at the rounded value, not under the finger: 7 / 10 * 200 - 100 = 40.
    EXPECT_NEAR(At("Root/Volume/Knob").Local().x, 40, 1e-3);
    // Values beyond the range are moved to its nearest end.
    slider.Set(99);
    EXPECT_EQ(slider.Value(), 10);
}

}  // namespace
