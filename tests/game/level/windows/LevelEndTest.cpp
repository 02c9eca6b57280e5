// From the end of a level through its windows, and back to the lobby or into the level.
#include "engine/core/Json.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/SecretUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelEvents.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelCompletedUIController.h"
#include "game/level/windows/LevelVictoryModel.h"
#include "game/level/windows/MoreguestController.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/KeyModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/level/LevelFixture.h"

namespace {

// An event that loses something with the level, and can ask before that.
struct Warner : Manager<Warner>, LevelPartInterface {
    // The answer of WarnBeforeGivingUp. With true, closing the revive offer leads to this part's
    // question instead of the lost level's window.
    bool warns = false;
    // Appears in the message that the player gets on closing the revive offer.
    std::string stake;
    // Kept from the last question, so that a test can act as the player who returns to the offer.
    std::function<void()> goBack;
    std::string AtStake(const LevelCollection&, bool) const override { return stake; }
    // Stores the way back whatever it answers. The second callback is left unused, so after a
    // warning the level waits until a test calls goBack.
    bool WarnBeforeGivingUp(LevelCollection&, const std::function<void()>& back, const std::function<void()>&, bool) override {
        goBack = back;
        return warns;
    }
};
LEVEL_PART(Warner, 99)

struct LevelEndTest : LevelFixture {
    // Each test begins inside the running level 1001 with 5 energy; those that need another level
    // enter it themselves.
    LevelEndTest() {
        EnergyModel::Instance().SetEnergy(5);
        EnterRestaurant(1001);
        StartLevel();
    }
    // Swaps in a changed copy instead of editing the rules in place, so that others who hold the
    // old rules don't see the change.
    void ChangeRules(std::function<void(CopyConfig&)> change) {
        auto rules = std::make_shared<CopyConfig>(*level->CopyConfig);
        change(*rules);
        level->CopyConfig = rules;
    }
    // Ends the level without waiting for time, guests or a mistake. The cause must be in the
    // result before the event goes out, since those who handle the event find it there. A broken
    // rule is a failure type, mostly together with GlobalLimitType::None.
    void EndLevel(GlobalLimitType limit, GameFailedTypeEnum failure = GameFailedTypeEnum::E_None) {
        Result().TriggeredEndType = limit;
        Result().TriggeredFailedType = failure;
        GameEventDispatcher::Dispatch(GameEndEvent{});
    }
    // Closes the dark mask that follows a lost level. The revive offer comes next if another
    // chance could still win, otherwise the window of the lost level.
    void CloseMask() {
        Tap("LevelFailedMaskUI/Hole");                     // ignored: a tap this early was meant for the kitchen
        Play(0.5f);
        Tap("LevelFailedMaskUI/Hole");
    }
    // A score equal to the needed one is enough. The cause is the same as in many of the lost
    // levels here, so the score alone makes this a win.
    void Win() {
        Result().CurrentScore = Result().NeedScore;
        EndLevel(GlobalLimitType::PeopleNum);
    }
    UIWindow* Window(const std::string& name) { return windows.GetUIWindow("Common/" + name); }
    // Waits for the window to be open as well, because it can be found by name before that.
    void UntilOpen(const std::string& name) {
        Until([&] { return Window(name) && Window(name)->IsOpen(); });
    }
    static std::string TextOf(const char* key) { return LocalizationManager::Instance().GetLocalizedString(key); }
    // Reads the count from a line of the earnings list, which must have been opened with the help
    // button. A text that doesn't start with a number makes stoi throw and so fails the test.
    int Earned(const std::string& line) {
        return std::stoi(At("LevelVictoryUI/__Panel/BubbleGroup/DescribeGroup/" + line + "/CountText").Get<Label>()->Text());
    }
    void UntilLobby() {
        Until([] { return !ClientMgr::Instance().IsInGame(); });
        EXPECT_FALSE(Scene().IsStart());
    }

    UIManager& windows = UIManager::Instance();
    CoinModel& coins = CoinModel::Instance();
};

}  // namespace

// Otherwise the task's progress would be lost if the program ended a moment later.
TEST_F(LevelEndTest, AWinIsSavedTogetherWithTaskProgress) {
    // Plays the part of a task that changes the save while the passed level is being announced.
    Subscription task = EventDispatcher::Listen([](const PassCheckPointEvent&) { PlayerSave().CurrentActivation = 1; });
    auto saved = [](const char* member) {
        // Reads the stored file itself, as PlayerSave would also show values that haven't been
        // written yet. A file that can't be parsed counts as 0, so the wait below simply goes on.
        auto save = JsonDocument::Parse(Utils::ReadFromLocal("StorageData"));
        return save ? (*save)["StorageCook"][member].Int() : 0;
    };
    Win();
    // The wait ends with the first file that has the new level. If the task's value came with a
    // later write, the next check would still find 0.
    Until([&] { return saved("maxLevel") == level->LevelId; });
    EXPECT_EQ(saved("currentActivation"), 1);
}

