// The rules of the seasons that leave photos in an album.
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionCardUIController.h"
#include "game/activity/collection/CollectionLackController.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/HalloweenCandyModel.h"
#include "game/activity/collection/ThanksgivingActivityModel.h"
#include "game/activity/collection/XmasSnowActivityModel.h"
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/MapTables.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/Orders.h"
#include "tests/game/activity/SeasonFixture.h"

namespace {

class CollectionTest : public SeasonFixture {
protected:
    template <class Model>
    Model& StartSeason(const std::string& season, const std::vector<std::pair<std::string, std::string>>& changes = {}) {
        StartSeason(season, Model::Instance(), changes);
        return Model::Instance();
    }
    void StartSeason(const std::string& season, CollectionEvent& model,
                     const std::vector<std::pair<std::string, std::string>>& changes = {}) {
        GalleryConfigManager::Instance().InitActivityConfigs();
        GalleryActivityModelManager::Instance().Init();
        Save().MaxLevel = 1011;
        Publish("activities/" + season, changes);
        Load();
        Await([&] {   // as a scene does when files have come
            ActivityModel::Instance().CheckActivityResState();
            model.UpdateState();
            return model.ActivityId().size() && ActivityModel::Instance().IsActivityResourcesDownloaded(model.ActivityId());
        });
        Frames(6);                                   // the player's clock may be some milliseconds behind the server's
    }
    // A won level in which guests have left so many tokens.
    static void Win(CollectionEvent& event, int tokens) {
        LevelCollection level;
        level.LevelId = 1012;
        level.CopyConfig = std::make_shared<CopyConfig>();
        level.LevelResult = std::make_shared<LevelResult>(level);
        level.LevelResult->CurrentActivityCount[ToString(event.ActivityType())] = tokens;
        event.SaveResult(level);
    }
    static void Give(CollectionEvent& event, int tokens) { event.ChangeTokens(tokens, {ItemChangeReason::Debug}); }
    // Buys all photos that the player can pay for, in the story's order, and opens their gifts. "1 2! 3": photos, each gift a "!"
    static std::string BuyAffordablePhotos(CollectionEvent& event) {
        std::string story;
        while (const ActivityCardConfig* next = event.GetCardCanBuy()) {
            if (!event.Buy(next->CardID)) return story + "refused";
            EXPECT_FALSE(event.Buy(next->CardID)) << "a photo can't be bought twice";
            story += std::to_string(next->CardID);
            while (event.TakeGift()) story += "!";
            story += " ";
        }
        return story;
    }
    static std::string Amounts(int gems, int bills) { return fmt::format("{} gems, {} bills", gems, bills); }
    static std::string Balance() { return Amounts(DiamondModel::Instance().DiamondNumber(), BillModel::Instance().BillNumber()); }
    // The balance of a player who had nothing before these gifts.
    static std::string Sum(const std::vector<RewardList>& gifts) {
        int gems = 0, bills = 0;
        for (RewardList gift : gifts) {
            gems += gift[DiamondReward];
            bills += gift[BillReward];
        }
        return Amounts(gems, bills);
    }
    static std::vector<RewardList> GiftsForPhotos(const CollectionEvent& event) {
        std::vector<RewardList> gifts;
        for (const ActivityStage& stage : event.Stages()) gifts.push_back(CommonUtils::SumOfRewards(stage.RewardType, stage.RewardCount));
        return gifts;
    }
};

TEST_F(CollectionTest, FromTheFirstTokensToTheLastPhoto) {
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    ASSERT_TRUE(harvest.IsActivityOpened());
    EXPECT_EQ(harvest.Tokens(), 10);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "1! ");
    Win(harvest, 49);
    EXPECT_EQ(harvest.Tokens(), 49);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "2 ");
    Win(harvest, 1);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "3! ") << "the gift holds another photo";
    EXPECT_EQ(harvest.MyCardsCount(), 4);

    SetTime(noon + 11 * day);                        // guests leave nothing any more, but the player can still spend tokens
    harvest.UpdateState();
    EXPECT_FALSE(harvest.IsActivityOpened());
    EXPECT_TRUE(harvest.IsActivityInReward());
    Give(harvest, 150);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "4! 5 6! ");
    EXPECT_EQ(harvest.MyCardsCount(), 8);
    EXPECT_EQ(Balance(), Sum(GiftsForPhotos(harvest)));
    EXPECT_FALSE(harvest.IsShown()) << "the season must be over once the player has all photos";

    // The season comes twice with other photos, then with the same ones, but not for this player.
    for (auto [days, shown] : {std::pair(200, true), {400, true}, {600, false}}) {
        SetTime(noon + days * day);
        Load();
        EXPECT_NE(harvest.EndTime(), 0);
        Frames(2);
        EXPECT_EQ(harvest.IsShown(), shown) << days;
        EXPECT_FALSE(harvest.HasGifts());
    }
}

