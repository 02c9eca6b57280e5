/*
 * Plays whole seasons of the battle pass with a movable clock, a published season file and a
 * simulated shop, and compares what the player gets with what the tables promise. SetUp publishes
 * and loads the season; from its start, tests go on with SetTime in the running game, or with
 * RestartAt, which begins again from the save. PlayToday and Buy bring coins and tickets, ClaimAll
 * collects presents, and PromisedRewards works out the same sum from the tables. Both sums pass
 * through Kind, so that random boosts can be compared. BattlePassSeasonTest sends several kinds of
 * player through one common season.
 */
#include "game/activity/battle_pass/BattlePassActivityModel.h"

#include "engine/data/Preferences.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleData.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/core/Ratio.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelPrize.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageManager.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/guide/GuideHole.h"

namespace {

using RewardState = BattlePassActivityModel::RewardState;
using State = ActivityEntity::State;

class BattlePassTest : public SeasonFixture {
protected:
    // Shop items: the golden ticket, and the bag that holds a ticket together with coins.
    static constexpr int ticket = 491, gift = 495;
    // The values are part of the names of the sheet's buttons: Pay is Choice1, NextStart is
    // Choice4. With NextStart the purchase arrives after the next restart.
    enum Answer { Pay = 1, NextStart = 4 };              // choices on the simulated shop's sheet

