/*
 * Drives a list of 900 units in a view of 300 with simulated fingers, wheel and scroll bar, and
 * measures how far its content has moved. SetUp builds the tree, List gives the component under
 * test, and Scrolled reads the result from the content's own place instead of asking the
 * component. The two scales run opposite ways: position 1 is the top, where Scrolled gives 0, and
 * position 0 is the end, where it gives 600. Some tests replace or reshape the content before they
 * scroll.
 */
#include "engine/ui/ScrollView.h"

#include "tests/Fixture.h"

namespace {

struct ScrollViewTest : Fixture {
    void SetUp() override {
        FromXml(R"(<canvas name="Root">
            <scroll name="List" size="200 300" verticalBar="Bar">
              <node name="Content" anchor="wide top" pivot="top" size="0 900"><button name="Row" anchor="top" at="0 -50" size="180 80"/></node>
              <scrollbar name="Bar" anchor="tall right" at="-5 0" size="10 0" handle="Handle"><image name="Handle"/></scrollbar>
            </scroll></canvas>)");
        Frames();
    }
    ScrollView& List() { return *At("Root/List").Get<ScrollView>(); }
    // The content hangs by its upper edge from that of the view, so its anchored height is the
    // distance scrolled, up to 900 - 300 = 600.
    float Scrolled() { return At("Root/List/Content").Anchored().y; }
};

TEST_F(ScrollViewTest, FollowsTheFingerCoastsAndSpringsBack) {
    int clicks = 0;
    At("Root/List/Content/Row").Get<Button>()->OnClick([&] { ++clicks; });
    Drag(At("Root/List/Content/Row"), {0, 100}, 3);
    EXPECT_EQ(clicks, 0);                       // the list was dragged, so its button gets no click
    EXPECT_GT(Scrolled(), 60);
    Play(5);
    float rest = Scrolled();
    // More frames must change nothing, which shows that the coasting has really ended.
    Frames();
    EXPECT_EQ(Scrolled(), rest);
    EXPECT_LE(rest, 600);

    List().SetVertical(1);
    Drag(At("Root/List/Content/Row"), {0, -150});
    EXPECT_GT(Scrolled(), -150);                // pulled past the top, it lags behind the finger
    EXPECT_LT(Scrolled(), -10);
    Play(2);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
    Tap("Root/List/Content/Row");
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, PositionScrollBarAndSignalAgree) {
    std::vector<float> heard;
    // Declared after the vector, the subscription is destroyed before it, so the handler's
    // reference stays valid.
    Subscription listening = List().Changed.Add([&](Vec2 part) { heard.push_back(part.y); });
    List().SetVertical(0.5f);
    Frames();
    EXPECT_NEAR(Scrolled(), 300, 1e-3);
    // Exactly one signal: when the bar moves to match the list, that must not come back as a
    // second change.
    EXPECT_EQ(heard, std::vector{0.5f});
    auto& bar = *At("Root/List/Bar").Get<ScrollBar>();
    EXPECT_FLOAT_EQ(bar.Value(), 0.5f);
    EXPECT_FLOAT_EQ(bar.Size(), 1 / 3.0f);
    bar.Set(0);
    Frames();
    EXPECT_NEAR(Scrolled(), 600, 1e-3);
    At("Root/List/Content").SetHeight(100);     // all of it fits now
    Play(1);
    EXPECT_EQ(List().Position().y, 1);
    List().SetVertical(0);
    Frames();
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
    EXPECT_FALSE(At("Root/List/Bar").Shown());
}

TEST_F(ScrollViewTest, TheBarsHandleFollowsTheFinger) {
    // The handle takes a third of the bar, 100 of 300, so its 200 of travel stand for 600 and one
    // unit scrolls 3. Held at the middle, which is 300, and moved 50 down, it gives 450.
    Drag(At("Root/List/Bar"), {0, -50});        // from the middle
    EXPECT_NEAR(Scrolled(), 450, 1);
    // The handle now spans 50 to 150, so the middle is its upper edge. It must keep that grip: 5 *
    // 3 more gives 465, while centring it under the finger again would end at 315.
    Drag(At("Root/List/Bar"), {0, -5});
    EXPECT_NEAR(Scrolled(), 465, 1) << "also a little way";
}

TEST_F(ScrollViewTest, NothingBehindAClampedEndIsSeen) {
    FromXml(R"(<canvas name="Street"><scroll name="View" size="200 300" edge="clamped">
                 <node name="Content" anchor="wide top" pivot="top" size="0 900"/></scroll></canvas>)");
    Wheel(At("Street/View"), {0, -20});
    float furthest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        Frames();
        // The greatest value of the whole run counts, since an overshoot that springs back would
        // be gone by the last frame.
        furthest = std::max(furthest, At("Street/View/Content").Anchored().y);
    }
    EXPECT_NEAR(furthest, 600, 0.01f);
}

