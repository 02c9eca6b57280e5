/*
 * Taps the boost buttons and checks when a boost is used, how long it lasts and when it is taken
 * from the stock. The first tests need only the buttons and a listener that takes the level's
 * part. The last one plays a real level, because there a dish has to pass from the button through
 * the chef's hands to a guest. Time moves only through Play, Frames and Tick, so cooldowns and
 * pauses can be hit exactly.
 */
#include "game/level/windows/BoostButtons.h"

#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/save/StorageCook.h"
#include "tests/game/level/LevelFixture.h"
#include "tests/game/level/windows/HudFixture.h"

namespace {

struct BoostButtonsTest : HudFixture {
    BoostButtonsTest() {
        // The stock has to be in the save before Begin sets up the buttons.
        for (const char* boost : {"7", "11"}) PlayerSave().BoostsData.Set(boost, 3);
        Begin({.LoopFlag = 1});
        Frames(2);
    }
    int uses = 0;
    // Stands in for the level: it counts each use and hands the skates on to the buttons, which
    // then run their timer. As a member, the subscription lasts as long as the test.
    Subscription used = GameEventDispatcher::Listen<UseBoostEvent>([this](const UseBoostEvent& event) {
        ++uses;
        if (event.Boost == BoostTypeEnum::E_Skates) hud->UseSkates();
    });
};

TEST_F(BoostButtonsTest, CandyHasATwoSecondCooldown) {
    // The waits add up, so the taps come at 0, 1.8 and 2.1 seconds: the second falls within the
    // cooldown, the third after it.
    for (auto [wait, count] : {std::pair{0.0f, 1}, {1.8f, 1}, {0.3f, 2}}) {
        Play(wait);
        Tap(hud->HappyCandyTS());
        EXPECT_EQ(uses, count);
    }
    scene.GiveUp();
    // Three seconds are longer than the cooldown, so only the end of the level can be the reason
    // for the refusal below.
    Play(3);
    Tap(hud->HappyCandyTS());
    EXPECT_EQ(uses, 2) << "the level is over";
}

TEST_F(BoostButtonsTest, SkatesDoNotWearOffDuringAPause) {
    Node& state = *hud->SkatesTS().Find("UnLockState");
    Tap(hud->SkatesTS());
    EXPECT_EQ(uses, 1);
    hud->Tick(0.1f);
    EXPECT_TRUE(state.Find("UsedGroup")->Active());
    std::string left = state.Find("UsedGroup/TimeText")->Get<Label>()->Text();
    // Whole seconds are shown, rounded down: skates that last 10 seconds would read 0:09 after the
    // tick of 0.1.
    EXPECT_EQ(left, fmt::format("0:{:02}", GameConfigManager::Instance().GlobalConfig.PlayerSkatesTime - 1));
    Picture("skates.png");
    hud->Pause();
    // The same 100 seconds wear the skates off further down, once the pause is over; here they
    // must not count.
    hud->Tick(100);
    Tap(hud->SkatesTS());
    EXPECT_EQ(uses, 1) << "the chef wears them already";
    hud->Resume();
    hud->Tick(100);
    EXPECT_FALSE(state.Find("UsedGroup")->Active());
    EXPECT_TRUE(state.Find("CountGroup")->Active());
}

struct MysticalFoodTest : LevelFixture {};

TEST_F(MysticalFoodTest, IsPaidForOnlyWhenServed) {
    constexpr int soda = 1, charcoal = 4;
    PlayerSave().BoostsData.Set("10", 2);
    PlayerSave().BoostsData.Set("11", 1);
    EnterRestaurant(1004);
    PlayerSave().MaxLevel = 3060;
    StartLevel();
    Frames(2);
    GameUIController& hud = *level->GameUICtr;
    Node& count = *hud.MysticalFoodTS().Find("UnLockState/CountGroup");
    auto hands = [] {
        // It does not matter which hand holds what, but two equal foods must count as two. An
        // empty hand counts as 0.
        std::multiset<int> foods;
        for (PlateComponent* hand : MasterComponent::Instance()->GetPlateComponents("Default")) foods.insert(hand->CurrentFoodId);
        return foods;
    };
    for (int food : {charcoal, soda}) level->DeskCtr->AddChildFoodToPlate(food);
    MasterComponent::Instance()->RefreshHands();

    // Clears the dish for a moment and keeps its id, to play a kitchen that has none.
    int pudding = std::exchange(level->DeskCtr->MysticalFoodID, 0);
    Tap(hud.MysticalFoodTS());
    EXPECT_EQ(hands(), (std::multiset{soda, charcoal})) << "nothing is lost for a dish that this kitchen does not have";
    level->DeskCtr->MysticalFoodID = pudding;
    for (int tap = 0; tap < 2; ++tap) {              // the second half of a double tap changes nothing
        Tap(hud.MysticalFoodTS());
        // The charcoal is replaced first; the soda stays until another tap.
        EXPECT_EQ(hands(), (std::multiset{soda, pudding}));
    }
    for (int tap = 0; tap < 2; ++tap) {
        // After this wait a tap counts as a new one. The first replaces the soda, and the second
        // finds both dishes already in hand and opens the shop.
        Play(0.5f);
        Tap(hud.MysticalFoodTS());
        EXPECT_EQ(hands(), (std::multiset{pudding, pudding}));
    }
    EXPECT_FALSE(count.Active());
    UIManager::Instance().GetUIWindow("Common/PropPurchaseUI")->Close();     // the window that offers more of them

    // For a guest it serves as everything they have ordered.
    const std::shared_ptr<Customer>& guest = level->CustomerMgr->NewestCustomer;
    // `guest` refers to the manager's own pointer, so each check looks at whoever has come last.
    Until([&] { return guest && guest->CanProvideFood(); }, 30);
    EXPECT_TRUE(guest->TableComponent->OnBtnEvent());
    EXPECT_TRUE(guest->OrderController->IsProvideAll());
    EXPECT_EQ(hands(), (std::multiset{0, pudding}));
    // Both dishes were in hand, but only the one that was served has been paid for: 2 - 1 = 1.
    EXPECT_EQ(GameHelper::GetBoostCount(BoostTypeEnum::E_MysticalFood), 1);

    // The first tap uses up the only pair.
    for (int tap = 0; tap < 2; ++tap) Tap(hud.SkatesTS());
    EXPECT_EQ(GameHelper::GetBoostCount(BoostTypeEnum::E_Skates), 0);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/PropPurchaseUI")) << "a double tap on the last ones opens no shop";
}

}  // namespace
