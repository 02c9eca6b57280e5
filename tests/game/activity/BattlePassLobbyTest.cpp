// The battle pass in the whole game: its button, the coins that a won level brings there, and the toast that floats through the
// dining hall.
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/config/Text.h"
#include "game/economy/EffectManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/lobby/MainUIController.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

// Runs the game from its start through lobby, level and dining hall, with one save throughout, so
// later steps rely on the coins and toasts of earlier ones.
class BattlePassLobbyTest : public PlayerFixture {
protected:
    static BattlePassActivityModel& Pass() { return BattlePassActivityModel::Instance(); }
    static Node* Button() { return InLobby("BattlePassButton"); }
    // Far above what the test accepts, so that it fails if the lobby's steps have not run at all.
    float inFlight = 99;                                 // seconds, when the lobby's steps ran
};

TEST_F(BattlePassLobbyTest, WonCoinsFlyToTheButton) {
    SetClocks(noon);
    // The pass opens at level 1003 instead of 1014, so that a young save has it, and its toasts
    // need not be waited for.
    PublishSeason(folder, "activities/battlepass",
                  {{"[1014]", "[1003]"},
                   {"\"timeInterval\":3600,\"refreshRange\":[1,2]", "\"timeInterval\":1,\"refreshRange\":[3,3]"}});
    SkipIntroduction(1004);
    Save().GuiderStepArray.Add(61001);
    QuietLobby();
    GameMain::Start();
    GoToLobby();
    Await([this] {
        FastFrame();
        return Button();
    });
    Play(2);
    Pictures("lobby-pass");
    EXPECT_EQ(Button()->Index(), 0) << "seasons must be visible without scrolling";

    for (int step = 61002; step <= 61005; ++step) Save().GuiderStepArray.Add(step);
    Tap(*Button());
    Play(4);
    Pictures("pass-in-game");
    EXPECT_EQ(Pass().GetRewardState(0, false), BattlePassActivityModel::RewardState::Claimable);

    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1010);        // from here on a window opens before each level
    WinAtOnce();
    GoOnUntil([] { return CanTapInWindow("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
    // The levels won here pay in twenties, so a remainder would mean that a payment was booked in
    // part.
    EXPECT_EQ(Pass().totalCoins() % 20, 0);
    EXPECT_GT(Pass().totalCoins(), 0) << "the coins must be booked before the window opens";
    Play(1);
    Picture("victory-pass.png");
    // A probe in place of the real steps: it lets the button take up the new coins and notes how
    // long they will still fly at that moment. It opens nothing itself.
    CheckSteps::Replace(CheckPlace::CheckDailyTask, {[this] {
        MainUIController::Instance()->ActivityButtonListController->ReloadFromData();
        inFlight = EffectManager::Instance().SecondsInFlight();
        return false;
    }});
    GoToLobby();
    Play(2.2f);
    Picture("lobby-pass-coins.png");
    EXPECT_LT(inFlight, 0.5f) << "the window that a step opens would cover the pass's coins";
    EXPECT_EQ(Button()->FindBelow("AddQuantityText")->Get<Label>()->Text(), fmt::format("+{}", Pass().totalCoins()));

    Play(5);
    Picture("lobby-pass-toast.png");
    auto words = Scene::Instance().Find("GameOut")->Find("PassSpots")->GetAllBelow<Label>(false);
    // The projection calls Text on each label, so this counts the labels that show exactly the
    // explanation.
    EXPECT_EQ(std::ranges::count(words, Text("UI_pass_toast_new"), &Label::Text), 1) << "until one is caught, a toast explains itself";

    // This reference turns false when the old hall goes. Without it, the wait below would be
    // content with the hall that is about to be left.
    Ref<Node> before = Scene::Instance().Find("GameOut")->Find("PassSpots");
    Pass().AddCoin(5);                                   // the player is on the way elsewhere before they have flown
    // Set back, so that the value read later must come from a new run of the probe.
    inFlight = 99;
    ClientMgr::Instance().EnterCurGameScene();           // while the toast speaks
    GoOnUntil([&before] {
        Node* hall = Scene::Instance().Find("GameOut");
        return !before && hall && hall->Find("PassSpots");
    }, false);
    Play(1);
    words = Scene::Instance().Find("GameOut")->Find("PassSpots")->GetAllBelow<Label>(false);
    // The message is put together only if the check fails, so words[0] is not touched when the
    // list is empty.
    EXPECT_TRUE(words.empty()) << words[0]->Text() << ": no toast should have spoken in the new hall yet";

    size_t floating = Save().PumpkinData.Rewards.Size();
    // Below, one is subtracted from this unsigned number, which would wrap around at 0.
    ASSERT_GT(floating, 0u);
    for (Node* toast : Scene::Instance().Find("GameOut")->Find("PassSpots")->Children())
        if (toast->Active() && toast->FindBelow("Toast") && CanTap(*toast->FindBelow("Toast"))) {
            // One toast is enough, and the loop ends here because the tap may change the nodes it
            // walks through.
            Tap(*toast->FindBelow("Toast"));
            break;
        }
    EXPECT_EQ(Save().PumpkinData.Rewards.Size(), floating - 1);
    // The button shows what has come since it last showed coins, 5, and not the total.
    GoOnUntil([] { return Button() && Button()->FindBelow("AddQuantityText")->Get<Label>()->Text() == "+5"; }, false);
    EXPECT_EQ(inFlight, 0) << "the player's coins began to fly behind the wipe";
    GoOnUntil([] { return CanTapInWindow("EnterGameUI/__Panel/Body/ButtonGroup/StartButton"); });
    Play(0.5f);
    Pictures("start-pass");
    EXPECT_EQ(Scene::Instance().Find("UIRoot")->FindBelow("BattlePassHangTag")->FindBelow("CountText")->Get<Label>()->Text(), "+20");
    GoOnUntil([] { return Level(); });
    EXPECT_TRUE(Scene::Instance().Find("UIRoot")->FindBelow("BattlePassGameUI")) << "the level must show how many coins it pays";
    Pictures("level-pass");
}

}  // namespace