    void SetUp() override {
        SeasonFixture::SetUp();
        // Level 1014 is the one that opens the pass, so the season admits this player at once.
        Save().MaxLevel = 1014;
        Publish("activities/battlepass", {{R"("25d")", R"("28d")"}, {R"("3d")", R"("2d")"}, {R"(304,"value":"2")", R"(304,"value":"5")"}});   // a last call of five days
        Load();
        Frames(2);
        // Taken once, from the first season. Days are counted from here even after restarts, when
        // Pass().StartTime() may belong to a later season.
        begin = Pass().StartTime();
    }
    // The player quits the game, and comes back at this time.
    void RestartAt(int64_t time) {
        Restart();
        // The base's SetUp and not this class's: that would publish the season again and overwrite
        // the saved level, begin and the like.
        SeasonFixture::SetUp();
        SetTime(time);
        Load();
        Frames(2);
    }
    static BattlePassActivityModel& Pass() { return BattlePassActivityModel::Instance(); }
    static int Gems() { return DiamondModel::Instance().DiamondNumber(); }
    // Waits for the shop's sheet, taps one answer and lets the purchase go through. The sheet must
    // have been asked for just before.
    void Buy(Answer answer) {
        Play(0.1f);
        Tap(fmt::format("AwaySheet/Panel/List/Content/Choice{}", static_cast<int>(answer)));
        Play(0.2f);
    }
    // Ten minutes of play: five levels. Three levels of ten are hard.
    void PlayToday(int levels = 5) {
        // Since won is kept from day to day, no level is played twice: the first day brings 1015
        // to 1019, the next goes on with 1020.
        for (int i = 0; i < levels; ++i, ++won) {
            // Coins and level are booked separately, as after a real victory: first the coins,
            // then the level that paid them.
            Pass().AddCoin(Pass().GetRealLevelRewards(1015 + won, won % 10 == 3 || won % 10 == 6 || won % 10 == 8));
            Pass().AddGameLevel(1015 + won);
        }
    }
    // A std::map compares by content whatever the order in which the rewards were gathered.
    static std::map<int, int> Sorted(const RewardList& rewards) { return {rewards.begin(), rewards.end()}; }
    // A surprise is one of the boosts, 1 to 13, which are worth about the same: here all are counted as 2.
    static int Kind(int reward) { return reward < 14 ? 2 : reward; }
    // Tries both tracks of each level, from 0 to the last. What is not reached, not paid for or
    // already claimed adds nothing, so it can be called at any time.
    static RewardList ClaimAll() {
        RewardList all;
        for (int level = 0; level <= Pass().maxLevel(); ++level)
            for (bool gold : {false, true})
                for (auto& [id, count] : Pass().ClaimRewards(level, gold)) all[Kind(id)] += count;
        return all;
    }
    // The expected sum for a player who is at level `below`: a level's present is due once the
    // level is completed, so level 29 promises the rows up to 28.
    static RewardList PromisedRewards(int below, bool gold) {
        RewardList all;
        for (const BattlePassRewardsConfig& row : Pass().config().rewards) {
            if (row.Level >= below) continue;
            // A positive reward is an item; otherwise it names a chest, whose contents are looked
            // up. Counting range.least is right only for chests with fixed amounts.
            auto [reward, count] = Pass().GetReward(row, gold);
            if (reward > 0) all[Kind(reward)] += count;
            else for (auto& [id, range] : Pass().GetRewardsPair(reward)) all[Kind(id)] += range.least;
        }
        return all;
    }
    int64_t begin = 0;
    // Levels won so far, over all days of a test.
    int won = 0;
};

// Ten minutes of play a day lead to the 28th present, with or without the ticket, however often the player quits the game.
TEST_F(BattlePassTest, TenMinutesADayLeadToLevel29) {
    ASSERT_EQ(Pass().state(), State::Running);
    // One present is there before the first level is played, so claiming starts before the loop.
    RewardList got = ClaimAll();
    for (int today = 0; today < 28; ++today) {
        // Days 5, 14 and 23 begin with a restart, the last of them on a lucky day, so the double
        // rate must survive it.
        if (today % 9 == 5) RestartAt(begin + today * day + 1000);
        else SetTime(begin + today * day + 1000);
        EXPECT_EQ(Pass().luckyDaysRewardRate(), today == 10 || today == 23 ? 2 : 1) << today;
        // One level on the third day and five on each of the 25 after it make 126 levels.
        if (today > 1) PlayToday(today == 2 ? 1 : 5);    // the fourteenth won level opens the pass
        for (auto& [id, count] : ClaimAll()) got[id] += count;
    }
    EXPECT_EQ(Pass().currentLevel(), 29);
    EXPECT_EQ(Sorted(got), Sorted(PromisedRewards(29, false)));
    // Everything is put into one currency: 25 of item 200 count as one gem, a banknote as two and
    // a boost as nine.
    double worth = got[DiamondReward] + got[200] / 25.0 + got[BillReward] * 2 + got[2] * 9;   // in gems, with everything else converted
    // Divided by the 30 days of a month, though the season is shorter; between 5.5 and 6.5 is
    // accepted.
    EXPECT_NEAR(worth / 30, 6, 0.5) << "gems per day of a month";
    EXPECT_EQ(EnergyModel::Instance().ExtraMaxEnergy(), 0);

    // The ticket also brings the golden presents of the levels already reached.
    int gems = Gems(), bills = BillModel::Instance().BillNumber();
    Orders::Instance().GiveFree({.ShopItemId = ticket});
    EXPECT_EQ(EnergyModel::Instance().ExtraMaxEnergy(), 2);
    RewardList golden = ClaimAll();
    EXPECT_EQ(Sorted(golden), Sorted(PromisedRewards(29, true)));
    // The difference must match the golden presents alone, so the ticket itself brings no gems.
    EXPECT_EQ(Gems() - gems, golden[DiamondReward]);
    EXPECT_EQ(BillModel::Instance().BillNumber() - bills, golden[BillReward]);

    // In the reward period levels bring no coins, but bought coins still lead to the last level.
    RestartAt(Pass().EndTime() + 1000);
    ASSERT_EQ(Pass().state(), State::Reward);
    // The additional energy ends with the running season, although the ticket is still held and
    // its presents can be claimed.
    EXPECT_EQ(EnergyModel::Instance().ExtraMaxEnergy(), 0);
    EXPECT_TRUE(Pass().goldenTicketState());
    EXPECT_FALSE(Pass().hasUnclaimedReward());
    Orders::Instance().GiveFree({.ShopItemId = 494});
    EXPECT_EQ(Pass().currentLevel(), 31);
    EXPECT_TRUE(Pass().hasUnclaimedReward());
    RewardList last = ClaimAll();
    // The last level's present is one of two outfits.
    EXPECT_TRUE(last.Find(401) || last.Find(402));
    int left = Pass().currentCoins();
    EXPECT_GT(left, 100) << "bought coins must never be cut";
    EXPECT_EQ(Pass().ClaimGoldenChestReward()[BillReward], 5);
    // A golden chest takes 100 coins and leaves the rest in the bar.
    EXPECT_EQ(Pass().currentCoins(), left - 100);
    // The box turns what is left into one gem per full 100 and empties the bar: of 250 coins it
    // would make 2 gems, and the other 50 are gone.
    EXPECT_EQ(Pass().ClaimCoinBox()[DiamondReward], (left - 100) / 100);
    EXPECT_EQ(Pass().currentCoins(), 0);

    // Asked before the restart, RewardEndTime still belongs to the old season, so this moment lies
    // in the next one.
    RestartAt(Pass().RewardEndTime() + 1000);            // the next season has begun
    EXPECT_EQ(Pass().state(), State::Running);
    EXPECT_EQ(Pass().currentLevel(), 1);
    EXPECT_FALSE(Pass().goldenTicketState());
    // Everything had been claimed, so nothing of the old season may be paid again.
    EXPECT_TRUE(Pass().TakeLeftovers().Empty());
}

TEST_F(BattlePassTest, CoinsRaiseLevels) {
    // Here coins are those in the current level's bar, not the total since the season's start.
    struct Case {
        const char* what;
        int level, coins, count;
        bool bought;
        int levelAfter, coinsAfter;
    };
    // From level 10 with 30 coins, 200 more make 230; levels 10 and 11 cost 180 together, which
    // leaves 50 at level 12. Level 30 costs 210, so 200 + 250 leaves 240 at level 31. That is more
    // than its bar of 100: won coins are cut only if the player was there already.
    for (const Case& each : std::vector<Case>{
             {"within a level", 1, 0, 20, false, 1, 20},
             {"over two levels of different price", 10, 30, 200, false, 12, 50},
             {"to the last level", 30, 200, 250, false, 31, 240},
             {"won coins only fill the last bar", 31, 80, 50, false, 31, 100},
             {"at a full bar, won coins are lost", 31, 100, 50, false, 31, 100},
             {"bought coins are kept beyond it", 31, 80, 500, true, 31, 580},
             {"nothing", 3, 10, 0, true, 3, 10},
         }) {
        SCOPED_TRACE(each.what);
        StorageCookBattlePassActivity& record = *Pass().storage();
        record.Level = each.level;
        record.Coins = each.coins;
        // Both ways of adding coins return the number of levels gained, 0 if the bar has only
        // filled further.
        EXPECT_EQ(each.bought ? Pass().BuyCoins(each.count) : Pass().AddCoin(each.count), each.levelAfter - each.level);
        EXPECT_EQ(Pass().currentLevel(), each.levelAfter);
        EXPECT_EQ(Pass().currentCoins(), each.coinsAfter);
    }
}

// The level that opens the pass already promises coins, but the season admits the player only a moment after it is won.
TEST_F(BattlePassTest, TheLevelThatUnlocksThePassPaysCoins) {
    // Takes back the admission that SetUp brought about, so that the pass is closed again.
    Pass().storage()->Valid = 0;
    Save().MaxLevel = 1013;
    Pass().UpdateState();
    ASSERT_EQ(Pass().state(), State::Closed);
    // UpdateState is not called after this, so the pass still counts as closed when the coins
    // arrive, and has to accept them nevertheless.
    Save().MaxLevel = 1014;
    Pass().AddCoin(40);
    Pass().AddGameLevel(1014);
    EXPECT_EQ(Pass().currentCoins(), 40);
    EXPECT_TRUE(Pass().storage()->Levels.Contains(1014));
}

// Two boosts look different for players with the ticket, and they may have more energy.
TEST_F(BattlePassTest, AnotherSaveHasItsOwnTicket) {
    Image& icon = UIRoot::Instance().mRoot().Make("Icon").Add<Image>();
    auto looksGolden = [&](int boost) {
        // With the ticket, the boost's picture comes from the pass's own atlas.
        CommonUtils::SetRewardIconAndCount(icon, nullptr, boost, 1);
        return icon.SpriteName().starts_with(Pass().atlasPath());
    };
    // The first save is without the ticket and the second with it, so that a bool can choose
    // between them.
    std::string saves[2] = {StorageManager::Instance().ToJson()};
    Orders::Instance().GiveFree({.ShopItemId = ticket});
    saves[1] = StorageManager::Instance().ToJson();
    // There and back again, so that a ticket remembered from the former save would show in either
    // direction.
    for (bool golden : {false, true, false}) {
        ASSERT_TRUE(StorageManager::Instance().Replace(saves[golden], 7));
        ActivityModel::Instance().Forget();
        for (int boost : {4, 5}) EXPECT_EQ(looksGolden(boost), golden) << boost;
        EXPECT_EQ(EnergyModel::Instance().ExtraMaxEnergy(), golden ? 2 : 0);
    }
}

// The tables of the season's file, with changes.
std::string Tables(const std::vector<std::pair<std::string, std::string>>& changes = {}) {
    // Keeps what follows "config": , which is 10 characters long, and cuts the closing brace of
    // the object around it.
    std::string text = Files::Read("server/seasons/activities/battlepass.json").value();
    text = text.substr(text.find("\"config\": ") + 10);
    text.resize(text.rfind('}'));
    // Changes the first place where the text occurs. If it does not occur, find gives npos and
    // replace throws, so a stale change cannot go unnoticed.
    for (auto& [from, to] : changes) text.replace(text.find(from), from.size(), to);
    return text;
}

TEST_F(BattlePassTest, AChestHoldsWhatItShows) {
    ASSERT_TRUE(BattlePassConfigManager::Instance().Initialize(Tables({
        {R"("rewards":[2,1,3,6],"weights":[50,25,20,5],"count":[1])", R"("rewards":[1,2],"weights":[100,100],"count":[2,3])"}})));
    // Chests have negative numbers; this one holds the gems and the surprise changed above.
    auto shown = Pass().GetRewardsPair(-2);
    ASSERT_EQ(shown.size(), 2u);
    // Both ends of the range in one number: from 2 to 3 gives 2 * 10 + 3 = 23.
    EXPECT_EQ(shown[1].second.least * 10 + shown[1].second.most, 23);
    std::set<int> surprises;
    for (int i = 0; i < 40; ++i) {
        // Level 6 has completed level 5, and clearing the claimed list lets the same chest be
        // opened again in each round.
        Pass().storage()->Level = 6;
        Pass().storage()->ClaimedRewards.Clear();
        RewardList got = Pass().ClaimRewards(5, false);
        ASSERT_EQ(got.Size(), 2u);
        EXPECT_EQ(got[DiamondReward], 3);
        // With the gems gone, the one entry left is the surprise.
        got.Erase(DiamondReward);
        auto& [id, count] = *got.begin();
        EXPECT_TRUE(count == 2 || count == 3) << count;
        surprises.insert(id);
    }
    // Both boosts weigh the same, so the chance that 40 draws miss one of them is 2 / 2^40.
    EXPECT_EQ(surprises, (std::set{1, 2}));
}

// The next season has the same last presents, so the player may already own them.
TEST_F(BattlePassTest, OwnedClothesBecomeBanknotes) {
    // The clothes must be known and the player must have a chef before an outfit can be owned.
    DollConfigManager::InitConfig();
    Save().RoleData.CreatedTime = 1;
    Save().RoleData.Gender = static_cast<int>(Gender::Female);
    const BattlePassRewardsConfig& last = *Pass().config().RewardsOf(Pass().maxLevel());
    for (bool gold : {false, true}) {
        auto [id, count] = Pass().GetReward(last, gold);
        // Not owned yet, the present is still what the table says; after AddReward the same
        // question must give banknotes.
        EXPECT_EQ(id, Pass().GetRewardId(last, gold));
        CommonUtils::AddReward(id, count, {ItemChangeReason::VavorevPassGetReward}, false, false);
        EXPECT_EQ(Pass().GetReward(last, gold), std::pair(BillReward, gold ? 60 : 25));
    }
}

TEST_F(BattlePassTest, GoldenChestsAreShownInTurn) {
    BattlePassWindows::ShowGoldenChests(UIRoot::Instance().mRoot());
    Node& things = *At("TipReward").FindBelow("Rewards");
    // There are three chests, so the fourth amount is the first one again.
    for (const char* amount : {"x5", "x250", "x1", "x5"}) {
        // A chest is shown for two seconds. Looking after one second meets it fully visible,
        // between fading in and out.
        Play(1);
        EXPECT_EQ(things.GetAllBelow<Label>(false).front()->Text(), amount);
        EXPECT_EQ(CanvasGroup::AlphaOf(things), 1);
        Play(1);
    }
}

TEST_F(BattlePassTest, EachBundleReachesTheNextLevel) {
    // Adds up the prices of the levels passed, so coins is the total of a player who has just
    // reached the level and has an empty bar. The increment reads the old level's price before it
    // moves on.
    for (int level = 1, coins = 0; level <= Pass().maxLevel(); coins += Pass().GetLevelUpCoins(level++)) {
        auto* sold = Pass().config().BundleAt(1, coins);
        ASSERT_TRUE(sold);
        // With an empty bar the full price is missing, so the first bundle on offer must cover it
        // alone.
        EXPECT_GE(sold->RewardCoins, Pass().GetLevelUpCoins(level)) << level;
    }
}

// The player gets the largest bag, and only once.
TEST_F(BattlePassTest, PlayersBeyondAllRangesGetTheLargestBag) {
    // The last range now ends at 2000, which leaves a player with 2100 coins outside all of them.
    ASSERT_TRUE(BattlePassConfigManager::Instance().Initialize(
        Tables({{R"("id":13,"coinRange":[1800,1000000])", R"("id":13,"coinRange":[1800,2000])"}})));
    Pass().BuyCoins(2100);
    Orders::Instance().GiveFree({.ShopItemId = gift});
    // The largest bag holds 1250 coins: 2100 + 1250 = 3350. A second bag would show here too.
    EXPECT_EQ(Pass().totalCoins(), 3350);
    EXPECT_EQ(Save().BuyBattlePassGift, 1);
}

// The bag's window says "-60%", or "-40%" to players who have the ticket.
TEST_F(BattlePassTest, TheBagSavesWhatItSays) {
    auto price = [](int item) { return GameConfigManager::Instance().GetShopConfig(item)->Price; };
    for (const BattlePassBundlesConfig& bag : Pass().config().bundles) {
        if (!bag.IsGift()) continue;
        // The bundle that the same player would be offered instead; its price per coin is the
        // measure for the bag's coins.
        const BattlePassBundlesConfig& sold = *Pass().config().BundleAt(1, bag.CoinRange[0]);
        bool withTicket = bag.Id < 17;
        // What the contents cost when bought one by one. If that is 10 and the bag costs 4, the
        // bag saves 0.6.
        float alone = price(sold.ShopItemId) * Ratio(bag.RewardCoins, sold.RewardCoins) + (withTicket ? price(ticket) : 0);
        EXPECT_NEAR(1 - price(bag.ShopItemId) / alone, withTicket ? 0.6f : 0.4f, 0.02f) << bag.Id;
    }
}

TEST_F(BattlePassTest, ChestsWithoutAPriceCostWhatTheLastLevelsDo) {
    // Without its own row, level 31 falls back to the 210 of level 30; with it, a chest costs 100.
    ASSERT_TRUE(BattlePassConfigManager::Instance().Initialize(Tables({{",\n  {\"level\":31,\"coins\":100}", ""}})));
    EXPECT_EQ(Pass().GetLevelUpCoins(Pass().maxLevel() + 1), 210);
}

TEST_F(BattlePassTest, ASeasonThatCouldNotPayIsRejected) {
    // In turn: a level without a row, an unknown item, the smallest int, whose negative does not
    // fit into an int, a chest that costs nothing, an item sold twice, and a chest with nothing in
    // it.
    for (const auto& [from, to] : std::vector<std::pair<std::string, std::string>>{
             {R"({"level":5,"freeReward")", R"({"level":55,"freeReward")"},
             {R"("level":2,"freeReward":[601])", R"("level":2,"freeReward":[999999])"},
             {R"("level":2,"freeReward":[601])", R"("level":2,"freeReward":[-2147483648])"},
             {R"({"level":31,"coins":100})", R"({"level":31,"coins":0})"},
             {R"("shopItemId":493)", R"("shopItemId":492)"},
             {R"("rewardId":[200,601,101],"rewardNum":[20,1,1],"rewardWeight":[70,25,5])", R"("rewardId":[],"rewardNum":[],"rewardWeight":[])"},
         }) {
        SCOPED_TRACE(to);
        ExpectLog(testing::HasSubstr("battle pass"));
        EXPECT_FALSE(BattlePassConfigManager::Instance().Initialize(Tables({{from, to}})));
        // Tables that are refused must leave those loaded before in force.
        EXPECT_EQ(Pass().maxLevel(), 30);
    }
}

// The player quits the game in each state of a season, has its windows open when it ends, pays late and comes back too late. In the
// end they must get everything that they have reached and paid for, exactly once.
struct Scenario {
    const char* name;
    // When the ticket is paid. On the first day that happens at once; in the second case its
    // window is opened during the season and used after the end; in the last it is ordered in the
    // season and arrives only after the reward period.
    enum { None, FirstDay, WhenItHasEnded, WhenAllIsOver } Ticket;
    bool Coins;                                          // the player also buys coins, up to the last level
};

class BattlePassSeasonTest : public BattlePassTest, public testing::WithParamInterface<Scenario> {
protected:
    // How much the player owns of everything that the pass brings.
    static std::map<int, int> Owned() {
        std::map<int, int> owned;
        for (int id : {DiamondReward, 200, BillReward, 1, 2, 3, 6}) {
            int held = 0;
            // Changes the amount by 0, which leaves the save alone and reports what is held. The
            // boosts fall together under one Kind.
            CommonUtils::ItemDifference(id, 0, held);
            owned[Kind(id)] += held;
        }
        return owned;
    }
};

TEST_P(BattlePassSeasonTest, PaysEverythingOnce) {
    // Within this test, ticket is the scenario's choice and hides the shop item of the same name.
    const auto& [name, ticket, coins] = GetParam();
    SCOPED_TRACE(name);
    // Starts from what the player already owns, so the final comparison can be between whole
    // holdings.
    std::map<int, int> expected = Owned();
    for (int today = 0; today < 28; ++today) {
        if (today % 9 == 5) RestartAt(begin + today * day + 1000);
        else SetTime(begin + today * day + 1000);
        if (today == 0 && ticket == Scenario::FirstDay) {
            Pass().BuyGoldenTicket();
            Buy(Pay);
            EXPECT_TRUE(Pass().goldenTicketState());
        }
        if (today > 1) PlayToday();
        // Claims now and then, on days 2, 7, 12 and so on, so that some presents are taken by hand
        // and others are left for the payout.
        if (today % 5 == 2) ClaimAll();
    }
    if (coins) Pass().BuyCoins(1000);
    EXPECT_EQ(Pass().currentLevel(), coins ? 31 : 29);
    for (bool gold : {false, true})
        if (!gold || ticket != Scenario::None)
            for (auto& [id, count] : PromisedRewards(Pass().currentLevel(), gold)) expected[id] += count;
    if (coins) expected[BillReward] += Pass().currentCoins() / 100 * 5;   // one chest for each 100
    // Owned does not count clothes. The outfit is therefore taken out of the sum and checked by
    // itself at the end; adding the two results makes sure that both numbers are erased.
    bool outfit = expected.erase(401) + expected.erase(402) > 0;
    for (int id : {411, 412}) expected.erase(id);

    // The window stays open while the clock passes the season's end, since the change has to reach
    // it there.
    ASSERT_TRUE(BattlePassMainUIController::Open());
    if (ticket == Scenario::WhenItHasEnded) BattlePassWindows::OfferTicket();
    if (ticket == Scenario::WhenAllIsOver) {
        Pass().BuyGoldenTicket();
        // Ordered while the season still runs, but not paid before the next start.
        Buy(NextStart);
    }
    SetTime(Pass().EndTime() + 1000);
    Play(1);
    if (ticket == Scenario::WhenItHasEnded) {
        Tap("BattlePassPurchaseUI/__Panel/PurchaseButton");
        Buy(Pay);
        EXPECT_TRUE(Pass().goldenTicketState());
    }
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("BattlePass/BattlePassMainUI")) << "rewards can still be claimed";