// The player already has half of the photos, and has had the gifts for them.
TEST_F(CollectionTest, AReturningSeasonKeepsOwnedPhotos) {
    for (int card : {1, 2, 3, 7}) GalleryActivityModelManager::Instance().SaveCard(card);
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    EXPECT_TRUE(harvest.IsActivityOpened());
    EXPECT_FALSE(harvest.HasGifts());
    Give(harvest, 140);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "4! 5 6! ");
    EXPECT_EQ(Balance(), "15 gems, 15 bills");
}

// The photo in the gift comes from nowhere else: without it the album would never be complete.
TEST_F(CollectionTest, AGiftWithAMissingPhotoIsStillGiven) {
    for (int card : {1, 2, 3}) GalleryActivityModelManager::Instance().SaveCard(card);
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    std::optional<CollectionEvent::Gift> gift = harvest.TakeGift();
    ASSERT_TRUE(gift);
    EXPECT_EQ(gift->photo, 7);
    EXPECT_EQ(harvest.MyCardsCount(), 4);
    EXPECT_FALSE(harvest.TakeGift());
}

TEST_F(CollectionTest, AnUnknownPhotoIsKeptForANewerVersion) {
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection", {{"\"RewardCard\":7", "\"RewardCard\":4712"}});
    Give(harvest, 60);
    BuyAffordablePhotos(harvest);
    EXPECT_TRUE(harvest.IsMine(4712));
}

// The game may end before the player has seen the gift.
TEST_F(CollectionTest, GiftsAreGrantedWithThePhotoThatEarnsThem) {
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    Give(harvest, 290);
    for (int card : {1, 2, 3, 4, 5, 6}) EXPECT_TRUE(harvest.Buy(card));
    EXPECT_EQ(harvest.MyCardsCount(), 8);
    EXPECT_EQ(Balance(), Sum(GiftsForPhotos(harvest)));
    EXPECT_TRUE(harvest.HasGifts()) << "the player hasn't seen them yet";
}

TEST_F(CollectionTest, GemsReplaceMissingTokens) {
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    const ActivityCardConfig& photo = *harvest.GetCard(4);   // costs 40 tokens, of which the player has 10
    EXPECT_EQ(harvest.GetDiamond(harvest.MissingTokens(photo)), 12);
    EXPECT_FALSE(harvest.Buy(4));
    EXPECT_FALSE(harvest.Buy(4, true)) << "the player has no gems";
    DiamondModel::Instance().SetDiamondNumber(11);
    EXPECT_FALSE(harvest.Buy(4, true));
    EXPECT_EQ(harvest.Tokens(), 10);
    DiamondModel::Instance().SetDiamondNumber(12);
    EXPECT_TRUE(harvest.Buy(4, true));
    EXPECT_EQ(fmt::format("{} {}", harvest.Tokens(), Balance()), "0 " + Sum({GiftsForPhotos(harvest).front()}));
    EXPECT_FALSE(harvest.Buy(7, true)) << "this photo comes only with a gift";
}

// The season ends while one of its windows is open: only windows with the player's own photos stay open, and nothing can be bought.
TEST_F(CollectionTest, TheSeasonMayEndUnderAnyOfItsWindows) {
    auto& picnic = StartSeason<ThanksgivingActivityModel>("picnic");
    WorldGuideManager::Instance().StopAllGuide();
    ASSERT_TRUE(picnic.Buy(301));
    ASSERT_TRUE(picnic.TakeGift());
    const GalleryActivityModel& album = *picnic.GetGalleryActivityModel();
    int64_t end = picnic.RewardEndTime();
    struct {
        std::function<void()> open;
        const char* button;                          // tapped twice in the last moment
        bool stays;                                  // whether a window stays open, such as the shop that the button leads to
    } cases[] = {{[&] { CollectionMainUIController::Open(picnic, "lobby"); }, "CollectionMainUI/__Body/Foot/AlbumButton", true},
                 {[&] { CollectionCardUIController::Open(picnic, 302); }, "CollectionCardUI/__Panel/BuyButton", false},
                 {[&] { CollectionCardUIController::Open(picnic, 301); }, nullptr, true},
                 {[&] { CollectionLackController::Open(picnic, 302); }, "CollectionLack/__Panel/Ways/BuyButton", true},
                 {[&] { AlbumController::Open(album); }, "Album/Bar/SeasonButton", false},
                 {[&] { picnic.OpenNotice(false); }, nullptr, false}};
    for (auto& [open, button, stays] : cases) {
        SCOPED_TRACE(button ? button : "");
        SetTime(end - 1000);
        picnic.UpdateState();
        open();
        Play(0.4f);
        if (button) {
            Node& node = At(button);
            node.Get<Button>()->Clicked();
            if (node.ActiveInTree()) node.Get<Button>()->Clicked();
        }
        SetTime(end + 1000);
        Play(1.5f);
        EXPECT_EQ(UIManager::Instance().Front() != nullptr, stays);
        EXPECT_FALSE(picnic.Buy(302, true));
        UIManager::Instance().CloseAllWindows();
        Play(0.3f);
    }
    EXPECT_EQ(picnic.MyCardsCount(), 1);
}