// A win is booked at once: the program may end, or something may close the window, before the player taps.
TEST_F(LevelEndTest, AWinIsPaidOnceHoweverItsWindowCloses) {
    // The five ways are the button after a look at the details, the back key, closing the window
    // by name, closing all windows, and closing the progress window that follows. Each must lead
    // to the lobby with the same balance.
    std::function<void()> ways[] = {
        [this] {
            Play(1.2f);
            Pictures("victory");
            Tap("LevelVictoryUI/__Panel/EarningGroup/HelpButton");
            Play(0.2f);
            Picture("victory-earnings.png");
            // Tips of 7 and combos of 20 are part of the 157 coins, not added to them, so the
            // three lines together give 157.
            EXPECT_EQ(Earned("Orders") + Earned("Tips") + Earned("Combos"), 157);
            BubbleCloseButtonController::Close();
            Tap("LevelVictoryUI/__Panel/PropGroup/RewardCell");
            EXPECT_EQ(Window("TipBox")->Owner().GetBelow<Label>()->Text(), TextOf("item_key_desc"));
            Tap("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
            // The window may still be fading; closing it once more must not pay again.
            if (Window("LevelVictoryUI")) Window("LevelVictoryUI")->Close();
        },
        [this] {
            Play(1.2f);
            Input::Instance().Back();
        },
        [this] { windows.CloseWindow("Common/LevelVictoryUI"); },
        [this] { windows.CloseAllWindows(); },
        [this] {
            Play(1.2f);
            Tap("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
            UntilOpen("PlotProgressUINew");
            windows.CloseWindow("Common/PlotProgressUINew");
        },
    };
    int won = 0;
    for (auto& goOn : ways) {
        // The first round uses the level that the fixture has started.
        if (won > 0) StartLevel();
        int levelId = level->LevelId, had = coins.CoinNumber(), keys = KeyModel::Instance().KeyCount();
        std::shared_ptr<LevelResult> result = level->LevelResult;
        // One fragment is what raises the key count by one in paid.
        ChangeRules([](CopyConfig& rules) { rules.UnlockFragment = 1; });
        result->RewardCoins = 157;
        result->ComboCoin = 20;
        result->TipCoin = 7;
        result->ExtraRewardMap = {};
        result->ExtraRewardMap[1] = 3;
        result->ServeCustomerCntMap[CustomerLeaveStage::Happy] = 12;
        Win();
        EXPECT_EQ(ShownBalance(CommonUtils::GetCurWorldCoin()), had) << "the player hasn't seen the new coins yet";
        // After this, had is the balance without the level's own coins. This is the number that
        // the lobby shows until those coins have flown, and paid adds the 157 to it. Banknotes
        // aren't coins and stay out of the sum.
        for (auto& [reward, count] : result->BoxRewards)                // the third win opens a box with coins, and banknotes
            if (reward != BillReward) had += count;
        // Called right after the win and again in the lobby, so that both a missing and a double
        // payment are noticed.
        auto paid = [&] {
            EXPECT_EQ(coins.CoinNumber(), had + 157);
            EXPECT_EQ(KeyModel::Instance().KeyCount(), keys + 1);
            EXPECT_EQ(ClientMgr::Instance().MaxLevel(), levelId);
        };
        paid();
        // Saving the same result again must change nothing: a second payment would leave 314 more
        // coins than had instead of 157.
        LevelVictoryModel::Instance().SaveResult(*level);
        // The chance must not bring a won level back to life, so the scene has to stay paused.
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});       // a purchase that was completed too late
        EXPECT_TRUE(Scene().IsPause());
        UntilOpen("LevelVictoryUI");
        goOn();
        // The box of the third win would hold up the way to the lobby, so its window is closed in
        // every round of the wait.
        Until([this] {
            windows.CloseWindow("Common/RovaSprintOpenBoxUI");
            return TopUIController::InsUi();
        });
        EXPECT_EQ(At("MainUI/TopRoot/TopUI/TopCoinUI/Text").Get<Label>()->Text(), Utils::FormatNumber(had)) << "the new coins are still to fly there";
        UntilLobby();
        EXPECT_FALSE(Window("LevelVictoryUI"));
        paid();
        EXPECT_EQ(level->LevelId, levelId + 1);
        ++won;
    }
}

