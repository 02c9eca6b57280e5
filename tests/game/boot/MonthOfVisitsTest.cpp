// A month of playing, through the windows. Each day the player starts the game, takes what the lobby offers, wins a level and ends the
// game. In the end they own exactly what the tables give for this.
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/character/role/RoleManager.h"
#include "game/config/BonusTables.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelUtils.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

// These are both the keys of the purse and the reward ids in the tables, so a table row can be
// booked without translation. Ids 1 to 13 are boosts. 200 and 201 both mean coins, and Expect
// books them under 201.
constexpr int lastBoost = 13, gems = 101, anyCoins = 200, coins = 201, bills = 601, keys = 701;   // rewards
constexpr int clothes = -1;

struct MonthOfVisitsTest : PlayerFixture {
    // The source path is relative, so the test has to run from the directory that contains server.
    // If it is missing, the copy throws and the test fails here.
    MonthOfVisitsTest() { std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive); }

    // Each boost gets an entry even if the player has none of it. Expect relies on this, because
    // it recognises by the presence of an entry which rewards are counted at all.
    static std::map<int, int> Owned() {
        std::map<int, int> purse{{gems, DiamondModel::Instance().DiamondNumber()}, {coins, CoinModel::Instance().CoinNumber()},
                                 {bills, BillModel::Instance().BillNumber()}, {keys, KeyModel::Instance().KeyCount()}};
        for (int boost = 1; boost <= lastBoost; ++boost) purse[boost] = StoreUIModel::Instance().BoostCount(static_cast<BoostTypeEnum>(boost));
        for (auto& [type, owned] : RoleManager::Instance().mainRole()->Data().ownedParts) purse[clothes] += static_cast<int>(owned.parts.size());
        return purse;
    }
    // Ignores unlimited energy, which runs out.
    void Expect(std::initializer_list<std::pair<int, int>> rewards) {
        // A pair of 200 and 50 adds 50 to entry 201. An id without an entry in the first snapshot,
        // such as 0, adds nothing.
        for (auto [reward, count] : rewards)
            if (expected.contains(reward == anyCoins ? coins : reward)) expected[reward == anyCoins ? coins : reward] += count;
    }

    // ---- What the lobby offers

    bool TakeCalendar() {
        if (!CanTapInWindow(calendar)) return false;
        // The button may be tapped again on the same day, so the exchange lets only the first call
        // of a day book the reward.
        if (std::exchange(lastCalendar, today) != today) {
            const auto& rows = GameConfigManager::Instance().DailyBonusConfigs;
            // Login days count from 1 and the table repeats: with seven rows, day 1 takes row 0,
            // day 7 row 6 and day 8 row 0 again.
            const DailyBonusConfig& row = rows[static_cast<size_t>(Save().ConsecutiveLoginDays - 1) % rows.size()];
            // Diamond rows are booked as gems whatever Arg1 holds; in the other rows that are
            // booked, Arg1 is the reward id.
            int present = row.Type == BonusType::Diamond ? gems : static_cast<int>(row.Arg1);
            if (row.Type != BonusType::InfinityEnergy) Expect({{present, row.Reward}});
        }
        TapTwice(calendar);
        return true;
    }
    // Claims one task at most and tells whether it did, so that Arrive makes a single move for
    // each answer.
    bool TakeTask() {
        for (size_t slot = 0; slot < 3; ++slot) {
            const std::string claim = fmt::format("DailyTask/__Panel/Tasks/Task{}/Button", slot + 1);
            if (!CanTapInWindow(claim)) continue;
            const auto& rows = GameConfigManager::Instance().TaskConfigs;
            auto task = std::ranges::find(rows, ParseNumber<int>(Save().LastTaskVavorevContent[slot]).value(), &TaskConfig::Id);
            // A task's button can be tapped before the task is done, so the saved progress decides
            // whether there is anything to claim.
            if (Save().LastTaskVavorevProgress[slot] < task->Count) continue;
            Expect({{gems, task->Diamond}});
            // The test keeps its own sum of points, which TakeBox compares with what each box
            // requires.
            points += task->Point;
            TapTwice(claim);
            return true;
        }
        return false;
    }
    bool TakeBox() {
        for (const FrenzyPointConfig& box : GameConfigManager::Instance().FrenzyPointConfigs) {
            const std::string place = fmt::format("DailyTask/__Panel/PointsBar/Stage{}", box.Id);
            // The insertion has to come last in this condition because it marks the box as opened.
            // If it came earlier, a box that can't be tapped yet would be marked and then skipped
            // for the rest of the week.
            if (points < box.RequirePoint || !CanTapInWindow(place) || !boxes.insert(box.Id).second) continue;
            // Two parallel lists: rewards "101;3" with counts "20;1" mean 20 of reward 101 and one
            // of reward 3.
            std::vector<std::string_view> rewards = Split(box.RewardType, ';'), counts = Split(box.RewardCount, ';');
            for (size_t i = 0; i < rewards.size(); ++i) Expect({{ParseNumber<int>(rewards[i]).value(), ParseNumber<int>(counts[i]).value()}});
            TapTwice(place);
            return true;
        }
        return false;
    }
    void TapTwice(const std::string& button) {
        Tap(button);
        // A window that closes at the first tap gets no second one, which could otherwise hit
        // whatever lies below.
        if (CanTapInWindow(button)) Tap(button);
    }
    // The wheel's random rewards. The first turn belongs to a guide.
    void CountTurns() {
        // The save keeps a row index for each turn of the wheel. Since turns remembers how many
        // are booked, a further call adds only the new ones: with turns at 2 and three saved
        // indexes, just the third is read.
        for (const auto& rows = GameConfigManager::Instance().FortuneWheelConfigs; turns < Save().SpinData.Id.Size(); ++turns) {
            const FortuneWheelConfig& row = rows[static_cast<size_t>(Save().SpinData.Id[turns])];
            Expect({{row.Reward1ID, row.Reward1Num}, {row.Reward2ID, row.Reward2Num}, {row.Reward3ID, row.Reward3Num}});
        }
    }
    // A guide leads to the pass's first reward.
    void CountPass() {
        // The inner loop counts through a reference into presents, so its progress is remembered
        // for each season, and a new season starts at zero.
        for (auto& [season, record] : Save().ActivityDataNew.ActivityBattlePass)
            for (size_t& taken = presents[season]; taken < record->ClaimedRewards.Size(); ++taken) {
                const BattlePassRewardsConfig* row = BattlePassConfigManager::Instance().RewardsOf(record->ClaimedRewards[taken]);
                // A positive number is the reward itself. Otherwise it names a group of rewards,
                // which GetRewardsPair resolves into ids with ranges.
                int reward = row->FreeReward[0];
                if (reward > 0) {
                    Expect({{reward, row->FreeRewardCount}});
                    continue;
                }
                for (auto& [id, range] : BattlePassActivityModel::Instance().GetRewardsPair(reward)) {
                    if (id > 0) Expect({{id, range.least}});
                    else ExpectSurprise();
                }
            }
    }
    // A random boost: the one that nothing else explains.
    void ExpectSurprise() {
        // Looks for the first boost of which the player owns more than expected: with 6 owned and
        // 5 expected of boost 3, boost 3 is booked. This works only if all other rewards are
        // booked already, which is why Arrive calls CountPass last. If there is no surplus, the
        // search stops at boost 13.
        std::map<int, int> owned = Owned();
        int boost = 1;
        while (boost < lastBoost && owned[boost] <= expected[boost]) ++boost;
        Expect({{boost, 1}});
    }
    // The hourly bonus, to which a guide leads.
    void CountCake() {
        // Taking the cake changes the saved time, so a new value stands for one more bonus. A time
        // still at 0 equals the initial value and books nothing.
        int64_t due = Save().HourlyBonusTime;
        if (std::exchange(baked, due) != due) Expect({{static_cast<int>(BoostTypeEnum::E_SmallFood), HourlyBonusModel::Instance().GetRewardNum()}});
    }
    // The presents for joining a guild and from the first letter.
    void CountWelcome() {
        bool had = WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildFirstReward);
        // The exchange is reached only when the present has been given, so the flag is set at that
        // moment and the gems are booked once.
        if (had && !std::exchange(welcomed, true)) Expect({{gems, GuildDefine::C_JoinGuildReward}});
        if (HasLetter() && !std::exchange(letter, true)) Expect({{coins, 100}});
    }
    // The town's first letter opens by itself.
    static bool HasLetter() {
        return std::ranges::any_of(Save().ReceivedPresents, [](const auto& present) { return present.first.starts_with("welcome-"); });
    }
    void Arrive(const char* when) {
        SCOPED_TRACE(when);
        // The chain stops at the first call that taps something. GoOn comes last, or it would
        // close the windows before their rewards are claimed.
        AnswerLobby([this] { TakeCalendar() || TakeTask() || TakeBox() || GoOn(); });
        CountTurns();
        CountCake();
        CountWelcome();
        CountPass();
        EXPECT_EQ(Owned(), expected);
    }

    // ---- What the player does

    void StartTheNextDay() {
        ++today;
        Restart(1);
        // Day 0 of this clock was a Thursday, so day 4 was the first Monday, and days 11 and 18
        // leave no remainder either.
        int64_t now = Clock::Instance().UtcNow(), monday = 4;
        // Set before the game starts, so that the game and the server agree on the date from the
        // first request on.
        server.SetTime(static_cast<uint64_t>(now));
        if ((now / 86'400'000 - monday) % 7 == 0) {   // points start again each week
            points = 0;
            boxes.clear();
        }
        GameMain::Start();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Await([this] {                               // until then it is still the day before
            if (!APIManager::Instance().KnowsServerTime()) FastFrame();
            return APIManager::Instance().KnowsServerTime();
        });
    }
    void WinALevel(bool cooks) {
        GoOnUntil([] { return Level(); });
        std::shared_ptr<const CopyConfig> row = CommonUtils::GetLevelCfgByLevelId(Level()->LevelId);
        // The level's row and the streak are read before the win: afterwards Level() gives null,
        // and the streak has already risen.
        int lunchBoxes = WinStreakNewModel::Instance().Level();
        if (cooks) Cook();
        WinAtOnce();                                 // unless it is won already
        GoOnUntil([] { return CanTapInWindow("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
        Play(0.2f);                                  // until the coins are counted up
        // The earned coins are read from the victory window, while the other rewards come from the
        // level's row.
        Expect({{coins, ParseNumber<int>(At("LevelVictoryUI/__Panel/EarningGroup/TitleText").Get<Label>()->Text()).value()},
                {keys, row->UnlockFragment},
                {row->Reward1_ID, row->Reward1_Num},
                {row->Reward2_ID, row->Reward2_Num},
                {row->Reward3_ID, row->Reward3_Num}});
        for (const StageRewardConfig& box : MapConfigManager::Instance().GetMapConfigSet(1)->StageRewardConfigs)
            if (box.LevelId == ClientMgr::Instance().GetCurrLevelIdInCurMap())
                Expect({{box.Reward1_ID, box.Reward1_Number}, {box.Reward2_ID, box.Reward2_Number}, {box.Reward3_ID, box.Reward3_Number}});
        // Books each step that the streak has risen. From 1 to 2 it takes Items[1]; if the streak
        // stays where it is, nothing is booked.
        for (; lunchBoxes < WinStreakNewModel::Instance().Level(); ++lunchBoxes) {
            const WinStreakNewConfig::Item& box = GameConfigManager::Instance().WinStreakNewConfigs[0].Items[static_cast<size_t>(lunchBoxes)];
            for (size_t i = 0; i < box.RewardID.size(); ++i) Expect({{box.RewardID[i], box.RewardCount[i]}});
        }
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
    }

    const std::string calendar = "DailyBonusUI/__Panel/Button/NextButton";
    int today = 0, lastCalendar = 0, points = 0;
    std::set<int> boxes;                             // opened this week
    size_t turns = 0;                                // turns of the wheel
    std::map<std::string, size_t> presents;          // counted ones, by season of the pass
    int64_t baked = 0;                               // when the cake is ready again
    bool welcomed = false, letter = false;
    // Starts as a snapshot of what the player owns, grows with each Expect, and is compared with a
    // new snapshot at the end of Arrive.
    std::map<int, int> expected;
};

TEST_F(MonthOfVisitsTest, GivesWhatTheTablesSay) {
    SetClocks(Clock::Instance().UtcNow() + day / 2);
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1013);
    // Taken after the jump to a later level, so that whatever the player got until then belongs to
    // the starting stock. The letter's flag is set at the same point, or a letter that is already
    // there would be booked again.
    expected = Owned();
    letter = HasLetter();
    while (today < 30 && !HasFailure()) {
        StartTheNextDay();
        SCOPED_TRACE(today);
        // On days 9, 19 and 29 the reward is booked but not compared. The comparison on the next
        // morning then shows whether the tap was saved although the game ended at once.
        if (today % 10 == 9) {                       // the game ends right after the tap
            GoOnUntil([this] { return CanTapInWindow(calendar); }, false);
            Play(0.5f);
            TakeCalendar();
            continue;
        }
        Arrive("in the morning");
        // The automatic player cooks on every fifth day only; on the others the level is won at
        // once, which saves time.
        WinALevel(today % 5 == 0);
        Arrive("after a level");
        EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), EnergyModel::Instance().MaxEnergy()) << "a won level is free";
    }
    EXPECT_EQ(today, 30);
}

}  // namespace
