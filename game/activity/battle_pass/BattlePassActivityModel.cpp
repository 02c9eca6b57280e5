/*
 * Keeps the player's standing in a season of the battle pass: coins raise the level, levels open
 * free and golden rewards, and coins beyond the last level go into chests or diamonds. The
 * standing is in the player's save, one record per season, and is reached through storage(), which
 * is null until Join has made the record valid. Preferences hold notes for the animations and each
 * joined season's tables, from which TakeLeftovers pays what is still owed when the season is
 * over. Add, the claims and OnBuyGoldenTicket write the record first and raise
 * BattlePassChangedEvent afterwards, so that listeners read the new standing.
 */
#include "game/activity/battle_pass/BattlePassActivityModel.h"

#include "engine/core/Random.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/PumpkinModel.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/level/session/GameCommonConst.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

#include <numeric>

ACTIVITY(BattlePassActivityModel, EActivityType::OPS_EVENT_TYPE_BATTLE_PASS)

static const RewardKind coins(RewardType::BattlePass, {.Give = [](const RewardsConfig&, int count, const ItemChangeReasonArgs&, bool) {
    Pass().BuyCoins(count);
}});

// The first holds a level and its progress, such as "3,0.4", until ForgetLevelupCache or Join
// deletes it; the second is 1 once the animation has been played.
static constexpr const char *levelupKey = "BattlePassAnimationLevelup", *unlockKey = "BattlePassAnimationUnlock";
static constexpr int joined = 1, settled = 2;   // values of a record's Valid
static std::string TablesKey(const std::string& season) { return "BattlePassTables_" + season; }   // value: end of rewards, then tables
static constexpr int coinsPerDiamond = 100;   // for a diamond, beyond the last level

static auto& Seasons() { return PlayerSave().ActivityDataNew.ActivityBattlePass; }

const BattlePassConfigManager& BattlePassActivityModel::config() { return BattlePassConfigManager::Instance(); }
std::string BattlePassActivityModel::GetConst(PassConst id, const std::optional<std::string>& fallback) { return config().GetConst(id, fallback); }
int BattlePassActivityModel::maxLevel() const { return config().activity().MaxLevel; }

// ---- The season

bool BattlePassActivityModel::TakeConfig(const std::string& json) { return BattlePassConfigManager::Instance().Initialize(json); }

// A season that is over is ignored, unless it has ended during this run.
bool BattlePassActivityModel::InitFromServerData(const ActivityRecord& record) {
    bool isOver = record.ManualEnd || record.RewardEndTime < GameDay::Now();
    if (isOver && record.ActivityId != ActivityId()) return false;
    if (!ActivityEntity::InitFromServerData(record)) return false;
    // Written again for a player who has joined, so that the note has the end time and tables that
    // came last.
    if (storage()) KeepTables();
    return true;
}

// Once admitted, the player stays, whatever the conditions say later.
bool BattlePassActivityModel::CheckCondition() const {
    // Must come first, as the season's row is read below. Asking has an effect: the first time
    // that all conditions hold, Join makes the record, and later calls stop at storage().
    if (config().activities.empty()) return false;
    if (storage()) return true;
    int64_t now = GameDay::Now();
    const BattlePassConfig& season = config().activity();
    if (now < StartTime() || now >= EndTime() || !ActivityModel::CheckOpenType(season.OpenType, season.OpenTypeParam)) return false;
    Join();
    return true;
}

// Null without a season, without a record, or while Valid is 0. A settled record still counts
// here, which lets OnActivityStateUpdate turn it back into a joined one.
StorageCookBattlePassActivity* BattlePassActivityModel::storage() const {
    StorageCookBattlePassActivity* record = ActivityId().empty() ? nullptr : Seasons().Find(StorageKey());
    return record && record->Valid ? record : nullptr;
}

void BattlePassActivityModel::KeepTables() const {
    // The first space ends the number, so the tables may contain spaces themselves: IsOver reads
    // what is before it, PayAll what is after it.
    Preferences::Instance().SetText(TablesKey(StorageKey()), fmt::format("{} {}", RewardEndTime(), data.Config));
}