// The scene wipe covers the window at first, and longer than the coins are counted if its pictures are slow.
TEST_F(LevelEndTest, AVictoryIsHeardAsSoonAsItIsSeen) {
    Sound& sound = Sound::Instance();
    // The first round lets the wipe open as soon as it can, the second holds it closed for 1.5 s.
    for (float slow : {0.0f, 1.5f}) {
        if (slow > 0) StartLevel();
        Win();
        UntilOpen("LevelVictoryUI");
        double opened = Clock::Instance().Time();
        int before = sound.PlayEffect("sfx_button_s");                   // later sounds have higher numbers
        // Looks at the nine ids after before, which belong to sounds started later. A sound that
        // has ended is no longer found.
        auto sounds = [&] {
            for (int id = before + 1; id < before + 10; ++id)
                if (sound.Effect(id)) return true;
            return false;
        };
        SceneWipe& wipe = *UIRoot::Instance().Wipe();
        ASSERT_TRUE(wipe.IsClosed());
        while (wipe.IsClosed()) {
            EXPECT_FALSE(sounds());
            // Each call tells the wipe that the scene has just changed, which keeps it closed.
            // With slow at 0 the condition is false from the first round on.
            if (Clock::Instance().Time() < opened + slow) wipe.SceneChanged();   // stays closed
            Atlases::Instance().Wait();
            Frames();
        }
        EXPECT_TRUE(sounds());
        Until([this] { return CanTap("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
        // The bound is 1.02 s after the opening for a quick wipe and 1.5 + 0.4 = 1.9 s for the
        // slow one.
        EXPECT_LT(Clock::Instance().Time(), opened + std::max(1.02f, slow + 0.4f)) << "the button must not wait for the sounds";
        Play(4);
        EXPECT_FALSE(sounds()) << "no coins are counted any more";
        LeaveLevel();
    }
}

TEST_F(LevelEndTest, AVideoDoublesTheCoins) {
    FakeAdverts::Use();
    PlayerSave().MaxLevel = 1020;
    Result().RewardCoins = 157;
    Win();
    UntilOpen("LevelVictoryUI");
    Play(1.2f);
    // The win has been booked by now, so had includes the first 157 coins and the video must add
    // the same number again.
    int had = coins.CoinNumber();
    Tap("LevelVictoryUI/__Panel/BottomUI/DoubleCoinButton");
    Play(0.5f);
    EXPECT_EQ(coins.CoinNumber(), had + 157);
    // The button can't be used twice, or one win could be doubled over and over.
    EXPECT_FALSE(CanTap("LevelVictoryUI/__Panel/BottomUI/DoubleCoinButton"));
}

TEST_F(LevelEndTest, TheLastDesignedLevelSaysWhatComesNext) {
    // Ends up as the last open restaurant in the order of the table, which is the newest if the
    // table is sorted by id. A level's id is the restaurant's id times 1000 plus the level's
    // number: level 10 of restaurant 2 is 2010.
    int newest = 0;
    for (const MapConfig& restaurant : GameConfigManager::Instance().MapConfigs)
        if (restaurant.OpenOrClosed) newest = restaurant.Id;
    std::pair<int, const char*> news[] = {{1009, ""}, {1010, "UI_victory_next"}, {newest * 1000 + 10, "UI_victory_built"},
                                          {3060, "UI_victory_all"}, {3061, ""}};
    for (auto& [levelId, said] : news) {
        EnterRestaurant(levelId);
        StartLevel();
        Win();
        UntilOpen("LevelVictoryUI");
        Play(1.2f);
        Pictures(fmt::format("victory-{}", levelId));
        Label* text = Window("LevelVictoryUI")->Owner().FindBelow("NewsText")->Get<Label>();
        // A hidden label can still hold a text, so it counts as saying nothing.
        std::string shown = text->Owner().Active() ? text->Text() : "";
        EXPECT_EQ(shown.empty(), !*said);
        EXPECT_THAT(shown, testing::EndsWith(*said ? Text(said, 60) : ""));
    }
}

// What is in the box is booked before the player sees it. The way to the box shows without a tap, and then the lobby.
TEST_F(LevelEndTest, ABoxOpensOnlyWithTheFirstWin) {
    // Wins 1001 and 1002, which have no box, and stops with 1003 running but not yet won.
    for (; level->LevelId < 1003; StartLevel()) {
        Win();
        EXPECT_TRUE(Result().BoxRewards.Empty());
        LeaveLevel();
    }
    int had = coins.CoinNumber();
    std::shared_ptr<LevelResult> result = level->LevelResult;
    Win();
    // Both the level's coins and the 100 from the box are in the balance before a window has
    // opened.
    EXPECT_EQ(coins.CoinNumber(), had + result->RewardCoins + 100);
    UntilOpen("LevelVictoryUI");
    Play(1.2f);
    Tap("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
    UntilOpen("PlotProgressUINew");
    Play(0.5f);
    Pictures("way-to-the-box");
    UntilOpen("RovaSprintOpenBoxUI");
    Until([this] { return CanTap("RovaSprintOpenBoxUI/Button"); });
    Picture("box.png");
    Tap("RovaSprintOpenBoxUI/Button");
    Play(1.7f);
    Node* balance = UIRoot::Instance().UIEffect().FindBelow("TopCoinUI");
    ASSERT_TRUE(balance);
    EXPECT_EQ(balance->Find("Text")->Get<Label>()->Text(), Utils::FormatNumber(had + 100)) << "the level's coins fly later";
    windows.CloseWindow("Common/RovaSprintOpenBoxUI");
    UntilLobby();
    // Opening the box has added nothing: it showed what was booked with the win.
    EXPECT_EQ(coins.CoinNumber(), had + result->RewardCoins + 100);

    level->LevelId = 1003;                           // the same level again
    StartLevel();
    Win();
    EXPECT_TRUE(Result().BoxRewards.Empty());
}

TEST_F(LevelEndTest, TheMaskShowsWhatLostTheLevel) {
    // Running out of time or guests shows the goal that was missed; a broken rule comes without a
    // limit and shows the text of that rule.
    struct {
        const char* name;
        GlobalLimitType limit;
        GameFailedTypeEnum failure;
        const char* text;
    } cases[] = {{"time", GlobalLimitType::TimeOut, GameFailedTypeEnum::E_None, "goal_coin"},
                 {"guests", GlobalLimitType::PeopleNum, GameFailedTypeEnum::E_None, "goal_coin"},
                 {"drop", GlobalLimitType::None, GameFailedTypeEnum::E_Drop, "goal_drop_lost"},
                 {"burnt", GlobalLimitType::None, GameFailedTypeEnum::E_Burnt, "goal_burnt_lost"},
                 {"leave", GlobalLimitType::None, GameFailedTypeEnum::E_Leave, "goal_leave_lost"}};
    for (auto& each : cases) {
        // The result is given a guest to blame below, so there must be one who has arrived and is
        // ordering. In later rounds the wait also covers the time until the level goes on.
        Until([this] { return !level->CustomerMgr->CustomerBornList.empty() && level->CustomerMgr->CustomerBornList[0]->IsOrdering(); });
        Result().PassType = GamePassTypeEnum::E_Coin;
        // One short of the goal is lost, but close enough that another chance could win. That is
        // why the revive offer follows the mask here and in the tests below.
        Result().CurrentScore = Result().NeedScore - 1;
        Result().TriggeredFailedCustomer = level->CustomerMgr->CustomerBornList[0].get();
        Result().TriggeredFailedID = level->DeskCtr->CookComponents.front()->BaseAreaId;
        EndLevel(each.limit, each.failure);
        ASSERT_TRUE(Window("LevelFailedMaskUI"));
        Play(2.5f);
        Picture(fmt::format("mask-{}.png", each.name));
        EXPECT_EQ(Window("LevelFailedMaskUI")->Owner().FindBelow("DescribeText")->Get<Label>()->Text(), TextOf(each.text));
        // Nobody taps this time: after 4.7 s in all the mask has closed by itself and made way for
        // the offer.
        Play(2.2f);
        EXPECT_FALSE(Window("LevelFailedMaskUI"));
        ASSERT_TRUE(Window("ReviveUI"));
        // Stands for a completed purchase. The same level goes on, and the next case ends it
        // again.
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
        Play(0.2f);
        EXPECT_FALSE(Window("ReviveUI"));
        EXPECT_FALSE(Scene().IsPause());
    }
}

// Another chance takes the burnt food away: throwing it into the bin would lose such a level again.
TEST_F(LevelEndTest, AMistakeLosesAStrictLevelOnce) {
    EnterRestaurant(1010);                           // neither burnt nor wasted food is allowed here
    StartLevel();
    constexpr int soda = 1, rawPatty = 2;
    // The grill and the plate are looked up once for both mistakes, as another chance continues
    // the level with the same kitchen.
    CookComponent& grill = *level->DeskCtr->Owner().Find("Grill1")->Get<CookComponent>();
    PlateComponent& hand = *MasterComponent::Instance()->GetPlateComponents("Default").front();
    // The patty is left on the grill until it burns, while the double click throws the soda away
    // at once.
    std::pair<GameFailedTypeEnum, std::function<void()>> mistakes[] = {
        {GameFailedTypeEnum::E_Burnt, [&] { grill.StartProcessRawFoodWork(rawPatty); }},
        {GameFailedTypeEnum::E_Drop, [&] {
             hand.AddChildFood(soda);
             hand.OnDoubleClick(true);
         }}};
    for (auto& [mistake, make] : mistakes) {
        make();
        // Burning takes the whole time on the grill and more, hence the long limit of 40.
        Until([this] { return Window("LevelFailedMaskUI"); }, 40);
        EXPECT_EQ(Result().TriggeredFailedType, mistake);
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
        Play(1);
        EXPECT_TRUE(grill.IsIdle());
        // Losing the level again within that second would have paused the scene.
        EXPECT_FALSE(Scene().IsPause());
    }
}

// A chance whose payment came too late for its level is kept for the next one.
TEST_F(LevelEndTest, AKeptChanceOrAVideoBringsMoreGuests) {
    FakeAdverts::Use();
    PlayerSave().MaxLevel = 1020;
    // The first round uses up this chance with UseButton, so that the second is left with the
    // video.
    StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_GetMoreCustomerAndTime, 1, {});
    for (auto [button, guests] : {std::pair{"UseButton", 3}, std::pair{"VideoButton", 1}}) {
        int before = level->CustomerMgr->GetLeftCustomerCount();
        Result().CurrentScore = Result().NeedScore - 1;
        EndLevel(GlobalLimitType::PeopleNum);
        CloseMask();
        Play(0.5f);
        Tap(fmt::format("ReviveUI/__Panel/ButtonGroup/{}", button));
        Play(0.2f);
        EXPECT_FALSE(Window("ReviveUI"));
        EXPECT_FALSE(Scene().IsPause());
        EXPECT_EQ(level->CustomerMgr->GetLeftCustomerCount(), before + guests);
        // The count is 0 in both rounds: the first has spent the kept chance, and the video must
        // not put one into the store.
        EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_GetMoreCustomerAndTime), 0);
    }
}

// Its explanation begins over the offer of a video, which brings one guest.
TEST_F(LevelEndTest, TheFreeFirstChanceSaysHowManyGuestsItBrings) {
    FakeAdverts::Use();
    PlayerSave().MaxLevel = 1020;
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));   // else the save counts as older than the guides
    // Done after the change to the save, so that the guides start from what it says now.
    WorldGuideManager::Instance().Reopen();
    Result().CurrentScore = Result().NeedScore - 1;
    EndLevel(GlobalLimitType::PeopleNum);
    CloseMask();
    Play(0.5f);
    // The free chance brings three guests, and the number must be right although a video with its
    // single guest could be offered too.
    EXPECT_EQ(At("ReviveUI").FindBelow("CustomerText")->Get<Label>()->Text(), "+3");
}