    // A restart here would already deliver the waiting ticket, so that scenario stays in the
    // running game.
    if (ticket != Scenario::WhenAllIsOver) RestartAt(Pass().EndTime() + day);
    ASSERT_EQ(Pass().state(), State::Reward);
    BattlePassMainUIController::Open();
    // Now the reward period ends under an open window, which must close by itself and leave
    // nothing to claim.
    SetTime(Pass().RewardEndTime() + 1000);
    Play(0.5f);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("BattlePass/BattlePassMainUI"));
    EXPECT_TRUE(ClaimAll().Empty());

    RestartAt(Pass().RewardEndTime() + 5 * day);
    DollConfigManager::InitConfig();                     // as in the game, where both exist from the start
    Orders::Instance();
    // Gives a late order time to arrive before the leftovers are asked for.
    Play(1.5f);
    Pass().TakeLeftovers();
    EXPECT_EQ(Owned(), expected);
    // The bool stands for 1 or 0 outfits.
    EXPECT_EQ(Save().RoleData.OwnedSuit.Size(), outfit);
    EXPECT_TRUE(Pass().TakeLeftovers().Empty());
    EXPECT_FALSE(Pass().goldenTicketState()) << "the next season has a ticket of its own";
}

// The tests are named by their index because the descriptions contain spaces and commas, which
// test names may not.
INSTANTIATE_TEST_SUITE_P(Scenarios, BattlePassSeasonTest,
                         testing::Values(Scenario{"without ticket", Scenario::None, false},
                                         Scenario{"without ticket, with coins", Scenario::None, true},
                                         Scenario{"ticket on the first day", Scenario::FirstDay, true},
                                         Scenario{"ticket when it has ended", Scenario::WhenItHasEnded, true},
                                         Scenario{"ticket when all is over", Scenario::WhenAllIsOver, false}),
                         [](const auto& scenario) { return std::to_string(scenario.index); });