void BattlePassActivityModel::Join() const {
    // Only settled seasons lose their tables. One that is still joined needs them until
    // TakeLeftovers has paid it.
    for (auto& [season, earlier] : Seasons())
        if (earlier->Valid == settled) Preferences::Instance().Delete(TablesKey(season));
    StorageCookBattlePassActivity& record = Seasons().GetOrAdd(StorageKey());
    record.Valid = joined;
    // A new record starts at level 1, while one that has a higher level keeps it.
    record.Level = std::max(record.Level.Get(), 1);
    KeepTables();
    for (const char* key : {levelupKey, unlockKey}) Preferences::Instance().Delete(key);
    for (int kind = 0; kind < 4; ++kind) Preferences::Instance().Delete(NoticeKey(kind));
    // If the last season ended while the player was away, they must still be told of it.
    if (Info last = GetInfoFromSaveData(); last.season.empty() || last.toldOfEnd) WriteInfoToSaveData({ActivityId(), EndTime()});
    PlayerSave().GuiderStepArray.RemoveAll([](int step) {
        return step >= static_cast<int>(GuideStepEnum::E_BattlePassEntrance) && step <= static_cast<int>(GuideStepEnum::E_BattlePassMainUI4);
    });
}

void BattlePassActivityModel::OnNewSeason() {
    wonCoins = 0;
    UpdateExtraEnergy();   // another save may have no ticket, or be the only one that has it
}

void BattlePassActivityModel::OnActivityStateUpdate(State) {
    UpdateExtraEnergy();
    if (IsOngoing()) storage()->Valid = joined;   // also if the season was over, and continues after all
    PumpkinModel::Instance();   // created here, so that from now on toast floats through the dining hall
}

// Doesn't ask state(), which follows a moment later: the very level that admits the player brings coins, too.
bool BattlePassActivityModel::IsOngoing() const { return IsShown() && storage(); }

BattlePassActivityModel::Info BattlePassActivityModel::GetInfoFromSaveData() {
    // Anything but three parts gives an empty Info, which Join takes to mean that no earlier
    // season is waiting to be announced. "S5,1000,1" is season S5, which ended at 1000 and of
    // which the player has been told.
    std::vector<std::string_view> parts = Split(PlayerSave().LastBattlePassInfo.Get(), ',');
    if (parts.size() != 3) return {};
    return {std::string(parts[0]), ParseNumber<int64_t>(parts[1]).value_or(0), parts[2] == "1"};
}

void BattlePassActivityModel::WriteInfoToSaveData(const Info& info) {
    if (!info.season.empty()) PlayerSave().LastBattlePassInfo = fmt::format("{},{},{:d}", info.season, info.end, info.toldOfEnd);
}

std::string BattlePassActivityModel::NoticeKey(int kind) { return fmt::format("BattlePassLastNoticeWindowOpenTime{}", kind); }

// ---- Level and coins

int BattlePassActivityModel::currentLevel() const { return storage() ? std::max(storage()->Level.Get(), 1) : 1; }
int BattlePassActivityModel::currentCoins() const { return storage() ? storage()->Coins.Get() : 0; }
int BattlePassActivityModel::totalCoins() const { return storage() ? storage()->TotalCoins.Get() : 0; }

// The row that counts is the last one whose Level isn't above the asked one: with rows for levels
// 1 and 3, level 2 costs what row 1 says. Beyond the last level every row fits, which leads to the
// last. Without rows the cost is 1.
int BattlePassActivityModel::GetLevelUpCoins(int level) const {
    const auto& costs = config().levelUpCoins;   // chests cost what the last row says
    const BattlePassLevelUpCoinsConfig* row = LastRow(costs, [&](const auto& each) { return each.Level <= level || level > maxLevel(); });
    return row ? row->Coins : 1;
}

float BattlePassActivityModel::levelProgress() const { return std::min(Ratio(currentCoins(), GetLevelUpCoins(currentLevel())), 1.0f); }