TEST_F(LevelEndTest, AChanceThatIsPaidAsItsOfferClosesIsKept) {
    // Gives the order below a product to deliver: one whose type stands for more time or guests in
    // a level.
    ChangeRows<ShopConfig>("game", "shop", [](auto& rows) { rows.push_back({.Id = 700, .ProductType = ShopProductType::LevelTime}); });
    Result().CurrentScore = Result().NeedScore - 1;
    EndLevel(GlobalLimitType::PeopleNum);
    CloseMask();
    Play(0.5f);
    Tap("ReviveUI/__Panel/CloseButton");
    // The delivery comes straight after the tap, with no time played in between. The level has
    // been given up and can't use the chance, so it must turn up in the store as one boost.
    Orders::Instance().GiveFree({.ShopItemId = 700});
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_GetMoreCustomerAndTime), 1);
}

TEST_F(LevelEndTest, AnotherChanceCostsDiamonds) {
    // The two chances cost 20 together: 25 diamonds pay for both and leave 5, which is too little
    // for a third.
    DiamondModel::Instance().SetDiamondNumber(25);
    for (auto [limit, failure, name] : {std::tuple{GlobalLimitType::TimeOut, GameFailedTypeEnum::E_None, "revive-time"},
                                        std::tuple{GlobalLimitType::None, GameFailedTypeEnum::E_Burnt, "revive-chance"}}) {
        Result().CurrentScore = Result().NeedScore - 1;
        EndLevel(limit, failure);
        CloseMask();
        Play(0.5f);
        Pictures(name);
        Tap("ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton");
        Play(0.2f);
        EXPECT_FALSE(Window("ReviveUI"));
        EXPECT_FALSE(Scene().IsPause());
    }
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 5);

    Result().CurrentScore = Result().NeedScore - 1;
    EndLevel(GlobalLimitType::TimeOut);              // 5 are too few: the offer stays
    CloseMask();
    Play(0.5f);
    Tap("ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton");
    EXPECT_TRUE(Window("ReviveUI"));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 5);
}

