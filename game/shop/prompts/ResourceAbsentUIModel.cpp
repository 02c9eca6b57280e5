#include "game/shop/prompts/ResourceAbsentUIModel.h"

#include "engine/data/MainLoop.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/ResourceAbsentUIController.h"
#include "game/ui/windows/UIManager.h"

// The first units at the full price, the next ones a quarter less, the rest at half. Rounded only at the end.
static int PriceOf(const UtilityExchange& rate, int units) {
    auto amount = static_cast<float>(units);
    float full = std::min(amount, rate.factor2), reduced = std::clamp(amount, rate.factor2, rate.factor3) - rate.factor2;
    float half = std::max(amount - rate.factor3, 0.0f);
    float price = std::ceil(rate.factor1 * full + rate.factor1 * reduced * 0.75f + rate.factor1 * half * 0.5f);
    return price < 1e9f ? static_cast<int>(price) : INT32_MAX;   // more than anybody has
}

ResourceAbsentUIModel::Bill ResourceAbsentUIModel::BillFor(const RewardList& price) {
    Bill bill;
    for (auto& [id, count] : price) {
        int held = 0, missing = std::max(0, -CommonUtils::ItemDifference(id, count, held));
        if (int own = count - missing; own > 0) bill.spent[id] = CappedSum(bill.spent.Get(id), own);
        if (missing == 0) continue;
        bill.missing[id] = missing;
        const UtilityExchange* rate = GameConfigManager::Instance().GetUtilityExchange(id);
        if (rate) bill.spent[rate->costItemID] = CappedSum(bill.spent.Get(rate->costItemID), PriceOf(*rate, missing));
        else bill.covered = false;
    }
    for (auto& [id, count] : bill.spent) bill.covered = bill.covered && CommonUtils::ItemEnough(id, count);
    return bill;
}

bool ResourceAbsentUIModel::Pay(const RewardList& price) {
    Bill bill = BillFor(price);
    if (!bill.covered) return false;
    for (auto& [id, count] : bill.spent) CommonUtils::CostItem(id, count, {ItemChangeReason::ItemChangeDiamondTransfer});
    return true;
}

bool ResourceAbsentUIModel::CanTransition(const std::vector<int>& rewardIds) const {
    return std::ranges::all_of(rewardIds, [](int id) {
        return RewardsConfig::IsType(id, RewardType::Diamond) || GameConfigManager::Instance().GetUtilityExchange(id);
    });
}

void ResourceAbsentUIModel::OpenAbsentTransition(int cost1Id, int cost1Num, std::function<void(bool)> done, int cost2Id, int cost2Num) {
    RewardList price;
    if (cost1Id > 0) price[cost1Id] += cost1Num;
    if (cost2Id > 0) price[cost2Id] += cost2Num;
    Open(price, std::move(done));
}

void ResourceAbsentUIModel::OpenResourceAbsent(int storeId, std::function<void(bool)> done) {
    const UtilityItemStore* item = GameConfigManager::Instance().GetUtilityItem(storeId);
    if (!item) return Open({}, std::move(done));
    OpenAbsentTransition(item->price1ID, item->price1Num, std::move(done), item->price2ID, item->price2Num);
}

void ResourceAbsentUIModel::Open(const RewardList& price, std::function<void(bool)> done) {
    auto* window = price.Empty() ? nullptr
                                 : UIManager::Instance().OpenWindow<ResourceAbsentUIController>(
                                       "Common/ResourceAbsentUI", UIWindowType::PopupTip,
                                       [&](ResourceAbsentUIController& opened) { opened.SetData(price, std::move(done)); });
    if (!window && done) MainLoop::Instance().Post([done = std::move(done)] { done(false); });
}
