#include "game/spare/SceneUtils.h"

#include "game/economy/DiamondModel.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/windows/GameUIController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/save/StorageCook.h"
#include "game/spare/TreatButtons.h"
#include "game/world/WorldModel.h"
#include "tests/game/level/LevelFixture.h"

struct SceneUtilsTest : LevelFixture {};

TEST_F(SceneUtilsTest, UnusedKitchenFunctionsWork) {
    int round = 0;
    EXPECT_EQ(SceneUtils::GetNextLevelByLevelId(*ClientMgr::Instance().GetWorldModel(1), 1005, round), 1006);
    EXPECT_EQ(round, -1) << "the round is known only once the map has shown that level";
    EXPECT_FALSE(SceneUtils::IsMax(-1, 1));

    EnterRestaurant(1005);
    StartLevel();
    EXPECT_GT(SceneUtils::AdjustEntrance(*level->DeskCtr), 0);
    Node &kitchen = level->DeskCtr->Owner(), &door = *level->DeskCtr->Entrances[0];
    EXPECT_FLOAT_EQ(door.Local().x, -(kitchen.Size().x + door.Size().x) / 2);

    PlayerSave().BoostsData.Set("7", 1);             // a large treat
    int used = 0;
    Subscription listening = GameEventDispatcher::Listen<UseBoostEvent>([&used](const UseBoostEvent&) { ++used; });
    TreatButtons::OnClickBigFood(*level->GameUICtr);
    TreatButtons::OnClickSmallFood(*level->GameUICtr);
    EXPECT_EQ(used, 1) << "the player has no small treats";
}

TEST_F(SceneUtilsTest, TheLevelIsPausedWhileALargeTreatIsSold) {
    EnterRestaurant(1005);
    StartLevel();
    PlayerSave().BoostsData.Set("7", 0);
    DiamondModel::Instance().SetDiamondNumber(9);    // it costs 10
    TreatButtons::OnClickBigFood(*level->GameUICtr);
    Play(0.5f);
    Pictures("treat");
    Tap("BigMagicPuddingStore/__Panel/BuyButton");
    Play(0.5f);
    Tap("StoreUINew/CloseButton");                   // the treat's window is still open below
    Play(0.5f);
    EXPECT_TRUE(Scene().IsPause());
    DiamondModel::Instance().SetDiamondNumber(10);
    Tap("BigMagicPuddingStore/__Panel/BuyButton");
    Play(0.5f);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 0);
    EXPECT_EQ(GameHelper::GetBoostCount(BoostTypeEnum::E_Candy), 1);
    EXPECT_FALSE(Scene().IsPause());
}

TEST_F(SceneUtilsTest, BetterFoodIsExplainedOnce) {
    ClientMgr::Instance().DebugFinishLevel(1004);
    EnterRestaurant(1005);
    Node& shop = NewUpGradeUIController::Open()->Owner();
    Play(0.6f);
    WorldGuideManager::Instance().Reopen();
    SceneUtils::StartGuideFoodTag(shop);
    Play(0.6f);
    EXPECT_TRUE(WorldGuideManager::Instance().IsRunning());
    TapAt({30, 300});                                // anywhere
    SceneUtils::StartGuideFoodTag(shop);
    EXPECT_FALSE(WorldGuideManager::Instance().IsRunning());
}

TEST_F(SceneUtilsTest, TheWorldMapScrollsToItsEndAndBack) {
    WorldScrollMapController& map = *WorldScrollMapController::Open();
    FromXml("<node name='Land' size='9000 500'/>", &map.Content());
    Play(0.1f);
    map.Run(SceneUtils::ScrollToEndAndBack(map, 1));
    float furthest = 0;
    for (int i = 0; i < 30; ++i) {
        Play(0.1f);
        furthest = std::max(furthest, map.GetHorizontalPosition());
    }
    EXPECT_GT(furthest, 0.8f);
    EXPECT_LT(map.GetHorizontalPosition(), 0.01f);
}
