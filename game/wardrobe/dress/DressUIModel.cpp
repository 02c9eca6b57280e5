#include "game/wardrobe/dress/DressUIModel.h"

#include "engine/draw/Sprite.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/ItemChange.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/wardrobe/dress/DressUIContext.h"
#include "game/wardrobe/dress/DressUIController.h"
#include "game/world/CareerUtils.h"

void DressUIModel::OpenShop() {
    if (RoleManager::Instance().mainRole()) DressUIController::Open();
}

bool DressUIModel::ShowGuild() const {
    bool now = DebugFlags::Current().AllFeatures || (CommonUtils::IsOpenFrom(1019) && !CommonUtils::IsOpenAfter(1019));
    return RoleManager::Instance().mainRole() && now && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Open_Dress);
}

// ---- Buying

void DressUIModel::Buy(const DressShopItem& item, std::function<void()> bought) {
    auto own = [item, bought = std::move(bought)] {
        if (item.suit) RoleManager::OwnSuit(*item.suit);
        else RoleManager::OwnPart(item.id);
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