// The offers get dearer with each level lost on a day, not each time the player looks at them.
TEST_F(LevelEndTest, GoingBackShowsTheSameOffer) {
    // Loses the level one point short and stops at the revive offer, which adds one to the day's
    // lost levels.
    auto lose = [this] {
        Result().CurrentScore = Result().NeedScore - 1;
        EndLevel(GlobalLimitType::TimeOut);
        CloseMask();
        Play(0.5f);
    };
    auto price = [this] { return At("ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton/Text").Get<Label>()->Text(); };
    lose();
    GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{});
    // From here on, closing the offer ends in the Warner's question, which hands over the goBack
    // that the loop needs.
    Warner::Instance().warns = true;
    lose();
    std::string first = price();
    for (int time = 0; time < 2; ++time) {
        Tap("ReviveUI/__Panel/CloseButton");
        Play(0.5f);
        ASSERT_FALSE(Window("ReviveUI"));
        // Opens the offer anew for the same loss. If it counted as another one, the price would
        // have changed.
        Warner::Instance().goBack();
        Play(0.5f);
        EXPECT_EQ(price(), first);
    }
    GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{});
    lose();
    // This was one more lost level. The prices are compared as texts, so the check asks for a
    // different price and not for a higher one.
    EXPECT_NE(price(), first);
}