// However late the ticket is paid, it brings the presents of the levels reached when it was ordered, even if everything else of that
// season was paid out long ago.
TEST_F(BattlePassTest, ALateTicketCountsForItsOwnSeason) {
    // The first three levels cost 60 each, so 200 coins lead to level 4 and leave 20.
    Pass().BuyCoins(200);
    ASSERT_EQ(Pass().currentLevel(), 4);
    Pass().BuyGoldenTicket();
    Buy(NextStart);
    EXPECT_FALSE(Pass().goldenTicketState());
    Pass().BuyGoldenTicket();
    Play(0.3f);
    EXPECT_FALSE(Scene::Instance().Find("AwaySheet")) << "a ticket is already on its way";
    RestartAt(Pass().RewardEndTime() + 1000);
    // Pays the free presents now. The amounts noted below therefore start after them, and the
    // differences show what the ticket alone brings.
    EXPECT_FALSE(Pass().TakeLeftovers().Empty());
    // Reached level 4, so the golden presents below it are due, though that season's other
    // presents are already settled.
    RewardList golden = PromisedRewards(4, true);
    int gems = Gems(), bills = BillModel::Instance().BillNumber();
    Orders::Instance();                                  // as in the game, where it exists from the start
    Play(1.5f);
    EXPECT_EQ(Gems() - gems, golden[DiamondReward]);
    EXPECT_EQ(BillModel::Instance().BillNumber() - bills, golden[BillReward]);
    EXPECT_TRUE(Pass().TakeLeftovers().Empty());
    EXPECT_FALSE(Pass().goldenTicketState()) << "this season's ticket must still be for sale";
    Orders::Instance().GiveFree({.ShopItemId = ticket});
    Orders::Instance().GiveFree({.ShopItemId = gift});
    // The bag's coins are held back together with its ticket and are not paid in part.
    EXPECT_EQ(Pass().totalCoins(), 0) << "the gift contains a ticket, which the player already has: it must wait";
}

