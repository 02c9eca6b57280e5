#include "game/shop/store/SpinModel.h"

#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/economy/CoinModel.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"

static StorageSpin& History() { return PlayerSave().SpinData; }
static const ::GlobalConfig& Rules() { return GameConfigManager::Instance().GlobalConfig; }
static int64_t ResetTime() { return Rules().FortuneWheelResetTime * int64_t{1000}; }

// The three lists must be of the same length. Of the turns before the newest 500, those that are older than `from` are forgotten. Called
// before each spin, since another save, perhaps from an older game, may be loaded at any time.
static void Tidy(int64_t from) {
    StorageSpin& turns = History();
    while (turns.IsOpenMode.Size() < turns.Id.Size()) turns.IsOpenMode.Add(true);
    size_t whole = std::min({turns.Id.Size(), turns.Time.Size(), turns.IsOpenMode.Size()});
    auto inAll = [&turns](auto change) {
        change(turns.Id);
        change(turns.Time);
        change(turns.IsOpenMode);
    };
    inAll([whole](auto& list) {
        if (list.Size() > whole) list.RemoveRange(whole, list.Size() - whole);
    });
    for (size_t turn = whole > 500 ? whole - 500 : 0; turn-- > 0;)
        if (turns.Time[turn] < from) inAll([turn](auto& list) { list.RemoveAt(turn); });
}

std::vector<const FortuneWheelConfig*> SpinModel::SectorRows() const {
    std::vector<const FortuneWheelConfig*> rows;
    for (const FortuneWheelConfig& row : GameConfigManager::Instance().FortuneWheelConfigs) rows.push_back(&row);
    std::ranges::stable_sort(rows, {}, [](const FortuneWheelConfig* row) { return std::pair(row->IsJackpot, row->Id); });
    return rows;
}

bool SpinModel::TablesComplete() const {
    std::vector<const FortuneWheelConfig*> rows = SectorRows();
    const std::vector<FortuneWheelWeightConfig>& groups = GameConfigManager::Instance().FortuneWheelWeightConfigs;
    auto leadsNowhere = [&](const FortuneWheelWeightConfig& group) {   // five turns may go from one group to the next
        return group.TimesToNextGroup > 0 && !FindRow(groups, group.NextGroupID, &FortuneWheelWeightConfig::Id);
    };
    return rows.size() == Sectors && rows[Jackpot]->IsJackpot && !rows[Jackpot - 1]->IsJackpot &&
           Rules().FortuneWheelPriceFactor.size() >= 3 && Group() && std::ranges::none_of(groups, leadsNowhere);
}

RewardList SpinModel::RewardsOf(int sector) const {
    std::vector<const FortuneWheelConfig*> rows = SectorRows();
    if (sector < 0 || static_cast<size_t>(sector) >= rows.size()) return {};
    const FortuneWheelConfig& row = *rows[static_cast<size_t>(sector)];
    if (!row.IsJackpot) return CommonUtils::RewardsOf({{row.Reward1ID, row.Reward1Num}});
    return CommonUtils::RewardsOf({{row.Reward1ID, row.Reward1Num}, {row.Reward2ID, row.Reward2Num}, {row.Reward3ID, row.Reward3Num},
                                   {row.Reward4ID, row.Reward4Num}, {row.Reward5ID, row.Reward5Num}});
}

// ---- The day of the wheel, in local time; it can begin later than at midnight

int64_t SpinModel::Now() {
    const auto& turns = History().Time;
    return GameDay::Guess(turns.Empty() ? 0 : turns[turns.Size() - 1]);
}

int64_t SpinModel::LastReset() const { return CommonUtils::GetLocalMidnight(Now() - ResetTime()) + ResetTime(); }
int64_t SpinModel::NextDay() const { return CommonUtils::GetLocalMidnight(Now() - ResetTime(), 1) + ResetTime(); }

