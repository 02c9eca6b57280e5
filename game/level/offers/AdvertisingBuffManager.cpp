#include "game/level/offers/AdvertisingBuffManager.h"

#include "engine/core/Random.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"

COLUMNS(AdvertisingBuffConfig, buffId, title, desc, beizhu, buffType, buffGroup, buffValue, buffLevel, buffWeights, userBuffWeights, mapId,
        upgradeId, regionalFoodId, lowestValue, bigImageAtlas, bigImage, smallImageAtlas, smallImage)

template <class T>
static bool Holds(const std::vector<T>& list, T item) { return std::ranges::find(list, item) != list.end(); }

static bool IsBig(const AdvertisingBuffConfig* card) { return card->buffLevel == 1; }

static bool IsCookTime(const AdvertisingBuffConfig& card) {
    return card.buffType == BuffType::CookTimeBy || card.buffType == BuffType::CookTimeTo;
}

bool AdvertisingBuffManager::ShouldOpenUI() const {
    const StorageBuff& habits = PlayerSave().BuffData;
    return habits.AllCounts + habits.ChangeCounts > 9;
}

void AdvertisingBuffManager::ClearInfo() {
    shown.clear();
    used.clear();
    groups.clear();
    bigCount = WatchCount = 0;
}

// ---- The cards

AdvertisingBuffManager::Cards AdvertisingBuffManager::RoundConfigs(int mapId, bool isFirst) {
    if (Configs.empty()) InitConfigs();
    StorageBuff& habits = PlayerSave().BuffData;
    bool others = !isFirst && HasOtherCards();
    Cards before = std::exchange(shown, {});
    groups.clear();
    if (isFirst) {
        used.clear();
        map = mapId;
        int64_t taken = 0;
        for (const auto& [id, times] : habits.MapWeight) taken += times;
        if (taken < 5 || (taken + 1) % 5 == 0) {
            Draw(Pool::Big, 1);
            Draw(Pool::Small, 2);
        } else {
            Draw(Pool::All, 3);
        }
        bigCount = GetShowBigCount();
        if (!forced.empty()) shown.clear();
        for (int id : std::exchange(forced, {}))
            if (const AdvertisingBuffConfig* card = GetConfig(id)) shown.push_back(card);
    } else {
        ++habits.ChangeCounts;
        ++WatchCount;
        bigCount = std::min(bigCount + 1, 3);
        int tries = 0;
        do {                                         // a video must not bring the same three cards, if there are others
            groups.clear();
            shown.clear();
            Draw(Pool::Big, bigCount);
            Draw(Pool::Small, 3 - static_cast<int>(shown.size()));   // not every level has three big cards
        } while (others && ++tries < 20 && std::ranges::is_permutation(shown, before));
    }
    return shown;
}

bool AdvertisingBuffManager::Helps(const AdvertisingBuffConfig& card) const {
    if (card.buffType == BuffType::LevelTime) return HasTimeLimit;
    if (card.buffType == BuffType::Guests) return HasGuestLimit;
    if (CooksAtOnce && IsCookTime(card)) return false;
    if (!CoinsMatter && card.buffType == BuffType::Price) return false;
    return card.upgradeId.empty() || GetItemLevel(card.upgradeId.front()) >= 0;
}

int AdvertisingBuffManager::GetItemLevel(int upgradeId) const {
    return ClientMgr::Instance().IsMap99 ? 2 : NewUpgradeManager::Instance().GetLevel(upgradeId, map);   // the holiday kitchen's are all alike
}

// A random position in the sum of all weights picks the first card; then come those that follow in the table, one of each group.
void AdvertisingBuffManager::Draw(Pool type, int count) {
    bool allBig = type == Pool::Big && count == 3;
    Cards pool;
    int64_t all = 0;
    for (const AdvertisingBuffConfig& card : Configs) {
        if (card.mapId != map || !Helps(card) || (type != Pool::All && IsBig(&card) != (type == Pool::Big))) continue;
        pool.push_back(&card);
        all += WeightOf(card, allBig);
    }
    int64_t place = Random::Instance().Between(0, static_cast<int>(std::clamp<int64_t>(all, 0, INT_MAX))), sum = 0;
    for (int walk = 0; count > 0; ++walk) {
        size_t before = shown.size();
        for (const AdvertisingBuffConfig* card : pool) {
            sum += WeightOf(*card, allBig);
            if (count <= 0 || sum < place || Holds(groups, card->buffGroup)) continue;
            groups.push_back(card->buffGroup);
            shown.push_back(card);
            --count;
        }
        if (walk > 0 && shown.size() == before) return;   // there are not enough groups
    }
}

