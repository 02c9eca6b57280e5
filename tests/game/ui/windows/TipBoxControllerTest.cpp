#include "game/ui/windows/TipBoxController.h"

#include "engine/ui/Controls.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/TipRewardController.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

struct TipBoxControllerTest : WindowFixture {
    Node& screen = FromXml(R"(<canvas name="Screen"><image anchor="fill" color="#8fb7c9"/>
        <button name="Info" sprite="UICommon:button_info" at="-120 40" size="48 48"/>
        <button name="Corner" sprite="UICommon:icon_chest" anchor="top right" at="-40 -40" size="80 80"/></canvas>)");
    Node& info = At("Screen/Info");
    bool Open(const char* path) { return UIManager::Instance().GetUIWindow(path); }
};

TEST_F(TipBoxControllerTest, APressElsewhereClosesATipAndStillCounts) {
    int asked = 0;
    info.Get<Button>()->OnClick([&] {
        ++asked;
        TipBoxController::ShowTipMsg("Each guest may leave angry only once. Then the level is lost.", info);
    });
    Tap(info);
    Play(0.5f);
    Picture("tipbox.png");
    Tap("TipBox/__Panel");
    EXPECT_TRUE(Open("Common/TipBox"));
    Press(info);
    EXPECT_FALSE(Open("Common/TipBox"));
    Release();
    EXPECT_TRUE(Open("Common/TipBox")) << "the press that closes the tip must still reach the button";
    EXPECT_EQ(asked, 2);
    Wheel(info, {0, -1});
    EXPECT_FALSE(Open("Common/TipBox")) << "it would stay beside a row that a list now uses for something else";
}

TEST_F(TipBoxControllerTest, ASecondTapHidesWhatAButtonSaysAboutItself) {
    Node& corner = At("Screen/Corner");
    for (Node* button : {&info, &corner}) TipBoxController::ShowOnTap(*button->Get<Button>(), button->Name());
    struct Step {
        Node& button;
        bool shows;
    };
    for (auto [button, shows] : {Step{info, true}, {info, false}, {info, true}, {corner, true}, {info, true}}) {
        Tap(button);
        Play(0.5f);
        EXPECT_EQ(Open("Common/TipBox"), shows) << button.Name();
    }
}

TEST_F(TipBoxControllerTest, TipsStayOnTheScreenAndShowWhatABoxHolds) {
    GameConfigManager::InitConfigs();
    RewardList rewards = CommonUtils::RewardStringToData("201,500#101,5#302,1800");
    rewards[99999] = 1;                                // of a newer game
    TipRewardController* tip = TipRewardController::ShowTipMsg(rewards, At("Screen/Corner"), {{"UICommon:icon_heart", "12"}});
    ASSERT_TRUE(tip);
    Play(0.5f);
    Pictures("tipreward");                             // the tip follows the screen's edge
    Frames(2);
    Node& bubble = At("TipReward/__Panel");
    EXPECT_EQ(bubble.Find("Rewards")->ChildCount(), 4);
    Rect room = bubble.Parent()->Rect();
    for (Vec2 corner : bubble.WorldCorners()) EXPECT_TRUE(room.Contains(CommonUtils::WorldToCanvasPos(*bubble.Parent(), corner)));
    EXPECT_TRUE(TipRewardController::ShowTipMsg({}, info, {{"UICommon:icon_heart", "1"}})) << "a gift may hold only a photo";
    EXPECT_FALSE(TipRewardController::ShowTipMsg({}, info));
    EXPECT_FALSE(Open("Common/TipReward"));
}

}  // namespace