TEST_F(CollectionTest, AnAlbumLeadsToItsSeasonWhileItRuns) {
    auto& picnic = StartSeason<ThanksgivingActivityModel>("picnic");
    AlbumController::Open(*picnic.GetGalleryActivityModel());
    Play(0.5f);
    EXPECT_TRUE(CanTap("Album/Bar/SeasonButton"));
    SetTime(picnic.RewardEndTime() + 1000);
    picnic.UpdateState();
    Play(0.05f);
    Tap("Album/Bar/SeasonButton");
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("GalleryActivity/Album")) << "the disappearing button must ignore taps";
    Play(0.5f);
    EXPECT_FALSE(At("Album/Bar").Find("SeasonButton")->Active());
}

TEST_F(CollectionTest, TheNoticeSaysWhenItIsTheLastDay) {
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection");
    std::set<std::string> words;
    for (double after : {1.0, 2.0, 9.5}) {
        SetTime(noon + static_cast<int64_t>(after * day));
        harvest.OpenNotice(false);
        Play(0.5f);
        words.insert(At("CollectionNotice/__Panel/Season/Text").Get<Label>()->Text());
        Pictures("season-last-day");
        EXPECT_EQ(At("CollectionNotice/__Panel/PlayButton/Text").Get<Label>()->Text(), "OK") << "there is no lobby to play from";
        UIManager::Instance().CloseAllWindows();
    }
    EXPECT_EQ(words.size(), 2u);
}

// After the harvest's last gift its photo is shown; after that of the snow the player is in the lobby, where the bells come next.
TEST_F(CollectionTest, TheLastGiftLeadsToItsPhotoOrToTheLobby) {
    WorldGuideManager::Instance().StopAllGuide();
    auto lastSeen = [this](CollectionEvent& event) {
        Give(event, 400);
        auto* street = CollectionMainUIController::Open(event, "lobby");
        while (const ActivityCardConfig* next = event.GetCardCanBuy()) event.Buy(next->CardID);
        street->OnReloadWindow();
        for (int gift = 0; gift < 4; ++gift) {
            for (int i = 0; i < 60 && !CanTap("CommonGetRewardNew/Button"); ++i) Play(0.1f);
            Tap("CommonGetRewardNew/Button");
            Play(0.5f);
        }
        Play(4);
        UIWindow* front = UIManager::Instance().Front();
        std::string name = front ? front->WindowName() : "";
        UIManager::Instance().CloseAllWindows();
        return name;
    };
    EXPECT_EQ(lastSeen(StartSeason<ThanksgivingActivityModel>("collection")), "Collection/CollectionCardUI");
    EXPECT_EQ(lastSeen(StartSeason<XmasSnowActivityModel>("snow")), "");
}

// As from another server, or in an older game: nothing may break, and no gift may be paid twice.
TEST_F(CollectionTest, UnknownPhotosAndWrongAmountsAreIgnored) {
    ExpectLog(testing::HasSubstr("photo 4711"));
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection", {{"\"CardID\":2,", "\"CardID\":4711,"},
                                                                          {"\"RewardType\":[601]", "\"RewardType\":[601,101]"},
                                                                          {"\"RewardCard\":7", "\"RewardCard\":4712"}});
    EXPECT_TRUE(harvest.IsActivityOpened());
    EXPECT_EQ(harvest.Cards().size(), 7u);
    Give(harvest, 30);
    EXPECT_EQ(BuyAffordablePhotos(harvest), "1! 3 ");
    EXPECT_EQ(Balance(), Amounts(0, harvest.Stages().front().RewardCount.front())) << "the gems have no amount";
}

// An older game may have none of them: then the season would be an empty street without a name.
TEST_F(CollectionTest, ASeasonWhosePhotosAreAllUnknownStaysClosed) {
    AllowLog(testing::HasSubstr("A season sells photo"));
    std::vector<std::pair<std::string, std::string>> changes;
    for (int card = 1; card <= 8; ++card) changes.emplace_back(fmt::format("\"CardID\":{},", card), fmt::format("\"CardID\":{},", card + 4700));
    auto& harvest = StartSeason<ThanksgivingActivityModel>("collection", changes);
    EXPECT_TRUE(harvest.IsInActivityPeriod());
    EXPECT_FALSE(harvest.IsShown());
    EXPECT_EQ(harvest.Tokens(), 10) << "they are still there once the game has been updated";
}