// Levels cost what the tables say; what is left beyond the last one stays in the bar.
static void SpendOnLevels(const BattlePassActivityModel& pass, int& level, int& coins) {
    while (level <= pass.maxLevel() && coins >= pass.GetLevelUpCoins(level)) coins -= pass.GetLevelUpCoins(level++);
}

// Returns the level that would be reached, not the number of levels gained, and leaves the record
// alone. At level 3 with 5 coins and a cost of 10 per level, 16 more make 21: two levels are paid,
// 1 coin is left, and the result is 5.
int BattlePassActivityModel::CalculateLevelUpCount(int coins) const {
    int level = currentLevel(), held = CappedSum(currentCoins(), coins);
    SpendOnLevels(*this, level, held);
    return level;
}

// How many of these won coins count. Beyond the last level they fill one chest, and no more.
static int CoinsThatCount(const BattlePassActivityModel& pass, int coins) {
    // If a chest costs 100 and 70 are held, 50 won coins count as 30; with 100 or more held, none
    // count. The upper bound is kept from being negative because clamp needs it to be no lower
    // than 0. Up to the last level all coins count, even those that lead beyond it.
    int level = pass.currentLevel();
    return level > pass.maxLevel() ? std::clamp(pass.GetLevelUpCoins(level) - pass.currentCoins(), 0, std::max(coins, 0)) : coins;
}

int BattlePassActivityModel::AddCoin(int count, int passedLevel) {
    // The total is read before Add runs, so wonCoins grows by what really counted: less than count
    // when a chest is nearly full, and nothing when the season isn't ongoing.
    int before = totalCoins(), levels = Add(count, false, passedLevel);
    wonCoins += totalCoins() - before;
    return levels;
}

int BattlePassActivityModel::Add(int count, bool forced, int passedLevel) {
    if (!IsOngoing()) return 0;
    // Zero stands for no particular level. The value only goes into the event that is sent below
    // and has no influence on the coins.
    if (passedLevel == 0) passedLevel = ClientMgr::Instance().MaxLevel();
    StorageCookBattlePassActivity* record = storage();
    int before = currentLevel();
    // Forced coins skip the limit of one chest, so they can pile up beyond the last level.
    if (!forced) count = CoinsThatCount(*this, count);
    if (count < 1) return 0;

    // Has to be read before the record changes: the note for the animation, further down, needs
    // the bar as it was before these coins.
    float progress = levelProgress();
    int level = before, coins = CappedSum(record->Coins.Get(), count);
    SpendOnLevels(*this, level, coins);
    record->TotalCoins += count;
    record->Coins = coins;
    record->Level = level;
    // TotalCoins has grown already, so count is taken off again to report the amount from before.
    ZIRA::Instance().SendItemChangeEvent(Item::ZarirozUvodPoint, count, record->TotalCoins - count,
                                         {ItemChangeReason::PassLevel, std::to_string(passedLevel), "", "", ActivityId()});
    // Keeps the standing from before the first level that the player hasn't seen yet: the window shows everything since then.
    if (level > before && !GetLevelupCache()) Preferences::Instance().SetText(levelupKey, fmt::format("{},{}", before, progress));
    EventDispatcher::Raise(BattlePassChangedEvent{});
    return level - before;
}

// A note only counts while its level is below the current one, so a damaged or outdated note reads
// as none, and Add may then write a new one. At level 5, "3,0.4" means that the window starts from
// level 3 with the bar at 0.4.
std::optional<BattlePassActivityModel::Standing> BattlePassActivityModel::GetLevelupCache() const {
    std::string note = Preferences::Instance().GetText(levelupKey);
    std::vector<std::string_view> parts = Split(note, ',');
    if (parts.size() != 2) return {};
    Standing seen{ParseNumber<int>(parts[0]).value_or(0), ParseNumber<float>(parts[1]).value_or(0)};
    return seen.level > 0 && seen.level < currentLevel() ? std::optional(seen) : std::nullopt;
}