// The player gets the coins shown beside a level's name even if the season ends before the last guest has eaten.
TEST_F(BattlePassTest, ALevelPaysItsCoinsAfterTheSeasonEnds) {
    LevelCollection level;
    level.LevelId = 1015;
    level.CopyConfig = std::make_shared<CopyConfig>();
    level.LevelResult = std::make_shared<LevelResult>(level);
    // The promise is made here, while the season runs, and is kept with the level until its result
    // is saved.
    ActivityUtils::OnLevelBegin(level);
    SetTime(Pass().EndTime() + 1000);
    ActivityUtils::SaveResult(level);
    EXPECT_EQ(Pass().totalCoins(), 20);
    ASSERT_EQ(level.LevelResult->Prizes.size(), 1u);
    EXPECT_FALSE(level.LevelResult->Prizes.front().Sprite.empty());
    // The same level begins again after the end, so there is no new promise and the total must
    // stay.
    ActivityUtils::OnLevelBegin(level);
    ActivityUtils::SaveResult(level);
    EXPECT_EQ(Pass().totalCoins(), 20) << "this level has promised nothing";
}

// Beyond the last level, won coins fill one more chest; after that, levels promise none.
TEST_F(BattlePassTest, LevelsPromiseNoCoinsForAFullBar) {
    Pass().storage()->Level = Pass().maxLevel() + 1;
    // Leaves room for 5 coins in the last bar, so the prize shrinks to 5 and then, with the bar
    // full, to 0.
    Pass().storage()->Coins = Pass().GetLevelUpCoins(Pass().currentLevel()) - 5;
    EXPECT_EQ(ActivityUtils::PrizeFor(CopyConfig()).Count, 5);
    Pass().AddCoin(5);
    EXPECT_EQ(ActivityUtils::PrizeFor(CopyConfig()).Count, 0);
}

