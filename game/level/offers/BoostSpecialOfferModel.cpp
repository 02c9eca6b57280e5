#include "game/level/offers/BoostSpecialOfferModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/BoostModel.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleController.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/ClientMgr.h"

CHECK_STEP(CheckBoostSpecialOffer) { return BoostSpecialOfferModel::Instance().TryOpenDialog(); }

GOODS(BoostOffer) {
    Order whole = order;
    const auto& packages = GameConfigManager::Instance().BoostSpecialOfferConfigs;
    auto orderOf = [](const BoostSpecialOfferConfig& package) {
        return Order{.Rewards = CommonUtils::SumOfRewards(package.RewardItemList, package.RewardItemCountList)};
    };
    if (!Orders::Restore(whole, packages, &BoostSpecialOfferConfig::ShopItemId, orderOf)) return false;
    BoostSpecialOfferModel::Instance().Bought(order.ShopItemId);
    Orders::Instance().Give(whole);
    return true;
}

bool BoostSpecialOfferModel::TrySetBoostSpecialOffer(const LevelResult& result) {
    BoostTypeEnum boost = BoostModel::GetRecommendBoost(*result.LevelCollection->CopyConfig);
    bool used = std::ranges::count(result.BoostsInUse(), boost) > 0;
    return used && StoreUIModel::Instance().BoostCount(boost) == 0 && TrySetBoostSpecialOffer(boost);
}

// One offer at a time, and none for a boost whose offer the player has bought today.
bool BoostSpecialOfferModel::TrySetBoostSpecialOffer(BoostTypeEnum boost) {
    StorageCook& save = PlayerSave();
    int id = static_cast<int>(boost);
    const BoostSpecialOfferConfig* row =
        FindRow(GameConfigManager::Instance().BoostSpecialOfferConfigs, boost, &BoostSpecialOfferConfig::OriginalItem);
    if (!row || row->IsOpen == 0 || !GetBoostSpecialOfferConfig().empty()) return false;
    if (GameDay::IsToday(save.BoostSpecialOfferBuyTimeDic.Get(id))) return false;
    if (!ActivityModel::CheckOpenType(row->OpenType, row->OpenTypeParam)) return false;
    save.BoostSpecialOfferBoostId = id;
    save.BoostSpecialOfferEndTime = APIManager::Instance().GetServerTime() + int64_t{row->Duration} * 1000;
    save.BoostSpecialOfferCurBuyState = false;
    save.BoostSpecialIsPopWindow = false;
    return true;
}

std::vector<SaleModel::Sale> BoostSpecialOfferModel::GetBoostSpecialOfferConfig() const {
    const StorageCook& save = PlayerSave();
    std::vector<SaleModel::Sale> packages;
    if (save.BoostSpecialOfferBoostId == 0 || save.BoostSpecialOfferEndTime <= APIManager::Instance().GetServerTime() ||
        save.BoostSpecialOfferCurBuyState)
        return packages;
    std::vector<const BoostSpecialOfferConfig*> rows;
    for (const BoostSpecialOfferConfig& row : GameConfigManager::Instance().BoostSpecialOfferConfigs)
        if (static_cast<int>(row.OriginalItem) == save.BoostSpecialOfferBoostId) rows.push_back(&row);
    int64_t left = save.BoostSpecialOfferEndTime - APIManager::Instance().GetServerTime();
    if (rows.empty() || left > rows.front()->Duration * int64_t{2000}) return packages;   // the offer was made while the clock was ahead
    std::ranges::stable_sort(rows, {}, &BoostSpecialOfferConfig::Position);
    for (const BoostSpecialOfferConfig* row : rows) {
        SaleConfig sale{.Id = row->Id,
                        .ShopItemId = row->ShopItemId,
                        .MaxBuyCount = 1,
                        .Discount = row->Discount,
                        .RewardItemList = row->RewardItemList,
                        .RewardItemCountList = row->RewardItemCountList,
                        .Title = "UI_sale_boost",
                        .Name = row->Name};
        sale.ActivityBundleId = fmt::format("boost{}", row->Id);
        sale.EndTime = save.BoostSpecialOfferEndTime;
        if (SaleModel::IsUsable(sale)) packages.push_back(std::make_shared<const SaleConfig>(std::move(sale)));
    }
    return packages;
}

bool BoostSpecialOfferModel::Open(bool isAuto) {
    std::vector<SaleModel::Sale> packages = GetBoostSpecialOfferConfig();
    auto canStillBuy = [this](const SaleConfig&) { return !GetBoostSpecialOfferConfig().empty(); };
    BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementBoostSpecialOffer,
                     .data1 = std::to_string(ClientMgr::Instance().MaxLevel()),
                     .data2 = std::to_string(PlayerSave().BoostSpecialOfferBoostId)};
    if (packages.empty() || !SaleController::Open(packages, extra, canStillBuy)) return false;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventBoostSpecialOfferAutopop, extra.data1, extra.data2, {}, {}, isAuto);
    return true;
}

bool BoostSpecialOfferModel::TryOpenDialog() {
    StorageCook& save = PlayerSave();
    if (save.BoostSpecialIsPopWindow || !Open(true)) return false;
    save.BoostSpecialIsPopWindow = true;
    return true;
}

// The purchase may arrive after its offer has ended.
void BoostSpecialOfferModel::Bought(int shopItemId) {
    const BoostSpecialOfferConfig* row =
        FindRow(GameConfigManager::Instance().BoostSpecialOfferConfigs, shopItemId, &BoostSpecialOfferConfig::ShopItemId);
    if (!row) return;
    int boost = static_cast<int>(row->OriginalItem);
    StorageCook& save = PlayerSave();
    save.BoostSpecialOfferBuyTimeDic.Set(boost, GameDay::Now());
    if (save.BoostSpecialOfferBoostId == boost) save.BoostSpecialOfferCurBuyState = true;
}