// Turns in the future don't count: a clock was ahead. They may stand between today's.
int SpinModel::TodayCount() const {
    auto isToday = [from = LastReset(), to = Now()](int64_t time) { return from <= time && time <= to; };
    return static_cast<int>(std::ranges::count_if(History().Time, isToday));
}

int SpinModel::Price(int turns) const {
    const std::vector<int>& factors = Rules().FortuneWheelPriceFactor;
    int64_t price = 0;
    if (factors.size() < 3) return 0;
    for (int64_t turn = TodayCount(), last = turn + turns; turn < last; ++turn)
        if (turn > 0) price += factors[0] * turn * turn + factors[1] * turn + factors[2];
    return static_cast<int>(std::clamp<int64_t>(price, 0, INT_MAX));
}

// ---- Where it stops

const FortuneWheelWeightConfig* SpinModel::Group() const {
    const std::vector<FortuneWheelWeightConfig>& groups = GameConfigManager::Instance().FortuneWheelWeightConfigs;
    const auto& times = History().Time;
    int type = !times.Empty() && times[0] < LastReset() ? 2 : 1;
    int turns = TodayCount();
    const FortuneWheelWeightConfig* group = FindRow(groups, type, &FortuneWheelWeightConfig::GroupType);
    for (size_t walked = 0; group && group->TimesToNextGroup > 0 && walked < groups.size(); ++walked) {
        turns -= group->TimesToNextGroup;
        if (turns < 0) break;
        group = FindRow(groups, group->NextGroupID, &FortuneWheelWeightConfig::Id);
    }
    return group && group->Weight.size() == Sectors ? group : nullptr;
}

int SpinModel::Draw(const FortuneWheelWeightConfig& group) const {
    const StorageSpin& turns = History();
    std::vector<int> weights = group.Weight;
    // Where the table says so, no sector comes twice in a row, and the jackpot neither too soon nor too late.
    const int last = turns.Id.Empty() ? -1 : turns.Id[turns.Id.Size() - 1];
    if (!group.IsNoLastRewardGroup && last >= 0 && last < Sectors) weights[static_cast<size_t>(last)] = 0;
    if (group.IsOpenMode) {
        int since = 0, all = static_cast<int>(turns.Id.Size());
        bool had = false;
        while (!had && since < all) {
            auto turn = static_cast<size_t>(all - 1 - since++);
            had = turns.Id[turn] == Jackpot && turns.IsOpenMode[turn];
        }
        if (since >= Rules().FortuneWheelWinJackpotCount && Rules().FortuneWheelWinJackpotCount > 0) return Jackpot;
        if (since <= Rules().FortuneWheelNoJackpotCount) weights[Jackpot] = 0;
    }
    if (std::ranges::all_of(weights, [](int weight) { return weight <= 0; })) weights = group.Weight;
    return Random::Instance().Weighted(weights);
}

std::vector<int> SpinModel::Spin(int turns) {
    std::vector<int> sectors;
    CoinModel& coins = CoinModel::Instance();
    Tidy(LastReset() - GameDay::day);
    int price = Price(turns);
    if (!TablesComplete() || coins.CoinNumber() < price) return sectors;
    StorageSpin& history = History();
    for (int turn = 0; turn < turns; ++turn) {
        const FortuneWheelWeightConfig* group = Group();
        if (!group) break;
        int sector = Draw(*group);
        sectors.push_back(sector);
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventSpin, std::to_string(price),
                                       std::to_string((sector + 1) % Sectors), turns > 1 ? "TRUE" : "FALSE");
        history.Id.Add(sector);
        history.Time.Add(Now());
        history.IsOpenMode.Add(group->IsOpenMode);
        CommonUtils::AddRewards(RewardsOf(sector), {ItemChangeReason::ItemChangeSpin});
    }
    if (price > 0) coins.CostCoin(price, {ItemChangeReason::ItemChangeSpin});
    StorageManager::Instance().SaveToLocal();
    return sectors;
}
