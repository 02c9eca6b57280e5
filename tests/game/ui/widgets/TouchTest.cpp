#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"
#include "game/spare/UIBlockTarget.h"
#include "game/spare/UITouchPass.h"
#include "game/ui/widgets/OvalMask.h"
#include "game/ui/widgets/ZQEmptyButton.h"
#include "game/ui/widgets/ZQScrollView.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/Fixture.h"

class TouchTest : public Fixture {
protected:
    void Count(const std::string& path) { At(path).Get<Button>()->OnClick([this, path] { ++clicks[path]; }); }
    std::map<std::string, int> clicks;
};

TEST_F(TouchTest, UITouchPassHidesNoButton) {
    FromXml(R"(<canvas name="Root">
        <scroll name="List" size="300 300"><node name="Content" size="300 900" anchor="top" pivot="top">
            <button name="Buy" size="100 100" anchor="top" at="0 -150"/></node></scroll>
        <image name="Leaf" size="120 120" taps="1"><UITouchPass/></image></canvas>)");
    Count("Root/List/Content/Buy");
    Tap("Root/Leaf");
    EXPECT_EQ(clicks["Root/List/Content/Buy"], 1);
    Drag(At("Root/Leaf"), {0, 40});                           // the list beneath moves, which is no tap on its button
    EXPECT_GT(At("Root/List/Content").Anchored().y, 20);
    EXPECT_EQ(clicks["Root/List/Content/Buy"], 1);
    Play(1);
    EXPECT_EQ(At("Root/List/Content/Buy").PressFactor(), 1);

    FromXml("<image name='Shade' size='50 50' taps='1'/>", &At("Root")).SetIndex(1);
    Tap("Root/Leaf");                                         // the shade is between the leaf and the button
    EXPECT_EQ(clicks["Root/List/Content/Buy"], 1);
}

TEST_F(TouchTest, AMapTellsATapFromADrag) {
    FromXml(R"(<canvas name="Root"><scroll name="Map" size="600 400" horizontal="1" vertical="0"><ZQScrollView/>
        <node name="Content" size="2000 400" anchor="left" pivot="left"><node name="Level" size="80 80" anchor="left" at="300 0"><ZQEmptyButton/></node></node>
        </scroll></canvas>)");
    Node& level = At("Root/Map/Content/Level");
    int taps = 0, presses = 0;
    level.Get<ZQEmptyButton>()->OnPointClick.Add([&] { ++taps; }).Forever();
    At("Root/Map").Get<ZQScrollView>()->OnTapScreen.Add([&] { ++presses; }).Forever();
    Tap(level);
    EXPECT_EQ(taps, 1);
    Press(level);
    Play(1);                                                  // however long it is held
    Release();
    EXPECT_EQ(taps, 2);
    TapAt(Screen::Instance().FromNode(level, level.Rect().Center()), 1);   // or however quick the click is
    EXPECT_EQ(taps, 3);
    Drag(level, {-200, 0});
    EXPECT_EQ(taps, 3);
    EXPECT_EQ(presses, 4);
}

TEST_F(TouchTest, APressElsewhereDismissesATipAndStillCounts) {
    Node& window = FromXml(R"(<canvas name="Window" override="1" anchor="fill">
        <button name="Other" size="100 100" at="-300 0"/>
        <image name="Tip" size="200 100" taps="1"><button name="More" size="40 40"/></image></canvas>)", &UIRoot::Instance().mRoot());
    Node &tip = *window.Find("Tip"), &other = *window.Find("Other"), &more = *window.Find("Tip/More");
    int others = 0, mores = 0;
    other.Get<Button>()->OnClick([&] { ++others; });
    more.Get<Button>()->OnClick([&] { ++mores; });
    auto open = [&](UIBlockTarget::Test onBlockClick = {}, UIBlockTarget::Test onRayCast = {}) {
        tip.SetActive(true);
        UIBlockTarget::Create(tip, [](Node& target) { target.SetActive(false); }, std::move(onBlockClick), std::move(onRayCast));
        Frames();
    };
    auto blocked = [&] { return UIRoot::Instance().mRoot().Find("Block") != nullptr; };
    open();
    Tap(more);
    EXPECT_EQ(mores, 0) << "a press on the tip itself must do nothing";
    EXPECT_TRUE(tip.Active());
    Tap(other);
    EXPECT_EQ(others, 1);
    EXPECT_FALSE(tip.Active());
    EXPECT_FALSE(blocked());

    open([](Node&) { return true; }, [&](Node& pressed) { return &pressed != &more; });
    Tap(more);
    EXPECT_FALSE(tip.Active()) << "here a press on the tip should dismiss it";
    open({}, [&](Node& pressed) { return &pressed != &more; });
    Tap(more);
    EXPECT_GE(mores, 1);
    tip.Destroy();
    Frames(2);
    EXPECT_FALSE(blocked()) << "the block must go with its target";
}

TEST_F(TouchTest, AnOvalHoleIsAsLargeAsItLooks) {
    FromXml("<canvas name='Root'><node name='Mask' anchor='fill'><OvalMask/></node></canvas>");
    auto& mask = *At("Root/Mask").Get<OvalMask>();
    mask.ChangeTarget({100, 50}, 200, 100);
    auto met = [&](Vec2 point) { return mask.IsTouchMask(Screen::Instance().FromNode(mask.Owner(), point)); };
    EXPECT_TRUE(met({190, 50}));
    EXPECT_FALSE(met({190, 90}));
    mask.ChangeTarget({100, 50}, 0, 100);
    EXPECT_FALSE(met({100, 50}));
}