TEST_F(CollectionTest, TokensCountDoubleInTheLastDaysOfSnow) {
    auto& snow = StartSeason<XmasSnowActivityModel>("snow");
    ASSERT_TRUE(snow.IsActivityOpened());
    EXPECT_EQ(snow.resPath(), "ActivityWinter");
    Win(snow, 4);
    EXPECT_EQ(snow.Tokens(), 14);
    SetTime(noon + 7 * day + 1000);
    Win(snow, 4);
    EXPECT_EQ(snow.Tokens(), 22);
    EXPECT_TRUE(snow.CheckNotice()) << "the player must be told";
    Play(0.5f);
    Picture("season-snow-double.png");
    UIManager::Instance().CloseAllWindows();
    EXPECT_FALSE(snow.CheckNotice()) << "only once";
    CollectionLackController::Open(snow, 20004);
    Play(0.5f);
    Picture("season-snow-lack.png");
    UIManager::Instance().CloseAllWindows();
    SetTime(noon + 12 * day);                        // the season ended during a level
    snow.UpdateState();
    EXPECT_FALSE(snow.IsActivityOpened());
    Win(snow, 4);
    EXPECT_EQ(snow.Tokens(), 30);
    Give(snow, 232);
    EXPECT_EQ(BuyAffordablePhotos(snow), "20001! 20002 20003! 20004! 20005 20006! ");
    EXPECT_FALSE(snow.IsShown());
}

TEST_F(CollectionTest, SweetsOpenBoxesAndAreKept) {
    auto& halloween = StartSeason<HalloweenCandyModel>("halloween");
    auto openAll = [&] {                             // tries all boxes, the last one first
        std::string story;
        for (int box = 6; box >= HalloweenCandyModel::pumpkin; --box)
            if (halloween.Open(box)) story += std::to_string(box);
        return fmt::format("{}: {} sweets, {} water, {}", story, halloween.Tokens(), halloween.GetHasWater(), Balance());
    };
    ASSERT_TRUE(halloween.IsActivityOpened());
    EXPECT_EQ(openAll(), ": 0 sweets, 0 water, 0 gems, 0 bills");
    Win(halloween, 40);
    EXPECT_EQ(openAll(), "21: 40 sweets, 3 water, " + Sum({halloween.GiftOf(2), halloween.GiftOf(1)}));
    Win(halloween, 150);
    SetTime(noon + 11 * day);
    EXPECT_TRUE(halloween.IsActivityInReward());
    for (int box : {3, 4, 5, 6}) EXPECT_TRUE(halloween.Open(box));
    std::vector<RewardList> gifts;
    for (int box = HalloweenCandyModel::pumpkin; box <= 6; ++box) gifts.push_back(halloween.GiftOf(box));
    EXPECT_EQ(Balance(), Sum(gifts)) << "what is in the pumpkin must be booked, too";
    EXPECT_TRUE(halloween.HasButton()) << "the pumpkin is still to be opened";
    EXPECT_EQ(openAll(), "0: 190 sweets, 21 water, " + Sum(gifts));
    EXPECT_FALSE(halloween.HasButton()) << "nothing is left to be fetched";

    // The season comes again, with all boxes closed.
    SetTime(noon + 200 * day);
    Load();
    Await([&] {
        ActivityModel::Instance().CheckActivityResState();
        halloween.UpdateState();
        return halloween.IsActivityOpened();
    });
    Win(halloween, 15);
    gifts.push_back(halloween.GiftOf(1));
    EXPECT_EQ(openAll(), "1: 15 sweets, 1 water, " + Sum(gifts));
}

TEST_F(CollectionTest, AnUnopenedPumpkinIsCountedWhenTheSeasonIsOver) {
    auto& halloween = StartSeason<HalloweenCandyModel>("halloween");
    auto inPumpkin = [] { return DiamondModel::Instance().DiamondNumber() - ShownBalance(DiamondReward); };
    Win(halloween, 190);
    for (int box = 1; box <= 6; ++box) EXPECT_TRUE(halloween.Open(box));
    EXPECT_GT(inPumpkin(), 0);
    EXPECT_EQ(inPumpkin(), halloween.GiftOf(HalloweenCandyModel::pumpkin).Get(DiamondReward));
    SetTime(noon + 100 * day);
    halloween.UpdateState();
    EXPECT_EQ(inPumpkin(), 0);
}