void BattlePassActivityModel::ForgetLevelupCache() { Preferences::Instance().Delete(levelupKey); }

// A row of Type 1 that lists this level comes first, then the row of Type 0, then the constants;
// `hard` matters only for these. A level that was won before brings WinReward instead of
// FirstWinReward. The lucky days' rate is applied before the limit: 20 coins at rate 2 are 40, but
// count as 30 if the chest has room for just 30.
int BattlePassActivityModel::GetRealLevelRewards(int levelId, bool hard) const {
    const auto& rows = config().levelRewards;
    const BattlePassLevelRewardsConfig* row =
        FindRow(rows, [&](const auto& each) { return each.Type == 1 && std::ranges::count(each.TypeParam, levelId) > 0; });
    if (!row) row = FindRow(rows, 0, &BattlePassLevelRewardsConfig::Type);
    bool again = CommonUtils::IsReunlockLevel(levelId) || (storage() && storage()->Levels.Contains(levelId));
    int coins = row ? (again ? row->WinReward : row->FirstWinReward)
                    : static_cast<int>(config().GetNumber(hard ? PassConst::HardWinCoins : PassConst::WinCoins));
    return CoinsThatCount(*this, coins * luckyDaysRewardRate());
}

// GetRealLevelRewards takes a level in this list for a repeated one, so the coins of a first win
// have to be worked out before this call.
void BattlePassActivityModel::AddGameLevel(int levelId) {
    if (IsActivityOpened() && !storage()->Levels.Contains(levelId)) storage()->Levels.Add(levelId);
}

// ---- What is in a present

// Draws a surprise of this group by weight, and its amount. The first has a little more than its weight, the last a little less.
static void SelectRandomReward(const BattlePassTables& season, int group, RewardList& rewards) {
    const BattlePassRandomConfig* row = FindRow(season.random, group, &BattlePassRandomConfig::Id);
    if (!row) return;
    // The draw leaves out the sum of the weights itself. With weights 2 and 3 it gives 0 to 4: the
    // loop stays at the first surprise for 0, 1 and 2, and moves on to the second for 3 and 4.
    int drawn = Random::Instance().Below(0, std::accumulate(row->Weights.begin(), row->Weights.end(), 0));
    size_t chosen = 0;
    for (int sum = row->Weights[0]; sum < drawn; sum += row->Weights[++chosen]) {}
    int least = row->Count.size() > 1 ? std::max(row->Count[0], 1) : 1;
    int most = row->Count.empty() ? 1 : std::max(row->Count.back(), 1);
    // Both ends can be drawn: a Count of 2 and 5 gives 2 to 5. They are put in order first, in
    // case the table has the larger one in front.
    rewards[row->Rewards[chosen]] += Random::Instance().Between(std::min(least, most), std::max(least, most));
}

// A negative entry names a group of surprises, any other is a reward with its count, or 1 if the
// table has none. Rewards 7 and -2 with the single count 3 give three of 7 and one draw from group
// 2. An unknown chest gives an empty list, which ClaimGoldenChestReward and PayOut test for.
static RewardList ChestContents(const BattlePassTables& season, int id) {
    RewardList rewards;
    const BattlePassChestsConfig* chest = FindRow(season.chests, id, &BattlePassChestsConfig::Id);
    for (size_t i = 0; chest && i < chest->Rewards.size(); ++i) {
        if (chest->Rewards[i] < 0) SelectRandomReward(season, -chest->Rewards[i], rewards);
        else rewards[chest->Rewards[i]] += i < chest->RewardCount.size() ? chest->RewardCount[i] : 1;
    }
    return rewards;
}

// In the rows of rewards, too, the sign decides, but here a negative number is a chest: -3 opens
// chest 3. A chest with surprises is drawn anew at each call, so call this once per claim.
static RewardList ContentsOf(const BattlePassTables& season, const BattlePassRewardsConfig& row, bool gold) {
    auto [reward, count] = BattlePassActivityModel::GetReward(row, gold);
    return reward < 0 ? ChestContents(season, -reward) : RewardList{{reward, count}};
}

