// The way into a level: what it costs, and what comes along.
#include "game/level/windows/EnterGameUIController.h"

#include "engine/ui/Input.h"
#include "game/config/ItemTables.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/level/offers/BoostRecommendModel.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct EnterGameUIControllerTest : LevelFixture {
    // Puts the player in front of the given level, with all earlier ones finished. The boosts and
    // the energy are set before the start window opens, so that it shows them. Two energy are
    // enough for one start with one to spare, which lets a test tell a single payment from none or
    // two.
    void EnterFromLobby(int levelId, bool retry = false) {
        ClientMgr::Instance().DebugFinishLevel(levelId - 1);
        EnterRestaurant(levelId);
        StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_SuperCook, 2, {});
        StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_InstantCook, 1, {});
        EnergyModel::Instance().SetEnergy(2);
        EnterGamePreController::Play(Scene().lvCollection, false, retry);
        // Time for the window to open; the first levels start without one.
        Play(0.5f);
    }
    static int Boosts(BoostTypeEnum boost) { return StoreUIModel::Instance().BoostCount(boost); }
    static int Energy() { return EnergyModel::Instance().EnergyNumber(); }
    bool IsOpen() { return UIManager::Instance().GetUIWindow("Common/EnterGameUI"); }
};

}  // namespace

TEST_F(EnterGameUIControllerTest, ChosenBoostsAreUsedOnce) {
    EnterFromLobby(1005);
    Pictures("start");
    // Boost1 is the super cook and Boost2 the instant cook, as the checks at the end show.
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost2");
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost1");
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost2");       // takes it back
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost3");       // locked until 1008
    Play(0.5f);
    Pictures("notice3");
    // The notice about the locked boost has to be closed before the window below can be tapped
    // again.
    Tap("Notice3/__Panel/OkButton");
    Play(0.5f);
    Tap("EnterGameUI/__Panel/Body/PropGroup/HelpButton");
    Play(0.3f);
    Picture("start-help.png");
    Tap("EnterGameUI/__Panel/Body/PropGroup/HelpButton");    // any tap closes the bubble, and does what it is meant for
    Play(0.3f);
    EXPECT_FALSE(At("EnterGameUI/__Panel/PropBubbleGroup").Active());
    Tap("EnterGameUI/__Panel/Body/PropGroup/HelpButton");
    Input::Instance().Back();
    Play(0.3f);
    EXPECT_FALSE(At("EnterGameUI/__Panel/PropBubbleGroup").Active());
    EXPECT_TRUE(IsOpen()) << "only the bubble has gone";
    // The bubble is open once more when the start button is tapped: that one tap has to close it
    // and start the level.
    Tap("EnterGameUI/__Panel/Body/PropGroup/HelpButton");
    Tap("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");
    Play(0.2f);
    EXPECT_FALSE(IsOpen());
    Until([this] { return Scene().IsStart() && !Scene().IsPause(); });
    EXPECT_EQ(Energy(), 1);
    EXPECT_TRUE(Result().UseSuperCookBoost);
    EXPECT_FALSE(Result().UseInstantBoost);
    EXPECT_EQ(Boosts(BoostTypeEnum::E_SuperCook), 1);
    // The boost that was taken back is still in stock, while one of the two super cooks is gone.
    EXPECT_EQ(Boosts(BoostTypeEnum::E_InstantCook), 1);
    EXPECT_EQ(level->mHelperID, "0");
}

TEST_F(EnterGameUIControllerTest, BoostsReceivedMeanwhileCanBeChosen) {
    EnterFromLobby(1009);
    // The reward arrives while the start window is open, so the window has to refresh its button
    // by itself.
    CommonUtils::AddReward(static_cast<int>(BoostTypeEnum::E_DoubleProfit), 1, {}, true);   // as a purchase does
    Frames(2);
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost3");
    EXPECT_TRUE(At("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost3/UnLockState/UsedGroup").Active());
}

// A later level has the rules of a designed one. Shops that are opened from here tell analytics for which level.
TEST_F(EnterGameUIControllerTest, ALaterLevelKeepsItsNumber) {
    EnterFromLobby(1025);
    // The rules may come from a row with another number, but the window has to report the level
    // that the player sees.
    EXPECT_EQ(UIManager::Instance().GetUIWindow<EnterGameUIController>(EnterGameUIController::Path)->LevelId(), 1025);
}

TEST_F(EnterGameUIControllerTest, AHardLevelRecommendsABoost) {
    for (int level : {1009, 1010}) {
        EnterFromLobby(level);
        EXPECT_EQ(At("EnterGameUI/__Panel/Body/ButtonGroup/StartButton/BubbleGroup").Active(), level == 1010);
        // Without this, the second round would find the first level's window still open.
        UIManager::Instance().CloseAllWindows();
    }
}

TEST_F(EnterGameUIControllerTest, ABoughtBoostIsNotChosenAutomatically) {
    EnterFromLobby(1009);
    DiamondModel::Instance().AddDiamond(100, {});
    // There is none in stock, so the tap opens the shop instead of choosing the boost.
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost3");
    Play(0.5f);
    Tap("PropPurchaseUI/__Panel/BuyButton");
    Play(1);
    // The button shows the stock. If the boost had been chosen, UsedGroup would be lit instead, as
    // in the test with the received boost.
    EXPECT_TRUE(At("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost3/UnLockState/CountGroup").Active());
}