// A save from the time when the last gift came with the last box: it is not paid again.
TEST_F(CollectionTest, AnOpenPumpkinStaysOpen) {
    auto& halloween = StartSeason<HalloweenCandyModel>("halloween");
    auto& record = Save().ActivityDataNew.ActivityHalloweenCandy.GetOrAdd(halloween.StorageKey());
    record.CandyCount = 190;
    for (const char* box : {"1", "2", "3", "4", "5", "6"}) record.ClaimedStage.Set(box, true);
    record.ClaimedFinalReward = true;
    EXPECT_EQ(halloween.MyCardsCount(), 6);
    for (int box = HalloweenCandyModel::pumpkin; box <= 6; ++box) EXPECT_FALSE(halloween.Open(box)) << box;
    EXPECT_EQ(Balance(), "0 gems, 0 bills");
}

TEST_F(CollectionTest, TheFirstVisitToThePumpkinExplainsIt) {
    auto& halloween = StartSeason<HalloweenCandyModel>("halloween");
    for (bool first : {true, false}) {
        ASSERT_TRUE(CollectionMainUIController::Open(halloween, "lobby"));
        Play(0.2f);
        EXPECT_EQ(CanTap("CollectionMainUI/CloseButton"), !first) << "what the player opens now would lie below the help";
        Play(5.8f);
        EXPECT_EQ(CanTap("CollectionHelp/__Panel/ConfirmButton"), first);
        if (first) Picture("season-halloween-first.png");
        UIManager::Instance().CloseAllWindows();
        Play(0.3f);
    }
}

TEST_F(CollectionTest, ThePumpkinGrowsAndIsOpened) {
    auto& halloween = StartSeason<HalloweenCandyModel>("halloween");
    WorldGuideManager::Instance().StopAllGuide();
    halloween.NoteVisit();
    Give(halloween, 189);
    for (int box = 1; box < 5; ++box) ASSERT_TRUE(halloween.Open(box));
    ASSERT_TRUE(CollectionMainUIController::Open(halloween, "lobby"));
    Play(1);
    Pictures("season-halloween");
    EXPECT_FALSE(CanTap("CollectionMainUI/__Body/Box6/OpenButton")) << "a sweet is missing";
    Tap("CollectionMainUI/__Body/Box6/Box");
    Play(0.4f);
    Picture("season-halloween-tip.png");
    TapAt({3, 3});
    Play(0.3f);

    auto fetch = [&] {                               // accepts the reward that the window shows
        for (int i = 0; i < 60 && !CanTap("CommonGetRewardNew/Button"); ++i) Play(0.1f);
        Picture("season-halloween-gift.png");
        Tap("CommonGetRewardNew/Button");
        for (int i = 0; i < 60 && UIManager::Instance().GetUIWindow("Common/CommonGetRewardNew"); ++i) Play(0.1f);
    };
    auto* pumpkin = At("CollectionMainUI/__Body/Guests/Pumpkin").Get<Animator>();
    Tap("CollectionMainUI/__Body/Box5/OpenButton");
    EXPECT_EQ(pumpkin->State(), "LV5");
    fetch();
    Play(1);
    Picture("season-halloween-pour.png");
    Play(3);
    EXPECT_EQ(pumpkin->State(), "LV6");
    EXPECT_EQ(At("CollectionMainUI/__Body/Foot/Water/Text").Get<Label>()->Text(), "15/21");
    EXPECT_TRUE(CanTap("CollectionMainUI/__Body/Foot/PlayButton"));

    Give(halloween, 1);
    UIManager::Instance().CloseAllWindows();
    Play(0.3f);
    ASSERT_TRUE(CollectionMainUIController::Open(halloween, "lobby"));
    Play(1);
    Tap("CollectionMainUI/__Body/Box6/OpenButton");
    fetch();
    Play(4);
    EXPECT_FALSE(CanTap("CollectionMainUI/__Body/Foot/PlayButton"));
    Pictures("season-halloween-ripe");
    Tap("CollectionMainUI/__Body/Foot/GetButton");
    fetch();
    Play(1.2f);
    Picture("season-halloween-burst.png");
    Play(3);
    EXPECT_EQ(At("CollectionMainUI/__Body/Guests/Pumpkin").Get<Animator>()->State(), "Opened_Loop");
    EXPECT_TRUE(CanTap("CollectionMainUI/__Body/Foot/PlayButton"));
    Pictures("season-halloween-all");
    SetTime(halloween.RewardEndTime() + 1000);
    Play(1);
    EXPECT_FALSE(CanTap("CollectionMainUI/CloseButton"));
}

// ---- A feast has levels of its own

static void WinFeastLevels(Easter2020ActivityModel& easter, std::initializer_list<int> levels) {
    LevelCollection won;
    won.ActivityType = EActivityType::OPS_EVENT_TYPE_EASTER;
    for (int level : levels) {
        won.ActivityLevelId = level;
        easter.OnGameWin(won);
    }
}