// ---- Rewards

BattlePassActivityModel::RewardState BattlePassActivityModel::GetRewardState(int level, bool gold) const {
    using enum RewardState;
    // The ticket is tested first, so without it golden rewards are Locked at levels not yet
    // reached, too.
    if (gold && !goldenTicketState()) return Locked;
    // A level's reward opens when the level is completed: at level 5, those of 0 to 4 can be
    // claimed. The test of storage() also guards the line below, since currentLevel() is 1 without
    // a record and would let level 0 through.
    if (level < 0 || level >= currentLevel() || level > maxLevel() || !storage()) return Pending;
    return (gold ? storage()->ClaimedGoldenRewards : storage()->ClaimedRewards).Contains(level) ? Claimed : Claimable;
}

bool BattlePassActivityModel::hasUnclaimedReward() const {
    if (!IsOngoing()) return false;
    for (int level = 0; level <= maxLevel() && level < currentLevel(); ++level)
        for (bool gold : {false, true})
            if (GetRewardState(level, gold) == RewardState::Claimable) return true;
    return goldenChestState();
}

// With two or more entries, the second is for a female main role and the first for everybody else,
// also while there is no role yet. A single entry is for all; an empty list gives 0.
int BattlePassActivityModel::GetRewardId(const BattlePassRewardsConfig& row, bool gold) {
    const std::vector<int>& rewards = gold ? row.GoldenReward : row.FreeReward;
    const ::Role* player = RoleManager::Instance().mainRole();
    bool hers = rewards.size() > 1 && player && player->gender() == Gender::Female;
    return rewards.empty() ? 0 : rewards[hers];
}

std::pair<int, int> BattlePassActivityModel::GetReward(const BattlePassRewardsConfig& row, bool gold) {
    return RoleManager::ReplaceOwned(GetRewardId(row, gold), gold ? row.GoldenRewardCount : row.FreeRewardCount);
}

// The level is marked as claimed before its contents are drawn and given. Give raises an event,
// and whoever asks for the state then already finds Claimed; a second claim returns an empty list.
RewardList BattlePassActivityModel::ClaimRewards(int level, bool gold) {
    const BattlePassRewardsConfig* row = config().RewardsOf(level);
    if (!row || !IsOngoing() || GetRewardState(level, gold) != RewardState::Claimable) return {};
    (gold ? storage()->ClaimedGoldenRewards : storage()->ClaimedRewards).Add(level);
    RewardList rewards = ContentsOf(config(), *row, gold);
    Give(rewards, level, gold);
    return rewards;
}

void BattlePassActivityModel::Give(const RewardList& rewards, int level, bool gold) const {
    const ItemChangeReasonArgs reason{ItemChangeReason::ItemChangeHalloween, std::to_string(level), gold ? "golden" : "free", "", ActivityId()};
    CommonUtils::AddRewards(rewards, reason);
    EventDispatcher::Raise(BattlePassChangedEvent{});
}

// ---- Chests

std::vector<std::pair<int, BattlePassActivityModel::Range>> BattlePassActivityModel::GetRewardsPair(int id) const {
    // Tells what a chest may contain without drawing anything. The sign of id doesn't matter, so a
    // negative reward of a row can be passed as it is. Surprises keep their negative number in the
    // result, with the range of their amounts; a group that isn't in the tables gets 1 to 1.
    std::vector<std::pair<int, Range>> contents;
    const BattlePassChestsConfig* chest = FindRow(config().chests, std::abs(id), &BattlePassChestsConfig::Id);
    for (size_t i = 0; chest && i < chest->Rewards.size(); ++i) {
        int count = i < chest->RewardCount.size() ? chest->RewardCount[i] : 1;
        Range range{count, count};
        if (chest->Rewards[i] < 0) {
            const BattlePassRandomConfig* group = FindRow(config().random, -chest->Rewards[i], &BattlePassRandomConfig::Id);
            std::vector<int> amounts = group && !group->Count.empty() ? group->Count : std::vector{1};
            range = {std::max(std::ranges::min(amounts), 1), std::max(std::ranges::max(amounts), 1)};
        }
        contents.emplace_back(chest->Rewards[i], range);
    }
    return contents;
}