// Unclaimed presents of a season are paid out even if no other season follows, and again if it was extended after its end.
TEST_F(BattlePassTest, LeftoversArePaidWithoutANextSeason) {
    // The pause of 200 days keeps the next season from following.
    Publish("activities/battlepass", {{"\"reward\": \"3d\"", "\"reward\": \"2d\", \"pause\": \"200d\""}});
    Load();
    Pass().BuyCoins(200);
    SetTime(Pass().RewardEndTime() + 1000);
    EXPECT_FALSE(Pass().TakeLeftovers().Empty());
    int64_t end = Pass().RewardEndTime() + 2 * day;
    // The same season comes back with later dates: it runs for another day from now and can be
    // claimed for one more. Already paid presents must not block new ones.
    ASSERT_TRUE(Pass().InitFromServerData({.ActivityId = Pass().ActivityId(), .ActivityType = Pass().ActivityType(), .StartTime = begin,
                                           .EndTime = end - day, .RewardEndTime = end, .Config = Tables()}));
    ASSERT_EQ(Pass().state(), State::Running);
    Pass().BuyCoins(200);
    for (bool over : {false, true}) {
        // Shortly before the new end nothing may be paid out yet; shortly after it, everything is.
        RestartAt(end + (over ? 1000 : -1000));          // the server lists no season
        EXPECT_EQ(Pass().state(), State::Closed);
        EXPECT_EQ(Pass().TakeLeftovers().Empty(), !over);
    }
    EXPECT_TRUE(Pass().TakeLeftovers().Empty());
}