TEST_F(LevelEndTest, GivingUpTellsWhatElseIsLost) {
    Warner::Instance().stake = "a cake";
    Result().CurrentScore = Result().NeedScore - 1;
    EndLevel(GlobalLimitType::TimeOut);
    CloseMask();
    UntilOpen("ReviveUI");
    Play(0.6f);
    Tap("ReviveUI/__Panel/CloseButton");
    auto labels = CommonUtils::GetCommonTextWindow()->Owner().GetAllBelow<Label>(false);
    // The stake is set into a whole sentence, and one of the labels has to show exactly that.
    EXPECT_TRUE(std::ranges::any_of(labels, [](Label* label) { return label->Text() == "Also gone: a cake"; }));
}

TEST_F(LevelEndTest, TheBackKeyLeadsOutOfALostLevel) {
    Result().CurrentScore = Result().NeedScore - 1;
    EndLevel(GlobalLimitType::TimeOut);
    CloseMask();
    // Closing the revive offer with the key brings up the window of the lost level, and closing
    // that one leads to the lobby.
    for (const char* sheet : {"ReviveUI", "LevelFailedUINew"}) {
        UntilOpen(sheet);
        Input::Instance().Back();                    // ignored: a key this early was meant for the kitchen
        Play(0.6f);
        // The early key must have left the window open, and after 0.6 s the next one counts.
        ASSERT_TRUE(Window(sheet));
        Input::Instance().Back();
        Play(0.5f);
        EXPECT_FALSE(Window(sheet));
    }
    UntilLobby();
}

TEST_F(LevelEndTest, AChanceThatCannotWinIsNotOffered) {
    using enum GamePassTypeEnum;
    // A guest can bring 5 hearts, so three can make up for 15 and one for 5; of satisfied guests
    // each adds 1. For coins the line is a third of the goal: 20 of 60 may be missing but not 21,
    // however many guests come.
    struct {
        GamePassTypeEnum goal;
        int missing;                                 // of 60
        bool guestsHelp, oneHelps;                   // whether three guests help, and whether the one from a video does
    } cases[] = {{E_Heart, 5, true, true},     {E_Heart, 15, true, false},   {E_Heart, 16, false, false},
                 {E_Customer, 1, true, true},  {E_Customer, 3, true, false}, {E_Customer, 4, false, false},
                 {E_Coin, 20, true, true},     {E_Coin, 21, false, false}};
    for (auto& each : cases) {
        Result().TriggeredEndType = GlobalLimitType::PeopleNum;
        Result().PassType = each.goal;
        Result().NeedScore = 60;
        Result().CurrentScore = 60 - each.missing;
        EXPECT_EQ(Result().CanStillBeWon(), each.guestsHelp) << static_cast<int>(each.goal) << ": " << each.missing;
        EXPECT_EQ(Result().CanBeWonWith(1), each.oneHelps) << static_cast<int>(each.goal) << ": " << each.missing;
    }
    Result().TriggeredEndType = GlobalLimitType::None;       // a rule was broken
    Result().PassType = E_Heart;
    // The last case has left 21 points missing, more than the 15 hearts of three extra guests.
    // After a broken rule it's the guests still in the level that count, and they can bring
    // enough.
    EXPECT_TRUE(Result().CanStillBeWon());
    // Asks for one heart more than they can bring: with 4 guests left, 20 would be possible and 21
    // are needed.
    Result().NeedScore = Result().CurrentScore + 5 * level->CustomerMgr->GetLeftCustomerCount() + 1;
    EXPECT_FALSE(Result().CanStillBeWon()) << "more than the remaining guests can bring";
}