// ---- Beyond the last level

bool BattlePassActivityModel::goldenChestState() const {
    // The minimum of coins makes sure that ClaimCoinBox has at least one diamond to give.
    return state() == State::Reward && currentLevel() > maxLevel() && currentCoins() >= coinsPerDiamond;
}

int BattlePassActivityModel::nextGoldenChest() const {
    const std::vector<int>& chests = config().activity().GoldenChestID;
    // Zero in the record means that no chest has been drawn yet, so the first of the list is next.
    int next = storage() ? storage()->NextGoldenChest.Get() : 0;
    return next ? next : chests.empty() ? 0 : chests.front();
}

// Any but the first, which everybody begins with, and the last. Of two it is the second; a single one always comes again.
int BattlePassActivityModel::DrawNextChest() const {
    const std::vector<int>& chests = config().activity().GoldenChestID;
    if (chests.size() < 2) return chests.empty() ? 0 : chests.front();
    return chests[static_cast<size_t>(Random::Instance().Below(1, static_cast<int>(chests.size()) - 1))];
}

RewardList BattlePassActivityModel::ClaimGoldenChestReward() {
    if (!goldenChestState()) return {};
    RewardList rewards = ChestContents(config(), nextGoldenChest());
    // The record may name a chest that today's tables no longer have; then another is drawn.
    // Nothing has been written up to here, so an empty result leaves the coins for the box.
    if (rewards.Empty()) rewards = ChestContents(config(), DrawNextChest());
    if (rewards.Empty()) return {};   // ClaimExcessCoins then takes the box
    StorageCookBattlePassActivity& record = *storage();
    // goldenChestState() asks for 100 coins, whatever the chest costs, so the rest is kept from
    // falling below 0: 120 held at a cost of 150 leave 0. The level goes up with each chest and
    // stays beyond the last one.
    record.Coins = std::max(record.Coins - GetLevelUpCoins(record.Level), 0);
    record.NextGoldenChest = DrawNextChest();
    int level = record.Level;
    record.Level = level + 1;
    Give(rewards, level, true);
    return rewards;
}

RewardList BattlePassActivityModel::ClaimCoinBox() {
    if (!goldenChestState()) return {};
    // The amount is worked out before the coins are cleared. 250 coins give 2 diamonds, and the 50
    // left over go, too.
    RewardList rewards{{DiamondReward, currentCoins() / coinsPerDiamond}};
    storage()->Coins = 0;
    CommonUtils::AddReward(DiamondReward, rewards[DiamondReward], {ItemChangeReason::VavorevPassGetReward});
    EventDispatcher::Raise(BattlePassChangedEvent{});
    return rewards;
}

RewardList BattlePassActivityModel::ClaimExcessCoins() {
    RewardList rewards = ClaimGoldenChestReward();
    return rewards.Empty() ? ClaimCoinBox() : rewards;
}

// ---- What earlier seasons still owe. Their tables are kept until all is paid and another season begins; without them today's are used

bool BattlePassActivityModel::IsOver(const std::string& storageKey) const {
    // Until this flag is set, no season counts as over, so nothing is paid out early.
    if (!ClientMgr::Instance().InitFromServer) return false;
    if (storageKey == StorageKey()) return data.ManualEnd || GameDay::Now() >= RewardEndTime();
    // Tables are loaded and belong to another season, so the asked one has been succeeded.
    if (!config().activities.empty()) return true;
    // No later season has come yet, or it can't be read.
    std::string note = Preferences::Instance().GetText(TablesKey(storageKey));
    // A note that is missing or has no readable number gives the largest time, so that the season
    // isn't taken for over.
    return GameDay::Now() >= ParseNumber<int64_t>(std::string_view(note).substr(0, note.find(' '))).value_or(INT64_MAX);
}