// Each notice comes once a day, and the poster only to players without a ticket.
TEST_F(BattlePassTest, NoticesOpenOnceADay) {
    // The rows build on each other in one save: a ticket bought in one row is still there in the
    // later ones, and the days must not go back.
    struct Case {
        const char* what;
        double days;                                     // since the season's start
        std::function<void()> before;
        CheckPlace place;
        const char* opens;                               // null: nothing
    };
    auto nothing = [] {};
    auto buysTicket = [] { Pass().OnBuyGoldenTicket(); };
    auto buysBag = [] { Orders::Instance().GiveFree({.ShopItemId = 496}); };
    auto claims = [] { ClaimAll(); };
    using enum CheckPlace;
    // From 0.1 to 0.9 less than 24 hours pass and the notice comes again, so a day here is one of
    // the calendar. Lucky days have two notices, one for each run of the steps.
    for (const Case& each : std::vector<Case>{
             {"a season begins", 0.1, nothing, CheckBattlePass, "BattlePass/BattlePassLoginUI"},
             {"once a day", 0.2, nothing, CheckBattlePass, nullptr},
             {"again the next day", 0.9, nothing, CheckBattlePass, "BattlePass/BattlePassLoginUI"},
             {"also on a lucky day", 10.1, nothing, CheckBattlePass, "BattlePass/BattlePassLoginUI"},
             {"then the notice of the lucky day", 10.15, nothing, CheckBattlePass, "BattlePass/BattlePassChaseNotice"},
             {"once", 10.2, nothing, CheckBattlePass, nullptr},
             {"too early to offer the bag", 22, nothing, CheckBattlePassGift, nullptr},
             {"with the ticket, only lucky days are announced", 23.1, buysTicket, CheckBattlePass, "BattlePass/BattlePassChaseNotice"},
             {"last call", 24, nothing, CheckBattlePassGift, "BattlePass/BattlePassGiftBagUI"},
             {"once a day", 24.1, nothing, CheckBattlePassGift, nullptr},
             {"with the ticket, nothing on other days", 25.5, nothing, CheckBattlePass, nullptr},
             {"a bought bag leads to the pass", 26.7, buysBag, CheckBattlePassGift, "BattlePass/BattlePassMainUI"},
             {"even if there is nothing to claim", 27.5, claims, CheckBattlePassGift, "BattlePass/BattlePassMainUI"},
             {"there are rewards to claim", 28.5, [] { Pass().BuyCoins(60); }, CheckBattlePass, "BattlePass/BattlePassMainUI"},
             {"once a day", 28.6, nothing, CheckBattlePass, nullptr},
             {"nothing is left to claim", 29.6, claims, CheckBattlePass, nullptr},
         }) {
        SCOPED_TRACE(each.what);
        SetTime(begin + static_cast<int64_t>(each.days * static_cast<double>(day)));
        Frames(3);
        // Runs after the new time has taken effect, so purchases and claims belong to the row's
        // own day.
        each.before();
        CheckSteps::Run(each.place);
        Play(0.8f);
        UIWindow* open = UIManager::Instance().Front();
        EXPECT_EQ(open ? open->WindowName() : "nothing", each.opens ? each.opens : "nothing");
        if (open) Picture(fmt::format("says-{:04.1f}.png", each.days));
        // Guide and windows are put away, since whatever stayed open would be taken for the next
        // row's answer.
        WorldGuideManager::Instance().HideGuide();
        UIManager::Instance().CloseAllWindows();
        Frames(2);
    }
}

TEST_F(BattlePassTest, TheEndIsAnnouncedOnReturn) {
    // Enough for one level, so one step of unclaimed presents is left behind.
    Pass().BuyCoins(60);
    RestartAt(Pass().RewardEndTime() + 5 * day);
    CheckSteps::Run(CheckPlace::CheckSeasonPrize);
    Play(1.2f);
    Picture("says-leftovers.png");
    EXPECT_TRUE(CanTap("CommonGetRewardNew/Button"));
    BattlePassWindows::TryOpenLastActivityEndWindow();
    Play(1);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/BattlePassEnd"));
    UIManager::Instance().CloseWindow("Common/CommonGetRewardNew");
    Play(0.5f);
    Picture("says-over.png");
}

TEST_F(BattlePassTest, TheFirstGoldenChestOpensByItself) {
    Pass().storage()->Level = Pass().maxLevel() + 1;
    // Enough for two chests at 100 each, with 50 over.
    Pass().storage()->Coins = 250;
    int bills = BillModel::Instance().BillNumber();
    RestartAt(Pass().EndTime() + 1000);
    ASSERT_TRUE(BattlePassMainUIController::Open());
    // The first round sees one chest paid: 250 - 100 = 150. The second begins after its window was
    // closed, and nothing more may happen although 150 would pay for another chest.
    for (int i = 0; i < 2; ++i) {
        Play(4);
        EXPECT_EQ(BillModel::Instance().BillNumber(), bills + 5);
        EXPECT_EQ(Pass().currentCoins(), 150) << "the next chest must wait for a tap";
        UIManager::Instance().CloseWindow("Common/RovaSprintOpenBoxUI");
    }
    Pictures("pass-top");
}

TEST_F(BattlePassTest, NewLevelsAreShownWhenThePassOpens) {
    // With these steps recorded as done, the guide does not get in the way of the rising levels.
    for (int step = 61002; step <= 61005; ++step) Save().GuiderStepArray.Add(step);
    Pass().BuyCoins(200);
    ASSERT_TRUE(BattlePassMainUIController::Open());
    auto shown = [this] {
        Node& level = At("BattlePassMainUI/__Body/BottomGroup/LevelGroup");
        return level.Find("Badge/LevelText")->Get<Label>()->Text() + ": " + level.Find("ProgressBar/Text")->Get<Label>()->Text();
    };
    // The coins are booked, but the window starts with what the player saw last and climbs from
    // there.
    EXPECT_EQ(shown(), "1: 0/60");
    Play(1.3f);
    BattlePassWindows::Explain();
    Play(1.5f);
    // The notice of new levels has to wait until the help window is closed.
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("BattlePass/BattlePassLevelUp")) << "the player is reading something else";
    UIManager::Instance().CloseWindow("BattlePass/BattlePassMainHelp");
    for (int i = 0; i < 9; ++i) {
        Play(0.8f);
        Picture(fmt::format("pass-away{}.png", i));
    }
    EXPECT_EQ(shown(), "4: 20/60");
}