TEST_F(ScrollViewTest, ContentThatFitsRestsWhereItIsAnchored) {
    struct Case {
        const char *anchor, *pivot;
        Vec2 rests;                             // its lower left corner, in a view of 200 x 300
    };
    for (const Case& each : {Case{"top left", "top left", {0, 200}},
                             {"bottom", "bottom", {50, 0}},
                             {"right", "right", {100, 100}},
                             {"wide top", "top", {0, 200}}}) {
        SCOPED_TRACE(each.anchor);
        // The new content takes the same name, so the former one has to go before At looks for it,
        // and SetContent must tell the list of the change.
        At("Root/List/Content").Destroy();
        Node& content = FromXml(fmt::format(R"(<node name="Content" anchor="{}" pivot="{}"/>)", each.anchor, each.pivot), &At("Root/List"));
        List().SetContent(&content);
        List().SetDirections(true, true);
        content.SetSize({100, 100});
        content.SetAnchored({7, 7});
        Play(2);
        // Measured from the view's own lower left corner, so the pivots of both nodes drop out of
        // the result.
        Vec2 low = content.Map(content.Rect().low, At("Root/List")) - At("Root/List").Rect().low;
        EXPECT_NEAR(low.x, each.rests.x, 0.01f);
        EXPECT_NEAR(low.y, each.rests.y, 0.01f);
    }
}

TEST_F(ScrollViewTest, ATouchpadScrollsSidewaysEvenIfTheMovementSlants) {
    Node& content = At("Root/List/Content");
    content.SetAnchors({0, 1}, {0, 1});
    content.SetSize({900, 300});
    List().SetDirections(true, false);
    Wheel(At("Root/List"), {2, 0.1f});
    Play(1);
    EXPECT_LT(content.Anchored().x, -100);
}

TEST_F(ScrollViewTest, TheWheelTurnsARacingListBackAtOnce) {
    Wheel(At("Root/List"), {0, -5});
    Play(0.1f);
    float scrolled = Scrolled();
    Wheel(At("Root/List"), {0, 0.05f});
    // There is no Play between Wheel and this line, so the effect has to show by the time Wheel
    // returns.
    EXPECT_GT(Scrolled(), scrolled + 10) << "a finger has only slipped on a touchpad";
    scrolled = Scrolled();
    Wheel(At("Root/List"), {0, 1});
    EXPECT_LT(Scrolled(), scrolled);
}

TEST_F(ScrollViewTest, OfTwoFingersTheLastOneDrags) {
    Vec2 first = Screen::Instance().Size() * 0.5f, second = first + Vec2{50, -120};
    // Gives each event a frame of its own, so that the list sees the fingers' actions one after
    // another.
    auto touch = [](Input::Action action, int finger, Vec2 at) {
        Input::Instance().Add({action, finger, at, {}});
        Engine::Current().Frame(1 / 60.0f);
    };
    touch(Input::Action::Down, 1, first);
    touch(Input::Action::Move, 1, first - Vec2{0, 100});
    touch(Input::Action::Down, 2, second);
    touch(Input::Action::Move, 2, second - Vec2{0, 20});
    float scrolled = Scrolled();
    // The first finger goes back by 100, but the second one holds the list now.
    touch(Input::Action::Move, 1, first);
    EXPECT_EQ(Scrolled(), scrolled);
    touch(Input::Action::Up, 1, first);
    // Lifting the first finger must not end the drag. Here a smaller y scrolls further on: the
    // second finger goes from 20 to 30 away from its start, which adds 10.
    touch(Input::Action::Move, 2, second - Vec2{0, 30});
    EXPECT_EQ(Scrolled(), scrolled + 10);
}

TEST_F(ScrollViewTest, APressOnARacingListOnlyStopsIt) {
    int clicks = 0;
    Node& row = At("Root/List/Content/Row");
    row.SetHeight(1800);                        // under the finger wherever the list is
    row.Get<Button>()->OnClick([&] { ++clicks; });
    Vec2 middle = Screen::Instance().Size() * 0.5f;
    Wheel(At("Root/List"), {0, -3});
    // The wheel has just set the list going, so this tap stops it and must not reach the button;
    // the same tap on the resting list below is a click.
    TapAt(middle);
    EXPECT_EQ(clicks, 0);
    float scrolled = Scrolled();
    Play(1);
    EXPECT_EQ(Scrolled(), scrolled);
    TapAt(middle);
    EXPECT_EQ(clicks, 1);
}

}  // namespace
