/*
 * Plays the decoration editor of a restaurant's hall: pieces are previewed, bought with banknotes
 * or videos, applied, and found again on the next visit. The tests that use the editor enter the
 * lobby first, then open the editor, then the list, since each step needs the window or button of
 * the one before. They compare three things: the nodes visible in the hall, the player's banknotes
 * and the furniture in the save. Other tests check the tables against the scenes, or enter a
 * restaurant with a wrong save.
 */
#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/level/LevelFixture.h"

namespace {

class DecorateUITest : public LevelFixture {
protected:
    void EnterLobby(int levelId) {
        EnterRestaurant(levelId);
        UIManager::Instance().HideLoading();         // which lay over the change of restaurants
        CheckChain::Instance()->Destroy(); // so that the lobby shows nothing of its own
        MainUIController::Open()->Init(Scene().lvCollection);
        Play(0.5f);
    }
    void OpenEditor() {
        Tap("MainUI/LeftBottomUI/ResidentGroup/DressButton");
        Play(1);
    }
    // Looked up anew on each call, so it still fits after a test has entered another restaurant.
    Node& Hall() { return *UIRoot::Instance().mRoot().FindBelow("GameOut"); }
    // The piece must exist in the scene, active or not: FindBelow gives null for an unknown name.
    bool Shown(const char* piece) { return Hall().FindBelow(piece)->Active(); }
    void OpenList() {
        Tap(*Hall().Find("Change_Floor/DecorateUIEnterButton"));
        Play(0.6f);
    }
    // Works only while the list is open; without it there is no DecorateWindowUI to search.
    Node& Part(const std::string& name) { return *Hall().FindBelow("DecorateWindowUI")->FindBelow(name); }
    // A cell is named after its row in the table: "1_floor_marble" is found as
    // "furniture_name:furniture_1_floor_marble".
    Node& Cell(const char* piece) { return Part(std::string("furniture_name:furniture_") + piece); }
    static bool LobbyOpen() { return UIManager::Instance().GetUIWindow("Common/MainUI")->IsOpen(); }
};

// Goes through the same visit in three restaurants: preview, close, buy, apply, leave and return.
// Steps that need to be tried only once are tied to one of the maps.
TEST_F(DecorateUITest, ThePlayerFurnishesEachHall) {
    struct {
        int map, level;
        const char *category, *old, *tried, *tryCell, *bought, *buyCell;
        int id;
    } halls[] = {{1, 1017, "map1_MarbleFloor", "Floor_Wood", "Floor_Marble", "1_floor_marble", "Floor_Mosaic", "1_floor_mosaic", 18},
                 {2, 2017, "map2_Floor", "Floor_Wood", "Floor_Tatami", "2_floor_tatami", "Floor_Waves", "2_floor_waves", 104},
                 {3, 3017, "map3_Floor", "Floor_Planks", "Floor_Clouds", "3_floor_clouds", "Floor_Night", "3_floor_night", 104}};
    for (auto& hall : halls) {
        SCOPED_TRACE(hall.map);
        // The level before the one that is entered counts as won: for 1017 that is "1016".
        ClientMgr::Instance().GetStorageCookUpgradeData(hall.map).LevelResults.GetOrAdd(std::to_string(hall.level - 1)).Success = true;
        EnterLobby(hall.level);
        // Enough for one piece at 40, with 5 left over. A second payment would not go unnoticed.
        BillModel::Instance().SetBillNumber(45);
        OpenEditor();
        Pictures(fmt::format("decorate{}", hall.map));
        EXPECT_FALSE(LobbyOpen());
        OpenList();
        Pictures(fmt::format("decorate{}-list", hall.map));
        if (hall.map == 1) {                         // a tap on the star explains it
            for (int tap = 0; tap < 3; ++tap) {
                Tap(*Cell(hall.tryCell).FindBelow("Star"));
                Play(0.5f);
                EXPECT_TRUE(CanTap("TipBox/__Panel"));
                Picture("decorate-star.png");
            }
            // With the three rounds above, this makes about two seconds since the first tap. The
            // later taps must not have prolonged the tip.
            Play(0.5f);
            EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/TipBox")) << "it stays two seconds";
            // The tip has just opened when the list closes, so its own time cannot be what ends
            // it.
            Tap(*Cell(hall.tryCell).FindBelow("Star"));
            Tap(Part("CloseButton"));
            Play(0.2f);
            EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/TipBox")) << "there is no star any more";
            OpenList();
        }

        // A piece that is only previewed disappears with the list.
        Tap(Cell(hall.tryCell));
        EXPECT_TRUE(Shown(hall.tried));
        EXPECT_FALSE(Shown(hall.old));
        if (hall.map == 1) Tap(*Hall().Find("Change_Floor/DecorateUIEnterButton"));   // where the button was
        else UIManager::Instance().GoBack({"Common/MainUI"});   // the back key closes the list, not the editor
        Play(0.2f);
        EXPECT_TRUE(Shown(hall.old));
        EXPECT_FALSE(Shown(hall.tried));

        if (hall.map == 3) {                         // declining to exchange gems for banknotes closes the list
            // One banknote less than the price of 40, so that applying the piece leads to the
            // offer to exchange gems.
            BillModel::Instance().SetBillNumber(39);
            OpenList();
            Tap(Cell(hall.buyCell));
            Tap(Part("ApplyButton"));
            Play(0.5f);
            Tap("ResourceAbsentUI/__Panel/CloseButton");
            Play(0.5f);
            EXPECT_FALSE(Hall().FindBelow("DecorateWindowUI"));
            EXPECT_TRUE(Shown(hall.old));
            BillModel::Instance().SetBillNumber(45);
        }

        // A piece that is applied is paid for once, and stays.
        StorageFurnitureData& room = PlayerSave().MapFurniture.GetOrAdd(hall.map);
        // The second round applies the piece that is already owned, without choosing it in the
        // list again. It must cost nothing and leave no second entry in the save.
        for (bool again : {false, true}) {
            OpenList();
            if (!again) Tap(Cell(hall.buyCell));
            Play(0.3f);
            Picture(fmt::format("decorate{}-{}.png", hall.map, again ? "bought" : "tried"));
            EXPECT_EQ(Part("Cost").Active(), !again) << "says what the button below it costs";
            // Here the piece is paid for with its own button first. ApplyButton then finds it
            // bought, and the balance is still 45 - 40 = 5 afterwards.
            if (hall.map == 2 && !again) {           // a piece that is bought, but not applied, is not shown
                Tap(*Cell(hall.buyCell).FindBelow("BuyButton"));
                Tap(Part("CloseButton"));
                Play(0.2f);
                EXPECT_TRUE(Shown(hall.old));
                OpenList();
                Tap(Cell(hall.buyCell));
            }
            Tap(Part("ApplyButton"));
            Play(0.2f);
            EXPECT_TRUE(Shown(hall.bought));
            EXPECT_EQ(BillModel::Instance().BillNumber(), 5);
            EXPECT_EQ(room.CategoryFurniture.Get(hall.category), hall.id);
            // Buys and AddPrestige are lists that could hold an id twice, so the entries are
            // counted: a second one would give the prestige again.
            EXPECT_EQ(std::ranges::count(room.Buys, hall.id), 1);
            EXPECT_EQ(std::ranges::count(room.AddPrestige, hall.id), 1);
        }
        // The id 15 belongs to the marble floor. In the first round it is only previewed, so
        // applying it must neither show it nor add it to the purchases.
        if (hall.map == 1) {                         // a free piece must be taken before it can be applied
            for (bool taken : {false, true}) {
                OpenList();
                if (taken) Tap(*Cell(hall.tryCell).FindBelow("GetButton"));
                Tap(Cell(hall.tryCell));
                Tap(Part("ApplyButton"));
                Play(0.2f);
                EXPECT_EQ(Shown(hall.tried), taken);
                EXPECT_EQ(room.Buys.Contains(15), taken);
            }
            // The free floor was applied last, so it is the one to expect on the next visit, and
            // no longer the mosaic.
            std::swap(hall.bought, hall.tried);
        }
        Tap("DecorateUI/Root/CloseButton");
        Play(1);
        EXPECT_TRUE(LobbyOpen());
        // The hall is built again from the save, without the editor.
        EnterRestaurant(hall.level);                 // on the next visit, too
        EXPECT_TRUE(Shown(hall.bought));
        EXPECT_FALSE(Shown(hall.old));
    }
}

// There is a wait between two videos, and a limit for the day.
TEST_F(DecorateUITest, TheGameSaysWhyThereIsNoVideo) {
    FakeAdverts::Use();
    ClientMgr::Instance().DebugFinishLevel(1010);
    EnterLobby(1011);
    OpenEditor();
    // The page of the lamps, and the id under which the lid is recorded as bought.
    constexpr int lamps = 7, lid = 132;
    // Opens the page directly, without a tap on a tab, and previews the lid. It is needed again
    // whenever the list has closed.
    auto tryLamp = [&] {
        DecorateUIModel::Instance().OpenPage(lamps);
        Play(0.6f);
        Tap(Cell("1_lamp_lid"));
    };
    // Reads all labels of the message window, since the reason may stand in any of them, and looks
    // for a word that only this reason has.
    auto tapAndRead = [&](Node& button, const char* why) {
        Tap(button);
        Play(0.3f);
        Pictures("decorate-no-video");
        std::vector<std::string> words;
        for (Label* each : At("CommonTextUI").GetAllBelow<Label>()) words.push_back(each->Text());
        EXPECT_THAT(words, testing::Contains(testing::HasSubstr(why)));
    };
    tryLamp();
    // The first video is granted. It does not yet pay for the lid, so the next tap asks for
    // another one, too early.
    Tap(*Cell("1_lamp_lid").FindBelow("BuyButton"));
    Play(0.3f);
    tapAndRead(*Cell("1_lamp_lid").FindBelow("BuyButton"), "yet");
    EXPECT_TRUE(Shown("Lamps_Lid")) << "the preview must stay";
    // Moves only the clock; no frames are played.
    auto wait = [](int64_t seconds) { Clock::Instance().SetUtc(Clock::Instance().UtcNow() + seconds * 1000); };
    // The pause between two videos must be over, or the next refusal could have that reason
    // instead of the daily limit.
    wait(31);
    // Writes the day's count into the save, which spares the test from watching five videos.
    PlayerSave().AdVideoWatchCount.Set(std::to_string(static_cast<int>(RewardedVideoPositionEnum::E_Decorate)), 5);
    // ApplyButton asks for the video just as BuyButton does, but it also closes the list, and the
    // preview goes with it.
    tapAndRead(Part("ApplyButton"), "tomorrow");
    EXPECT_FALSE(Hall().FindBelow("DecorateWindowUI")) << "the list must close, though no video was shown";
    EXPECT_FALSE(Shown("Lamps_Lid"));
    // A day later the count no longer holds, and the next video completes the purchase.
    wait(24 * 60 * 60);
    tryLamp();
    Tap(*Cell("1_lamp_lid").FindBelow("BuyButton"));
    Play(0.3f);
    EXPECT_TRUE(DecorateUIModel::Instance().IsBuyFurniture(lid));
    EXPECT_TRUE(Shown("Lamps_Lid"));
}

TEST_F(DecorateUITest, NothingIsSoldForVideosBeforeThereAreAny) {
    const int last = AdLogicModel::Instance().AdConfig()->ADRewardLevel;
    // A piece that unlocks exactly at the last level without videos fails as well: its level must
    // be higher.
    for (const FurnitureConfig& piece : MapConfigManager::Instance().GetMapConfigSet(1)->furniture)
        EXPECT_TRUE(piece.advertising == 0 || piece.unlockLevel > last) << piece.name;
}

TEST_F(DecorateUITest, EveryPieceHasItsPlaceInTheHall) {
    // Makes the content that is only on the server available too, as the loop builds the scene of
    // every open restaurant.
    Assets::Instance().SetSource(FindAlsoOnServer);
    for (const MapConfig& restaurant : GameConfigManager::Instance().MapConfigs) {
        if (!restaurant.OpenOrClosed) continue;
        Node* map = Templates::Instance().Make(fmt::format("UI/Map{0}/map{0}", restaurant.Id), &UIRoot::Instance().mRoot());
        for (const FurnitureConfig& piece : MapConfigManager::Instance().GetMapConfigSet(restaurant.Id)->furniture)
            EXPECT_TRUE(map->Find("GameOut")->FindBelow(piece.hungpoint)) << piece.name << " would be paid for and never seen";
        // Each map is removed before the next one is made, so a node of one cannot stand in for a
        // missing node of another.
        map->Destroy();
    }
}

TEST_F(DecorateUITest, TabsLeadFromOneListToTheNext) {
    auto tables = MapConfigManager::Instance().GetMapConfigSet(1);
    const auto& categories = tables->GetAllCategoryFurniture();
    // With just two rows it is known which tab leads where: child 0 to the first category, child 1
    // to the second. The table is changed before the editor is opened, which builds the tabs from
    // it.
    ChangeRows<FurnitureSetupConfig>("map1configs", "furnituresetupconfig", [&](auto& tabs) {
        tabs = {{categories[0].id, "UICommon", "decor_floor", ""}, {categories[1].id, "UICommon", "decor_wall", ""}};
    });
    EnterLobby(1017);
    OpenEditor();
    DecorateUIModel::Instance().OpenPage(categories[0].id);
    Play(0.6f);
    Pictures("decorate-tabs");
    // The first page is open, so only this tap can bring the cells of the second category into the
    // list.
    Tap(*Part("Tabs").Child(1));
    Play(0.6f);
    const FurnitureConfig& other = *tables->GetFurnitureByPageId(categories[1].id).front();
    EXPECT_TRUE(Hall().FindBelow("furniture_name:" + other.name));
}

// Whatever is missing in a table or the scene, furniture that was bought must be shown.
TEST_F(DecorateUITest, AWrongRowHidesNothingElse) {
    StorageFurnitureData& room = PlayerSave().MapFurniture.GetOrAdd(1);
    // The floor gets the wrong id 999. The wall gets 113, which is Wall_Mint and must replace the
    // Wall_Toast that is there without a purchase.
    for (auto [category, id] : {std::pair{"map1_MarbleFloor", 999}, {"map1_Wall", 113}}) room.CategoryFurniture.Set(category, id);
    ExpectLog(testing::HasSubstr("Change_Floor"));
    // The floor's place is renamed while the restaurant is set up, so looking for Change_Floor
    // fails and is logged.
    EnterRestaurant(1004, [](MapConfigSet&, Node& kitchen) { kitchen.Parent()->Find("GameOut/Change_Floor")->SetName("Gone"); });
    EXPECT_TRUE(Shown("Wall_Mint"));
    EXPECT_FALSE(Shown("Wall_Toast"));
    EXPECT_TRUE(Shown("Floor_Wood"));
    // The editor opens all the same, and the place for the wall can still be used.
    EXPECT_TRUE(DecorateUIModel::Instance().OpenDecorate(1));
    EXPECT_TRUE(Hall().Find("Change_Wall")->Active());
}

}  // namespace
