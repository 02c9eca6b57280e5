// The world map and its windows in a game with a second world, which has one restaurant and lies on the server.
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/worldmap/ChooseTheWorldUIController.h"
#include "game/lobby/worldmap/UINewWorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/lobby/worldmap/WorldProgress.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/save/StorageCook.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"
#include "tests/game/config/GameTables.h"
#include "tests/game/ui/WindowFixture.h"

class WorldWindowsTest : public WindowFixture {
protected:
    WorldWindowsTest() {
        std::map<std::string, std::string> texts;
        texts["Configs/CommonConfig/game"] = GameText({
            {"rewards", R"([{"Id":0},{"Id":1,"AtlasPath":"UICommon","Image":"icon_gem","Type":1}])"},
            {"mapconfig", R"([{"Id":1,"WorldId":1,"LevelCount":10,"MapName":"map_name_1"},{"Id":2,"WorldId":1,"LevelCount":4,"MapName":"map_name_2"},{"Id":3,"WorldId":2,"LevelCount":5,"MapName":"map_name_1"}])"},
        });
        texts["Configs/WorldConfig/world"] = R"({"worlds":[
            {"WorldId":1,"WorldName":"world_name_1","MaxLevelAmount":2,"Sublevel1Rewards":"1,5"}, {"WorldId":2,"WorldName":"world_name_1","MaxLevelAmount":2}],
            "world1":[{"MapId":1},{"MapId":2}], "world2":[{"MapId":3}]})";
        for (int map : {1, 2, 3}) texts[fmt::format("Configs/Map{}Config/mapconfigs", map)] = fmt::format(R"({{"level":[{{"LevelId":{0}001,"MapId":"{0}"}}],"timeline":[{{}}]}})", map);
        PutTexts(std::move(texts));
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        client.Init();
        WorldGuideManager::Instance().StopAllGuide();    // the player has seen them
    }

    ClientMgr& client = ClientMgr::Instance();
    StorageCook& save = PlayerSave();
};

// The next restaurant is the one after the last that was opened, in the order of opening.
TEST_F(WorldWindowsTest, KeysAndTheOrderOfOpeningDecideWhichRestaurantIsNext) {
    WorldModel& world = *client.GetWorldModel();
    RestaurantModel &first = *world.GetRestaurantModelById(1), &second = *world.GetRestaurantModelById(2);
    EXPECT_EQ(first.RestauState, RestaurantState::Unlocked);
    EXPECT_EQ(second.RestauState, RestaurantState::NextLocked);
    EXPECT_EQ(second.NeedKeyCount, 10);
    EXPECT_EQ(world.KeyCountToNextWorld, 14);
    EXPECT_EQ(world.GetRecommendedNextLevel(), -1);
    save.UpgradeData.MapUnlockOrder.Add(5);
    second.Refresh();
    EXPECT_EQ(second.RestauState, RestaurantState::Locked);
    save.UpgradeData.MapUnlockOrder.Add(2);
    second.Refresh();
    EXPECT_EQ(second.RestauState, RestaurantState::Unlocked);
}

TEST_F(WorldWindowsTest, TheWayToTheNextWorldNeedsItsKeys) {
    Node& part = *Templates::Instance().Make("UI/World1/Map2Part", &FromXml("<canvas name='Map'/>"));
    Node& next = *Templates::Instance().Make("UI/WorldCommon/NextButton", &part);
    auto& controller = part.Add<WorldPartController>();
    ASSERT_TRUE(controller.Init(client.GetWorldModel()->WorldParts[1], {}));
    auto shown = [&] { return std::pair(next.Find("UnLockGroup")->Active(), next.Find("TipBox")->Active()); };
    EXPECT_EQ(shown(), std::pair(false, false)) << "the last restaurant is not open yet";
    save.UpgradeData.MapUnlockOrder.Add(2);
    save.FragmentCount = 3;
    controller.Refresh();
    EXPECT_EQ(shown(), std::pair(true, false));
    Play(0.2f);
    Pictures("way");
    Tap(next);
    Play(0.5f);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/UINewWorld")) << "the bus waits for all keys";
    save.FragmentCount = 4;
    controller.Refresh();
    EXPECT_EQ(shown(), std::pair(false, true));
    Tap(next);
    Play(0.5f);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow<UINewWorldController>("Common/UINewWorld"));
    UIManager::Instance().CloseWindow("Common/UINewWorld");
    EXPECT_TRUE(client.UnlockNewWorld(2));
    Tap(next);
    Until([&] { return *UiLoadingController::NextWorldId == 2; }, 3);
}

TEST_F(WorldWindowsTest, TheNextWorldIsPaidForOnce) {
    save.UpgradeData.MapUnlockOrder.Add(2);
    save.FragmentCount = 3;
    UINewWorldController::Open(2, UIWindowType::Fixed);
    Play(0.5f);
    Pictures("newworld");
    Tap("UINewWorld/__Panel/Side/DownloadButton");   // there is no network
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    EXPECT_FALSE(client.UnlockNewWorld(2));
    save.FragmentCount = 9;
    EXPECT_TRUE(client.UnlockNewWorld(2));
    EXPECT_FALSE(client.UnlockNewWorld(2));
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 5);
    EXPECT_TRUE(client.IsUnlock(3));

    ExpectLog("There is no world 3");
    EXPECT_EQ(UINewWorldController::Open(3, UIWindowType::Fixed), nullptr);
}

TEST_F(WorldWindowsTest, AWorldsStarsPayOnce) {
    for (const char* level : {"1001", "1011", "1021"}) client.GetStorageCookUpgradeData(1).LevelResults.GetOrAdd(level).Success = true;
    int before = DiamondModel::Instance().DiamondNumber();
    WorldScrollMapController::Open();
    Node& mark = At("WorldScrollMap/WorldsButton/Badge");
    EXPECT_TRUE(mark.Active());
    ChooseTheWorldUIController::Open();
    Play(0.5f);
    Pictures("worlds");
    EXPECT_EQ(At("ChooseTheWorldUI/__Body/Worlds/Content/ChooseTheWorldItem_1/SliderGroup/Slider/Text").Get<Label>()->Text(), "2/2");
    const std::string box = "ChooseTheWorldUI/__Body/Worlds/Content/ChooseTheWorldItem_1/SliderGroup/PromptImage";
    Tap(box);
    Play(0.5f);
    Pictures("stars");
    EXPECT_EQ(At("ChooseTheWorldRewardUI/__Panel/Ribbon/__TitleText").Get<Label>()->Text(), Text("UI_worldselect_star"));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before + 5);
    Tap("ChooseTheWorldRewardUI/__Panel/Button");
    Play(0.5f);
    Tap(box);   // shows what the second star brings: nothing
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before + 5);
    EXPECT_TRUE(CommonUtils::HasClaimedWorldProgressReward(1, 1));
    EXPECT_FALSE(mark.Active());
    for (const char* level : {"1003", "1013"}) client.GetStorageCookUpgradeData(1).LevelResults.GetOrAdd(level).Success = true;
    EXPECT_EQ(WorldProgress(*WorldConfigManager::Instance().GetWorldConfig(1)).Amount(3), 2) << "the third star";
}