TEST_F(EnterGameUIControllerTest, NothingIsSpentBeforeTheLevelBegins) {
    EnterFromLobby(1005, true);
    Tap("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost1");
    // The energy goes only after a boost has been chosen, so the start fails at the last moment,
    // with something already picked.
    EnergyModel::Instance().SetEnergy(0);
    Tap("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");      // asks to buy energy
    Play(0.5f);
    Tap("BuyEnergy/__Panel/CloseButton");
    Play(0.5f);
    Tap("PassLevelGiftBagUI/__Panel/CloseButton");   // declines endless energy, too
    Play(0.5f);
    EXPECT_TRUE(IsOpen());
    Tap("EnterGameUI/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(GameStaticMemberManager::Instance().IsRetryUINow) << "the next start is not a retry";
    // A chosen boost is only marked in the window; it leaves the stock when the level begins, and
    // here that never happens.
    EXPECT_EQ(Boosts(BoostTypeEnum::E_SuperCook), 2);
    EXPECT_FALSE(Scene().IsStart());
}

TEST_F(EnterGameUIControllerTest, GivingUpAnEarlierLevelOffersTheNextNewOne) {
    EnterFromLobby(1005, true);
    // The player's progress moves on while the window still shows 1005, so closing it has to lead
    // to 1009, the first level not yet finished.
    ClientMgr::Instance().DebugFinishLevel(1008);
    Tap("EnterGameUI/__Panel/CloseButton");
    EXPECT_EQ(level->LevelId, 1009);
}

TEST_F(EnterGameUIControllerTest, TheFirstLevelsBeginAtOnce) {
    EnterFromLobby(1003);
    EXPECT_FALSE(IsOpen());
    Until([this] { return Scene().IsStart(); });
    // Even without a start window, the level has to be paid for: 2 - 1 = 1.
    EXPECT_EQ(Energy(), 1);
}

TEST_F(EnterGameUIControllerTest, RepeatedLossesBringAHelpfulOffer) {
    EnterFromLobby(1010, true);
    BoostRecommendModel& advice = BoostRecommendModel::Instance();
    // The way in which the level was lost decides which boost is recommended: here burnt food
    // leads to the super cook.
    Result().TriggeredFailedType = GameFailedTypeEnum::E_Burnt;
    // The count has to start from 0, whatever was counted before.
    advice.RecoverContinuousFailureNum();
    for (int lost : {1, 2, 3}) {
        // The check comes before the loss is added, so advice is refused after 0, 1 and 2 losses
        // and given after the third.
        EXPECT_FALSE(advice.Recommend(*level)) << lost;
        advice.AddContinuousFailureNum();
    }
    const BoostConfig* boost = advice.Recommend(*level);
    ASSERT_TRUE(boost);
    EXPECT_EQ(boost->BoostId, BoostTypeEnum::E_SuperCook);
    // Advice depends on the energy as well: with 2 it came, with 5 it does not, although the
    // losses are the same.
    EnergyModel::Instance().SetEnergy(5);
    EXPECT_FALSE(advice.Recommend(*level)) << "the player has enough energy for more tries";

    // Uses up both super cooks, so that those found at the end can only come from the pack.
    StoreUIModel::Instance().UseBoost(BoostTypeEnum::E_SuperCook, 2, {});
    DiamondModel::Instance().SetDiamondNumber(30);
    advice.OpenBoostRecommendNotice(*boost);
    Play(1.6f);
    Pictures("recommend");
    Tap("BoostRecommendNotice/__Panel/BuyButton");
    Play(0.5f);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 30) << "the first pack is a present";
    // Accepting the offer starts the count of losses afresh.
    EXPECT_EQ(advice.GetContinuousFailureNum(), 0);
    // No boost is tapped before the start: one that comes from this offer is chosen already,
    // unlike one bought in the shop.
    Tap("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");
    Until([this] { return Scene().IsStart() && !Scene().IsPause(); });
    EXPECT_TRUE(Result().UseSuperCookBoost);
    // The stock was empty, and one has been used for this level, so the pack held three.
    EXPECT_EQ(Boosts(BoostTypeEnum::E_SuperCook), 2);
    EXPECT_EQ(GameBIManager::Instance().LevelInfo.enterMode, "retry");
}

TEST_F(EnterGameUIControllerTest, RestaurantNewsStopsWhenTheLevelBegins) {
    int shown = 0;
    auto addNews = [&shown] {
        UpdateCheckManager::Instance().Add(UpdateCheckType::reputation, [&shown] {
            ++shown;
            // The news has to report its own end, or the queue would go on waiting for it.
            UpdateCheckManager::Instance().EndCur(UpdateCheckType::reputation);
        });
    };
    EnterFromLobby(1005);
    addNews();
    Play(3);
    EXPECT_EQ(shown, 1);
    Tap("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");
    // This one is added when the start has already been tapped, and must stay unseen although it
    // gets two seconds.
    addNews();
    Play(2);
    EXPECT_EQ(shown, 1);
}