TEST_F(LevelEndTest, GivingUpShowsWhatWasMissing) {
    // With limit 5 and a FailValue of 5, 6 satisfied guests keep the second goal. 2 miss it, but
    // three more would make 5, so the offer comes; 1 and three more make 4, so it doesn't. The
    // flag kept tells whether the second goal is ticked although the level is lost.
    struct {
        int limit;
        GameFailedTypeEnum failure;
        int satisfied;
        bool kept, guestsHelp;
        const char* button;
    } cases[] = {{0, GameFailedTypeEnum::E_None, 0, true, false, "CloseButton"},
                 {2, GameFailedTypeEnum::E_None, 0, true, true, "ButtonGroup/RetryButton"},
                 {2, GameFailedTypeEnum::E_Burnt, 0, false, true, "CloseButton"},
                 {5, GameFailedTypeEnum::E_None, 6, true, true, "CloseButton"},
                 {5, GameFailedTypeEnum::E_None, 2, false, true, "CloseButton"},
                 {5, GameFailedTypeEnum::E_None, 1, false, false, "CloseButton"}};
    int number = 0;
    for (auto& each : cases) {
        // The first round has the fixture's level, and the retry button has already started the
        // next one. Only after a return to the lobby is there a level to start.
        if (number++ > 0 && !Scene().IsStart()) StartLevel();
        ChangeRules([&](CopyConfig& rules) {
            rules.LevelFailType = each.limit;
            rules.FailValue = 5;
        });
        // The numbers differ, so the size of the set becomes the count of satisfied guests.
        for (int i = 0; i < each.satisfied; ++i) level->CustomerMgr->SatisfiedSet.insert(i);
        // As number has been raised already, 1 is the first case: its score of 0 is out of reach
        // for a few more guests. The others are one point short.
        Result().CurrentScore = number == 1 ? 0 : Result().NeedScore - 1;
        EndLevel(GlobalLimitType::PeopleNum, each.failure);
        CloseMask();
        const Node* dark = UIRoot::Instance().mGuideRoot().Find("Hole");
        EXPECT_EQ(dark && dark->Active(), !each.guestsHelp) << "an offer keeps the kitchen dark; without one it brightens gently";
        Play(0.5f);
        EXPECT_EQ(Window("ReviveUI") != nullptr, each.guestsHelp) << "a chance that cannot win is not sold";
        if (each.guestsHelp) Tap("ReviveUI/__Panel/CloseButton");
        UntilOpen("LevelFailedUINew");
        Play(0.5f);
        Pictures(fmt::format("failed{}", number));
        Node& panel = *Window("LevelFailedUINew")->Owner().Find("__Panel");
        EXPECT_TRUE(panel.Find("Target/Target1/Lose")->Active());
        EXPECT_EQ(panel.Find("Target/Target2")->Active(), each.limit != 0);
        EXPECT_EQ(panel.Find("Target/Target2/Checked")->Active(), each.kept);
        Tap(fmt::format("LevelFailedUINew/__Panel/{}", each.button));
        EXPECT_TRUE(Window("LevelFailedUINew")) << "it must fade";
        Play(0.2f);
        EXPECT_FALSE(Window("LevelFailedUINew"));
        // The conversion to std::string makes this compare the texts; two character pointers would
        // be compared by their addresses.
        if (each.button == std::string("ButtonGroup/RetryButton")) Until([this] { return Scene().IsStart() && !Scene().IsPause(); });
        else UntilLobby();
    }
}