// In its reward days, others could only look at what they have missed.
TEST_F(CollectionTest, TheLastDaysOfEasterAreForPlayersWhoHaveSeenIt) {
    StartSeason<Easter2020ActivityModel>("easter");
    Node& list = FromXml("<row name='List' size='600 200'/>");
    for (auto [day, shown] : {std::pair(11, false), std::pair(1, true), std::pair(11, true)}) {
        SetTime(noon + day * SeasonFixture::day);
        list.GetOrAdd<ActivityButtonListController>();
        Play(2);
        EXPECT_EQ(list.Find("CollectionButton") != nullptr, shown) << day;
    }
}

TEST_F(CollectionTest, EggsHatchAfterTheirLevels) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    ASSERT_TRUE(easter.IsActivityOpened());
    auto claimed = [&] {                             // tries all eggs
        std::string eggs;
        for (int egg : {4, 3, 2, 1, 2, 3, 4})
            if (easter.ClaimLevelPassBonus(egg)) eggs += std::to_string(egg);
        return fmt::format("{} of {} levels, eggs {}, {} tokens", easter.GetLevelCompletedCount(), easter.GetMaxLevelCount(), eggs, easter.Tokens());
    };
    WinFeastLevels(easter, {1, 2, 2, 99});
    EXPECT_EQ(claimed(), "2 of 12 levels, eggs , 10 tokens");
    EXPECT_EQ(easter.GetLevel()->ActivityLevelId, 3);
    WinFeastLevels(easter, {3});
    EXPECT_EQ(claimed(), "3 of 12 levels, eggs 1, 20 tokens");
    SetTime(noon + 5 * day + 1000);                  // from now on tokens count double
    WinFeastLevels(easter, {4, 5, 6, 7, 8, 9, 10, 11, 12});
    EXPECT_EQ(claimed(), "12 of 12 levels, eggs 234, 210 tokens");
    EXPECT_FALSE(easter.CanPlay());
    EXPECT_EQ(BuyAffordablePhotos(easter), "22001! 22002! 22003! 22004 22005! ") << "the tokens from the eggs must suffice";
    EXPECT_TRUE(easter.IsShown()) << "the coupon can still bring something";
}

TEST_F(CollectionTest, TokensNeverCountDoubleWithoutAStartTime) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter", {{R"("OpenTime":432000)", R"("OpenTime":-1)"}});
    SetTime(noon + 6 * day);
    EXPECT_EQ(easter.GetMultiplier(), 1);
}

TEST_F(CollectionTest, TheGoldenCouponAddsAPresentToEachPhoto) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    Order order{.ShopItemId = 106, .OfferId = easter.ActivityId(), .Rewards = {{DiamondReward, 160}, {BillReward, 200}}};
    ASSERT_TRUE(easter.Buy(22001));
    EXPECT_FALSE(easter.ClaimGoldenReward(22001)) << "the coupon isn't paid for";
    Orders::Instance().GiveFree(order);
    Play(0.5f);
    Pictures("easter-coupon-came");
    Tap("Notice/__Panel/OkButton");
    EXPECT_FALSE(easter.ClaimGoldenReward(22002)) << "the photo is missing";

    const char* gift = "CommonGetRewardNew/Button";
    ASSERT_TRUE(CollectionMainUIController::Open(easter, "lobby"));
    Until([&] { return CanTap(gift); });
    Pictures("easter-gift");
    Play(0.5f);
    Tap("CommonGetRewardNew/Shade");
    Until([] { return !UIManager::Instance().GetUIWindow("Common/CommonGetRewardNew"); });
    Tap(*At("CollectionMainUI").FindBelow("Golden"));
    Play(0.7f);
    Pictures("easter-present");
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Collection/PresentUI"));
    Play(2);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Collection/PresentUI"));
    EXPECT_FALSE(easter.ClaimGoldenReward(22001)) << "it has been claimed";

    RewardList earned = GiftsForPhotos(easter).front();
    EXPECT_EQ(Balance(), Sum({earned, {{DiamondReward, 60}}}));
    Orders::Instance().GiveFree(order);              // a second payment, and one that comes too late, bring all at once
    EXPECT_EQ(Balance(), Sum({earned, {{DiamondReward, 220}, {BillReward, 200}}}));
    SetTime(noon + 13 * day);
    order.OfferId = "another season";
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Balance(), Sum({earned, {{DiamondReward, 380}, {BillReward, 400}}}));
}