// Everything that the player has reached but not claimed; marks it as claimed.
static RewardList PayOut(const BattlePassTables& season, StorageCookBattlePassActivity& record) {
    RewardList owed;
    for (const BattlePassRewardsConfig& row : season.rewards)
        for (bool gold : {false, true}) {
            SavedList<int>& claimed = gold ? record.ClaimedGoldenRewards : record.ClaimedRewards;
            // The same limit as in GetRewardState: only levels below the reached one pay. Marking
            // each as claimed makes a second call skip it, which is why a ticket bought later adds
            // just the golden ones.
            if (row.Level >= record.Level || (gold && record.GoldenTicketState == 0) || claimed.Contains(row.Level)) continue;
            claimed.Add(row.Level);
            for (auto& [id, count] : ContentsOf(season, row, gold)) owed[id] += count;
        }
    const BattlePassConfig& rules = season.activities.front();
    if (record.Level <= rules.MaxLevel) return owed;
    int chest = record.NextGoldenChest ? record.NextGoldenChest.Get() : rules.GoldenChestID.empty() ? 0 : rules.GoldenChestID.front();
    // All chests here are the same one, and the level stays as it is. With 750 coins at a price of
    // 300, two chests are paid, and the remaining 150 give 1 diamond. If the chest has no
    // contents, all coins go into diamonds.
    for (int price = season.levelUpCoins.back().Coins; record.Coins >= price; record.Coins -= price) {
        RewardList contents = ChestContents(season, chest);
        if (contents.Empty()) break;
        for (auto& [id, count] : contents) owed[id] += count;
    }
    if (record.Coins >= coinsPerDiamond) owed[DiamondReward] += record.Coins / coinsPerDiamond;
    record.Coins = 0;
    return owed;
}

// Newer shop tables may lack what the season sold.
struct EarlierPass : BattlePassTables {
    void Read(TableReader& file) { ReadWithoutShop(file); }
};

static RewardList PayAll(const std::string& season, StorageCookBattlePassActivity& record) {
    std::string note = Preferences::Instance().GetText(TablesKey(season));
    auto tables =
        note.empty() ? nullptr : ConfigFile::FromText("an earlier battle pass", note.substr(note.find(' ') + 1)).Read<EarlierPass>();
    const BattlePassTables& rules = tables ? static_cast<const BattlePassTables&>(*tables) : BattlePassConfigManager::Instance();
    // Leaves before the record is marked as settled, so the next TakeLeftovers tries again. It
    // also keeps PayOut from reading the first row of an empty table.
    if (rules.activities.empty()) return {};             // waits for the next season's tables
    record.Valid = settled;
    return PayOut(rules, record);
}

RewardList BattlePassActivityModel::TakeLeftovers() {
    RewardList all;
    // Adds up all seasons and hands the sum out once. Paid records are settled, so calling it
    // again gives nothing for them.
    for (auto& [season, record] : Seasons()) {
        if (record->Valid == settled || !IsOver(season)) continue;
        for (auto& [id, count] : PayAll(season, *record)) all[id] += count;
    }
    CommonUtils::AddRewards(all, {ItemChangeReason::VavorevPassGetReward});
    return all;
}

// ---- The golden ticket

bool BattlePassActivityModel::goldenTicketState() const { return storage() && storage()->GoldenTicketState > 0; }
// The ticket's perks end with the running season, while goldenTicketState() stays true, so golden
// rewards can still be claimed afterwards.
bool BattlePassActivityModel::goldenTicketActivated() const { return state() == State::Running && goldenTicketState(); }

bool BattlePassActivityModel::NeedPlayUnlockAnimation() const { return goldenTicketActivated() && Preferences::Instance().GetInt(unlockKey) != 1; }
void BattlePassActivityModel::UnlockAnimationPlayed() const { Preferences::Instance().SetInt(unlockKey, 1); }