// If all three are big, cards that the player often takes are more likely, unless their item can still be upgraded. On map 99 no card for
// an item becomes more likely.
int AdvertisingBuffManager::WeightOf(const AdvertisingBuffConfig& card, bool allBig) const {
    if (!allBig) return card.buffWeights;
    if (!card.upgradeId.empty()) {
        auto tables = MapConfigManager::Instance().GetMapConfigSet(map);
        int item = card.upgradeId.front(), level = NewUpgradeManager::Instance().GetLevel(item, map);
        if (ClientMgr::Instance().IsMap99 || !tables || tables->GetUpConfigs(item, level + 1)) return card.buffWeights;
    }
    return card.buffWeights + static_cast<int>(std::min<int64_t>(card.buffWeights, PlayerSave().BuffData.MapWeight.Get(card.buffId)));
}

const AdvertisingBuffConfig* AdvertisingBuffManager::GetConfig(int buffId) const {
    return FindRow(Configs, buffId, &AdvertisingBuffConfig::buffId);
}

int AdvertisingBuffManager::GetShowBigCount() const { return static_cast<int>(std::ranges::count_if(shown, IsBig)); }

bool AdvertisingBuffManager::HasOtherCards() const {
    bool allBig = GetShowBigCount() >= 3;                    // then the next cards must all be big, too
    return std::ranges::any_of(Configs, [&](const AdvertisingBuffConfig& card) {
        return card.mapId == map && Helps(card) && !Holds(shown, &card) && (!allBig || IsBig(&card));
    });
}

void AdvertisingBuffManager::SetUseConfigs(Cards taken) {
    used = std::move(taken);
    StorageBuff& habits = PlayerSave().BuffData;
    if (used.size() > 2) ++habits.AllCounts;
    for (const AdvertisingBuffConfig* card : used) habits.MapWeight.Add(card->buffId, 1);
}

// ---- The level

int AdvertisingBuffManager::ValueOf(BuffType type) const {
    auto found = std::ranges::find(used, type, &AdvertisingBuffConfig::buffType);
    return found == used.end() ? 0 : (*found)->buffValue;
}

float AdvertisingBuffManager::GetPatienceTime() const { return static_cast<float>(ValueOf(BuffType::Patience)); }
float AdvertisingBuffManager::GetLevelTime() const { return static_cast<float>(ValueOf(BuffType::LevelTime)); }
float AdvertisingBuffManager::GetCustomer() const { return static_cast<float>(ValueOf(BuffType::Guests)); }

float AdvertisingBuffManager::GetFoodPrice(int foodId) const {
    for (const AdvertisingBuffConfig* card : used)
        if (card->buffType == BuffType::Price && Holds(card->regionalFoodId, foodId)) return static_cast<float>(card->buffValue);
    return 0;
}

CookTimeBuff AdvertisingBuffManager::GetCookTime(int areaId) const {
    CookTimeBuff help;
    for (const AdvertisingBuffConfig* card : used) {
        if (!IsCookTime(*card) || !Holds(card->regionalFoodId, areaId)) continue;
        help.value = static_cast<float>(card->buffValue);
        help.ReduceTo = card->buffType == BuffType::CookTimeTo;
        if (!help.ReduceTo) help.Min = static_cast<float>(card->lowestValue);
    }
    return help;
}

std::string AdvertisingBuffManager::GetBuffString() const {
    std::string text;
    for (const AdvertisingBuffConfig* card : used) text += fmt::format("{}_", card->buffId);
    return text;
}

std::string AdvertisingBuffManager::GetBuffDesc() const {
    static constexpr const char* kinds[] = {"", "price", "less cooking time", "cooking time", "patience", "level time", "guests"};
    std::string text;
    for (const AdvertisingBuffConfig* card : used) {
        const char* kind = kinds[std::clamp(static_cast<int>(card->buffType), 0, 6)];
        text += fmt::format("{}_{}_{}_{}|", card->buffId, card->beizhu, kind, card->buffValue);
    }
    return text;
}

// ---- For the debug tools

void AdvertisingBuffManager::Debug_Clear() {
    StorageBuff& habits = PlayerSave().BuffData;
    habits.MapWeight.Clear();
    habits.AllCounts = habits.ChangeCounts = 0;
}

void AdvertisingBuffManager::Debug_buffIDs(const std::string& ids) {
    forced.clear();
    for (std::string_view id : Split(ids, '_')) forced.push_back(CommonUtils::StringToInt(id));
}