// A whole year: each season comes when the last one is over. A player who collects everything has six complete albums, even when no
// season runs any more and no server answers.
TEST_F(CollectionTest, SevenSeasonsLeaveSixAlbums) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
    albums.Init();
    Save().MaxLevel = 1020;
    constexpr std::pair<const char*, EActivityType> year[] = {
        {"collection", EActivityType::OPS_EVENT_TYPE_THANKS_GIVING}, {"halloween", EActivityType::OPS_EVENT_TYPE_HALLOWEEN_CANDY},
        {"snow", EActivityType::OPS_EVENT_TYPE_XMAS_SNOW},           {"valentine", EActivityType::OPS_EVENT_TYPE_VALENTINE},
        {"spring", EActivityType::OPS_EVENT_TYPE_SPRING},            {"easter", EActivityType::OPS_EVENT_TYPE_EASTER},
        {"picnic", EActivityType::OPS_EVENT_TYPE_SPRINGPICNIC}};
    const std::string calendar = "seasons/activities/";
    Files::MakeFolders(folder + "/" + calendar);
    for (auto& [file, type] : year) std::filesystem::copy_file("server/" + calendar + file + ".json", folder + "/" + calendar + file + ".json");
    Load();
    for (int fortnight = 0; auto& [file, type] : year) {
        SCOPED_TRACE(file);
        SetTime(noon + (fortnight++ * 14 + 1) * day);
        Load();
        CollectionEvent& season = dynamic_cast<CollectionEvent&>(ActivityRegistry::Find(type)());
        Await([&] {
            ActivityModel::Instance().CheckActivityResState();
            season.UpdateState();
            return season.IsActivityOpened();
        });
        EXPECT_EQ(season.ActivityType(), type);
        if (type == EActivityType::OPS_EVENT_TYPE_HALLOWEEN_CANDY) continue;   // it has boxes instead of photos
        Give(season, 400);
        BuyAffordablePhotos(season);
        const GalleryActivityModel* album = season.GetGalleryActivityModel();
        ASSERT_TRUE(album);
        EXPECT_EQ(albums.MyCardsCount(album), static_cast<int>(album->Cards.size()));
    }

    Fixture::Restart();                              // from here on without a server
    Clock::Instance().SetUtc(noon + 465 * day);
    GalleryConfigManager::Instance().InitActivityConfigs();
    GalleryActivityModelManager& kept = GalleryActivityModelManager::Instance();
    kept.Init();
    EXPECT_EQ(std::ranges::count_if(
                  kept.Models(), [&](auto* album) { return kept.MyCardsCount(album) == static_cast<int>(album->Cards.size()); }),
              6);
}

// The player has earned the eggs, but never came to open them.
TEST_F(CollectionTest, ReadyEggsArePaidAfterTheFeast) {
    auto& easter = StartSeason<Easter2020ActivityModel>(
        "easter", {{R"("RewardCount":[75],"RewardCard":-1)", R"("RewardCount":[75],"RewardCard":22003)"}});
    LevelCollection level;
    for (level.ActivityLevelId = 1; level.ActivityLevelId <= 7; ++level.ActivityLevelId) easter.OnGameWin(level);
    ASSERT_TRUE(easter.ClaimLevelPassBonus(1));
    EXPECT_TRUE(easter.TakeLeftovers().Empty()) << "the feast still runs";
    int64_t end = easter.RewardEndTime();
    Restart();
    SeasonFixture::SetUp();
    SetTime(end + day);
    Load();
    RewardList late = Easter2020ActivityModel::Instance().TakeLeftovers();
    EXPECT_EQ(late[200], 75) << "from the second egg";
    EXPECT_TRUE(GalleryActivityModelManager::Instance().IsMyCard(22003)) << "the egg's photo";
    EXPECT_TRUE(Easter2020ActivityModel::Instance().TakeLeftovers().Empty());
}

// New tables may come while the game runs; the loading screen then reads all of them again.
TEST_F(CollectionTest, AFeastsKitchenReloadsItsTables) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    std::shared_ptr<const MapConfigSet> held = easter.Restaurant()->Tables();
    EXPECT_EQ(easter.Restaurant()->Tables(), held);
    ActivityRestaurant::InitConfigs();
    EXPECT_NE(easter.Restaurant()->Tables(), held);
    EXPECT_EQ(easter.GetMaxLevelCount(), 12);
}

TEST_F(CollectionTest, APhotoWithoutAPresentIsNoPrize) {
    auto& easter = StartSeason<Easter2020ActivityModel>(
        "easter", {{R"("GoldenTicketRewardType":[101],"GoldenTicketRewardCount":[60])", R"("Desc":"")"}});
    ASSERT_TRUE(easter.Buy(22001));
    while (easter.TakeGift()) continue;
    Orders::Instance().GiveFree({.ShopItemId = 106, .OfferId = easter.ActivityId()});
    EXPECT_TRUE(easter.HasCoupon());
    EXPECT_FALSE(easter.HasPrize());
}

// The coupon could no longer be used.
TEST_F(CollectionTest, ACouponForAnEndedFeastPaysAtOnce) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    Publish("activities/easter", {{R"("subType": "Easter")", R"("subType": "Easter", "ended": true)"}});
    Load();
    ASSERT_FALSE(easter.IsShown());
    Orders::Instance().GiveFree({.ShopItemId = 106, .OfferId = easter.ActivityId(), .Rewards = {{DiamondReward, 160}, {BillReward, 200}}});
    EXPECT_EQ(Balance(), "160 gems, 200 bills");
}