// Otherwise the player would be stuck at that level: the first levels have no start window to close.
TEST_F(LevelEndTest, APlayerWithoutEnergyCanStillGiveUp) {
    // With no score at all more guests can't win the level, so its window follows the mask without
    // a revive offer.
    Result().CurrentScore = 0;
    EndLevel(GlobalLimitType::PeopleNum, GameFailedTypeEnum::E_None);
    CloseMask();
    UntilOpen("LevelFailedUINew");
    Play(0.5f);
    // Taken away with the window already open, so that the retry button finds nothing to pay with.
    EnergyModel::Instance().SetEnergy(0);
    Tap("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
    Play(0.5f);
    ASSERT_TRUE(Window("BuyEnergy"));
    Tap("BuyEnergy/__Panel/CloseButton");
    Play(0.5f);
    Input::Instance().Back();                        // closes an offer that follows
    Play(0.5f);
    // Once the energy window and the offer are gone, the way out has to be free again.
    EXPECT_TRUE(CanTap("LevelFailedUINew/__Panel/CloseButton"));
}

// The view takes a second from the kitchen to the hall, and players are faster. A double click counts once.
TEST_F(LevelEndTest, NoTapIsLostOnTheWayBack) {
    QuietLobby();
    // Level 1007 is far enough to have a start window, which the first levels lack and this test
    // taps.
    ClientMgr::Instance().DebugFinishLevel(1006);
    EnterRestaurant(1007);
    windows.HideLoading();
    // A score of 0 leads past the revive offer, and the 0.6 s at the end let the window accept
    // taps.
    auto lose = [this] {
        StartLevel();
        Result().CurrentScore = 0;
        EndLevel(GlobalLimitType::PeopleNum);
        CloseMask();
        UntilOpen("LevelFailedUINew");
        Play(0.6f);
    };
    auto tapTwice = [this](const std::string& button) {
        // Found once, before the first tap: the button may have moved or gone 0.1 s later, but the
        // second click of a player still lands on the same spot.
        Vec2 place = Screen::Instance().FromNode(At(button), At(button).Rect().Center());
        TapAt(place);
        Play(0.1f);
        TapAt(place);
    };
    // The waits before the next tap grow from 0.2 to 1.3 s after a retry and from 0.1 to 1.2 s in
    // the lobby, so the taps fall during the view's move as well as after it.
    for (int tenth = 2; tenth < 14; ++tenth) {
        SCOPED_TRACE(fmt::format("{} tenths of a second", tenth));
        EnergyModel::Instance().SetEnergy(5);
        lose();
        tapTwice("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
        Play(static_cast<float>(tenth) / 10);
        ASSERT_TRUE(Window("EnterGameUI"));
        tapTwice("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");
        // The choice of boosts may come before the level, so it is closed in every round until the
        // level runs.
        Until([this] {
            windows.CloseWindow("Common/BuffSelectUI");
            return Scene().IsStart() && !Scene().IsPause();
        });
        // One start costs 1 of the 5. If both clicks had counted, 3 would be left.
        EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 4);

        lose();
        Tap("LevelFailedUINew/__Panel/CloseButton");
        Until([this] { return Window("MainUI"); });
        Play(static_cast<float>(tenth - 1) / 10);
        tapTwice("MainUI/RightBottomUI/StartButton");
        UntilOpen("EnterGameUI");
        Play(0.3f);
        // Leaves the lobby without a window, ready for the next round's start.
        Tap("EnterGameUI/__Panel/CloseButton");
        Play(1);
    }
}

// Nothing in the game opens these windows now, but they still work.
TEST_F(LevelEndTest, TheOlderWindowsStillWork) {
    int diamonds = DiamondModel::Instance().DiamondNumber();
    Result().RewardDiamond = 3;
    // Called by hand, because this window is opened here without the usual end of a level. It
    // books the 3 diamonds that are checked below.
    LevelVictoryModel::Instance().SaveResult(*level);
    LevelCompletedUIController::Open(*level);
    Play(1.2f);
    Pictures("completed");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 3);
    Tap("LevelCompletedUI/__Panel/BottomUI/ContinueButton");
    UntilLobby();

    StartLevel();
    Result().TriggeredEndType = GlobalLimitType::TimeOut;
    // The level ended by time, so the purchase must give time. It does this by turning the elapsed
    // time back, which therefore falls below 60.
    Scene().SceneTotalElapseTime = 60;
    DiamondModel::Instance().SetDiamondNumber(100);
    MoreguestController::Open(*level);
    Play(0.5f);
    Pictures("moreguest");
    Tap("Moreguest/__Panel/ButtonGroup/ButtonBuy");
    Play(0.5f);
    EXPECT_FALSE(Window("Moreguest"));
    EXPECT_LT(Scene().SceneTotalElapseTime, 60);
    EXPECT_LT(DiamondModel::Instance().DiamondNumber(), 100);

    // Opened again to be refused: this leads to the older window of a lost level, whose retry
    // button must start the level too.
    MoreguestController::Open(*level);
    Play(0.5f);
    Tap("Moreguest/__Panel/CloseButton");
    UntilOpen("LevelFailedUI");
    Play(0.5f);
    Pictures("failed-older");
    Tap("LevelFailedUI/__Panel/ButtonGroup/RetryButton");
    Until([this] { return Scene().IsStart() && !Scene().IsPause(); });
}
