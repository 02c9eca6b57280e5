#include "game/character/dress/DressUIModel.h"

#include "engine/draw/Sprite.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/dress/DressUIContext.h"
#include "game/character/dress/DressUIController.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/RewardKinds.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/ItemChange.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/world/CareerUtils.h"

void DressUIModel::OpenShop() {
    if (RoleManager::Instance().mainRole()) DressUIController::Open();
}

bool DressUIModel::ShowGuild() const {
    bool now = DebugFlags::Current().AllFeatures || (CommonUtils::IsOpenFrom(1019) && !CommonUtils::IsOpenAfter(1019));
    return RoleManager::Instance().mainRole() && now && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Open_Dress);
}

// ---- Rewards

static void OwnPart(int partId) {
    const PartConfig* part = DollConfigManager::Instance().GetPartConfig(partId);
    if (part) Role().SetOwnedPart(part->type, partId);
}

static void OwnSuit(const SetConfig& suit) {
    Role().SetOwnedSuit(suit.setId);
    for (int part : suit.element) OwnPart(part);
}

static void PutOn(void (RoleData::*change)(int), int id) {
    Role* player = RoleManager::Instance().mainRole();
    if (!player) return;
    RoleData look = player->Data();
    (look.*change)(id);
    player->Wear(look);
    EventDispatcher::Raise(RoleHeadChangeEvent{});
}

static const RewardKind parts(RewardType::DressPart, {.Give = [](const RewardsConfig& part, int, const ItemChangeReasonArgs&, bool) {
    DressUIModel::Instance().AddPart(part.DressId);
}});
static const RewardKind suits(RewardType::DressSuit, {.Give = [](const RewardsConfig& suit, int, const ItemChangeReasonArgs&, bool) {
    DressUIModel::Instance().AddSuit(suit.DressId);
}});

void DressUIModel::AddPart(int partId) {
    OwnPart(partId);
    PutOn(&RoleData::SetPart, partId);
}

void DressUIModel::AddSuit(int suitId) {
    ::Role().SetOwnedSuit(suitId);                   // even if these tables don't know it yet: it shows up once they do
    if (const SetConfig* suit = DollConfigManager::Instance().GetSetConfig(suitId)) OwnSuit(*suit);
    PutOn(&RoleData::SetSuit, suitId);
}

std::pair<int, int> DressUIModel::ReplaceOwned(int reward, int count) {
    const RewardsConfig* clothes = reward > 0 ? GameConfigManager::Instance().GetReward(reward) : nullptr;
    const ::Role* player = RoleManager::Instance().mainRole();
    if (!player || !clothes || !CommonUtils::IsDressReward(*clothes)) return {reward, count};
    RoleData role = player->Data();
    bool has = clothes->Type == RewardType::DressSuit ? role.OwnsSuit(clothes->DressId) : role.Owns(clothes->DressId);
    const DressShopConfig* price = has ? DollConfigManager::Instance().GetShopDress(clothes->DressId) : nullptr;
    return price && price->banknote > 0 ? std::pair(BillReward, price->banknote) : std::pair(reward, count);
}

// ---- Buying

void DressUIModel::Buy(const DressShopItem& item, std::function<void()> bought) {
    auto own = [item, bought = std::move(bought)] {
        if (item.suit) OwnSuit(*item.suit);
        else OwnPart(item.id);
        bought();
    };
    const ItemChangeReasonArgs reason{ItemChangeReason::ItemChangeDress,
                                      fmt::format("[{{key:{},value:{}}}]", item.part ? item.part->type : 0, item.id)};
    if (item.banknote >= 1) {
        if (BillModel::Instance().CostBill(item.banknote, reason)) return own();
        auto& prompt = ResourceAbsentUIModel::Instance();
        auto answered = [own = std::move(own), reason, bills = BillModel::Instance().BillNumber()](bool paid) {
            if (!paid) return;
            ZIRA::Instance().SendItemChangeEvent(Item::Bill, -bills, bills, reason);
            own();
        };
        if (prompt.CanTransition({prompt.gBillRewardId})) prompt.OpenAbsentTransition(prompt.gBillRewardId, item.banknote, answered);
        else CommonUtils::ShowCommonTip("&key.UI_no_internet_tips");
    } else if (DiamondModel::Instance().CostDiamond(item.diamond, reason)) own();
    else StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase, {});
}

void DressUIModel::ForgetClothes() {
    Run([]() -> Routine {
        co_await NextFrame();   // until then the window's nodes use them
        Atlases::Instance().ForgetUnused();
    });
}