// The player has paid for the presents, but has collected none of them in time.
struct CouponAfterTheFeastTest : CollectionTest, testing::WithParamInterface<std::pair<const char*, int>> {};
TEST_P(CouponAfterTheFeastTest, PaysWhatItOwesOnce) {
    auto [fate, days] = GetParam();
    auto visit = [] { CheckSteps::Run(CheckPlace::CheckSeasonPrize); };
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    ASSERT_TRUE(easter.Buy(22001));
    Orders::Instance().GiveFree({.ShopItemId = 106, .OfferId = easter.ActivityId(), .Rewards = {{DiamondReward, 160}}});
    visit();
    RewardList gift = GiftsForPhotos(easter).front();
    EXPECT_EQ(Balance(), Sum({gift})) << "the present can still be collected";

    Restart();
    SetUp();
    GalleryConfigManager::Instance().InitActivityConfigs();
    if (fate == std::string("ended")) Publish("activities/easter", {{R"("subType": "Easter")", R"("subType": "Easter", "ended": true)"}});
    if (fate == std::string("unlisted")) std::filesystem::remove(folder + "/seasons/activities/easter.json");
    SetTime(noon + days * day);
    visit();
    EXPECT_EQ(Balance(), Sum({gift})) << "the server hasn't said yet that the feast is over";
    Load();
    for (int i = 0; i < 2; ++i) visit();
    EXPECT_EQ(Balance(), Sum({gift, {{DiamondReward, 60}}}));
}
INSTANTIATE_TEST_SUITE_P(Fates, CouponAfterTheFeastTest,
                         testing::Values(std::pair("over", 13), std::pair("ended", 1), std::pair("unlisted", 1), std::pair("next year", 200)));

// An order whose note was lost says only what was bought.
TEST_F(CollectionTest, ACouponOrderWithoutDetailsCountsForTheCurrentFeast) {
    auto& easter = StartSeason<Easter2020ActivityModel>("easter");
    Orders::Instance().GiveFree({.ShopItemId = 106});
    EXPECT_TRUE(easter.HasCoupon());
}

// Each season of the server: its files can be fetched, its street has its own look, and its first photo can be bought at once.
class EachSeasonTest : public CollectionTest, public testing::WithParamInterface<std::string> {
public:
    static std::vector<std::string> WithPhotos() {
        const std::string folder = "server/seasons/activities/";
        std::vector<std::string> seasons;
        for (const FileEntry& file : Files::List(folder)) {
            bool sells = Files::Read(folder + file.name)->find("\"RedeemPrice\"") != std::string::npos;
            if (sells && file.name != "bells.json") seasons.push_back(file.name.substr(0, file.name.rfind('.')));   // sells decorations
        }
        return seasons;
    }
};

TEST_P(EachSeasonTest, CanBePlayed) {
    const std::string& season = GetParam();
    auto file = JsonDocument::Parse(*Files::Read("server/seasons/activities/" + season + ".json"));
    auto type = ToActivityType(file ? (*file)["type"].Text() : "");
    ASSERT_TRUE(type) << season << ".json cannot be read, or its \"type\" is unknown";
    WorldGuideManager::Instance().StopAllGuide();
    CollectionEvent& event = dynamic_cast<CollectionEvent&>(ActivityRegistry::Find(*type)());
    const size_t albums = (*file)["config"].IsList() ? (*file)["config"].Size() : 1;
    for (size_t run = 0; run < albums; ++run) {      // each has an album of its own
        SetTime(noon + static_cast<int64_t>(run) * 200 * day);   // by then it comes again, however many seasons take turns
        StartSeason(season.c_str(), event);
        ASSERT_TRUE(event.IsActivityOpened());
        ASSERT_TRUE(CollectionMainUIController::Open(event, "lobby"));
        Play(1);
        Picture(fmt::format("season-{}-{}.png", season, run + 1));
        ASSERT_TRUE(event.GetCardCanBuy());
        ASSERT_TRUE(CollectionCardUIController::Open(event, event.GetCardCanBuy()->CardID));
        Play(0.5f);
        Tap("CollectionCardUI/__Panel/BuyButton");
        Play(2);
        Picture(fmt::format("season-{}-{}-photo.png", season, run + 1));
        EXPECT_FALSE(At("CollectionCardUI/__Panel/Dark").Active()) << "the photo should be in its album";
        EXPECT_EQ(event.MyCardsCount(), 1);
        UIManager::Instance().CloseAllWindows();
    }
}
INSTANTIATE_TEST_SUITE_P(Seasons, EachSeasonTest, testing::ValuesIn(EachSeasonTest::WithPhotos()),
                         [](const auto& info) { return info.param; });

}  // namespace