TEST_F(BattlePassTest, BuyingABagOpensThePass) {
    // Day 24 lies within the last five days, when the bag is on offer.
    SetTime(begin + 24 * day);
    Frames(3);
    CheckSteps::Run(CheckPlace::CheckBattlePassGift);
    Play(0.8f);
    Tap("BattlePassGiftBagUI/__Panel/PurchaseButton");
    Buy(Pay);
    Play(1);
    Picture("pass-bag.png");
    EXPECT_TRUE(Pass().goldenTicketState());
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("BattlePass/BattlePassMainUI"));
    for (const char* other : {"Common/CommonGetRewardNew", "Common/Notice"})
        EXPECT_FALSE(UIManager::Instance().GetUIWindow(other)) << "the pass itself shows what has come";
}

// The pass as a player sees it, from the poster to the last level.
TEST_F(BattlePassTest, FromThePosterToTheFirstPresents) {
    const std::string pass = "BattlePassMainUI/__Body/";
    DollConfigManager::InitConfig();                     // for the last level's outfit, shown on the player's own chef
    CheckSteps::Run(CheckPlace::CheckBattlePass);
    Play(1.2f);
    Pictures("pass-login");
    Tap("BattlePassLoginUI");
    Play(1);
    Pictures("pass-first");
    // Plays along with the guide: a spot that it leaves open is tapped first, otherwise a reward
    // or help window is closed. The limit of 16 rounds ends the loop if the guide gets stuck.
    for (int i = 0; i < 16 && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_BattlePassMainUI3); ++i) {
        if (std::optional<Vec2> hole = GuideHole()) {
            Picture(fmt::format("pass-guide{}.png", i));
            TapAt(*hole);
        } else if (CanTap("CommonGetRewardNew/Button")) {
            Tap("CommonGetRewardNew/Button");
        } else if (CanTap("BattlePassMainHelp")) {
            Tap("BattlePassMainHelp");
        }
        Play(1);
    }
    // The guide has led the player to claim the first present.
    EXPECT_EQ(Pass().GetRewardState(0, false), RewardState::Claimed);
    Pictures("pass-help");
    Tap("BattlePassMainHelp");
    Play(0.5f);

    Tap(pass + "BottomGroup/BuyButton");
    Play(0.5f);
    Pictures("pass-ticket");
    Tap("BattlePassPurchaseUI/__Panel/PurchaseButton");
    Buy(Pay);
    Play(2);
    Picture("pass-unlock.png");
    Play(4);
    Pictures("pass-gold");

    // From there a guide leads to where coins are sold.
    ASSERT_TRUE(GuideHole());
    TapAt(*GuideHole());
    Play(0.5f);
    Pictures("pass-coins");
    Tap("BattlePassLevelUpBuy/__Panel/DisplayGroup/Bundle1/BuyButton");
    Buy(Pay);
    EXPECT_EQ(Pass().currentLevel(), 4);
    Play(1);
    EXPECT_FALSE(CanvasGroup::InteractableAt(At("BattlePassLevelUpBuy/__Panel/DisplayGroup/Bundle1/BuyButton"))) << "first the levels rise";
    Play(3);
    EXPECT_EQ(At(pass + "BottomGroup/LevelGroup/Badge/LevelText").Get<Label>()->Text(), "4");
    Pictures("pass-bought");
    EXPECT_TRUE(CanTap("BattlePassLevelUpBuy/__Panel/DisplayGroup/Bundle1/BuyButton")) << "the player may want more";
    Tap("BattlePassLevelUpBuy/__Panel/CloseButton");
    for (int i = 0; i < 5; ++i) {
        Picture(fmt::format("pass-level{}.png", i));
        Play(1);
    }
    // Behind the closed shop window, the pass itself must climb to the same level.
    Play(4);
    EXPECT_EQ(At(pass + "BottomGroup/LevelGroup/Badge/LevelText").Get<Label>()->Text(), "4");
    EXPECT_EQ(At(pass + "BottomGroup/LevelGroup/ProgressBar/Text").Get<Label>()->Text(), "20/60");
    Pictures("pass-climbed");

    // Looks for the label that shows the level's number, goes up to the whole step and taps the
    // present of the given track there.
    auto tapPresent = [&](int level, const char* track) {
        for (Label* number : At(pass + "Track/Steps/Content").GetAllBelow<Label>(false))
            if (number->Owner().Parent()->Name() == "Level" && number->Text() == std::to_string(level))
                Tap(*number->Owner().Parent()->Parent()->Find(track));
    };
    // Level 4 is reached but not completed, so its present cannot be claimed and a tap explains it
    // instead.
    for (bool explained : {true, false}) {               // a second tap hides the tip
        tapPresent(4, "Free");
        Play(0.5f);
        EXPECT_EQ(UIManager::Instance().GetUIWindow("Common/TipBox") != nullptr, explained);
    }

    // The presents of the levels reached.
    int claimed = 1;
    for (bool gold : {true, false})
        for (int level = 2; level < 4; ++level, ++claimed) {
            tapPresent(level, gold ? "Gold" : "Free");
            // Checked before the reward window is closed, so a player who quits at that moment
            // would not lose track of the claim.
            EXPECT_EQ(Pass().storage()->ClaimedGoldenRewards.Size() + Pass().storage()->ClaimedRewards.Size(), claimed + 1u) << "booked at the tap";
            Play(1);
            Tap("CommonGetRewardNew/Button");
            Play(3);
        }
}

}  // namespace