int BattlePassActivityModel::GetGoldenTicketReward(Perk perk) const {
    const std::vector<int>& perks = config().activity().GoldenTicketBundle;
    size_t index = static_cast<size_t>(perk);
    return index < perks.size() ? perks[index] : 0;
}

std::pair<int, int> BattlePassActivityModel::GetGoldenTicketRewardCount(Perk perk) const {
    const BoostConfig* more = StoreUIModel::Instance().GetBoostConfigByBoostId(BoostTypeEnum::E_AddTime);
    // What the player has without the ticket, in the order of Perk's values. A new perk needs an
    // entry here as well as in GoldenTicketBundle.
    const int without[] = {EnergyModel::Instance().MaxEnergyConfig(), GameCommonConst::C_AddCustomerCountOnce,
                           more ? more->Duration : 0};
    return {without[static_cast<size_t>(perk)], GetGoldenTicketReward(perk)};
}

// The two boosts that the ticket makes stronger show it.
void BattlePassActivityModel::UpdateExtraEnergy() const {
    // Sets the perks or takes them back, depending on the present state, so it can be called again
    // at any change.
    const bool golden = goldenTicketActivated();
    EnergyModel::Instance().SetExtraMaxEnergy(golden ? GetGoldenTicketReward(Perk::MaxEnergy) : 0);
    CommonUtils::SetBoostPicture(BoostTypeEnum::E_AddTime, golden ? atlasPath() + ":BattlePass_Icon_MoreTime_2" : "");
    CommonUtils::SetBoostPicture(BoostTypeEnum::E_AddCustomer, golden ? atlasPath() + ":BattlePass_Icon_MoreCustomer_2" : "");
}

void BattlePassActivityModel::OnBuyGoldenTicket(int coins) {
    Preferences::Instance().Delete(unlockKey);
    // Needs a record, so the player must have joined. The coins are only used to work out the
    // level and aren't added here. The stored value is that level plus 1: 6 for level 5. It has to
    // be written before UpdateExtraEnergy, which reads it.
    storage()->GoldenTicketState = CalculateLevelUpCount(coins) + 1;
    UpdateExtraEnergy();
    EventDispatcher::Raise(BattlePassChangedEvent{});
}

std::optional<RewardList> BattlePassActivityModel::OnBuyGoldenTicketOf(const std::string& season) {
    std::string key = "Activity_" + season;
    StorageCookBattlePassActivity* record = IsOver(key) ? Seasons().Find(key) : nullptr;
    // No value means that the season isn't over, has no record or has its ticket already; an empty
    // list means that nothing is paid now. The rewards are only returned, without the AddRewards
    // that TakeLeftovers calls.
    if (!record || record->GoldenTicketState > 0) return {};
    record->GoldenTicketState = record->Level + 1;
    record->Valid = joined;                              // still owed if there are no tables that can be read
    return PayAll(key, *record);
}

// ---- Lucky days

int64_t BattlePassActivityModel::luckyDaysLastTime() const {
    const BattlePassConfig& season = config().activity();
    int64_t now = state() == State::Running ? GetStateTime() : -1;
    for (size_t i = 0; i < std::min(season.LuckyDaysOpenTime.size(), season.LuckyDaysTime.size()); ++i) {
        // The tables' numbers are multiplied as 64 bits, because 30 days of seconds times 1000 no
        // longer fit into an int. An opening at 100 for 50 runs from 100000 to 150000: at 120000,
        // since is 20000 and 30000 are left. Outside the running season now is -1, which lies
        // before any opening from 0 on.
        int64_t since = now - season.LuckyDaysOpenTime[i] * int64_t{1000}, length = season.LuckyDaysTime[i] * int64_t{1000};
        if (since > 0 && since < length) return std::min(length - since, GetStateLastTime());   // the season may end before it
    }
    return 0;
}

int BattlePassActivityModel::luckyDaysRewardRate() const {
    // The rate is at least 1, so a zero in the table can't take away a level's coins.
    return luckyDaysLastTime() > 0 ? std::max(config().activity().LuckyDaysRewardsRate, 1) : 1;
}
