#include "game/level/offers/NoticeGetPropsController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/economy/DiamondModel.h"
#include "game/level/offers/NoticeRechargeController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/GameUIController.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(NoticeGetPropsController, NoticeGetPropsController::Path)

NoticeGetPropsController* NoticeGetPropsController::Open(const BoostConfig& boost, LevelCollection& level, std::function<void()> bought) {
    return UIManager::Instance().OpenWindow<NoticeGetPropsController>(
        Path, UIWindowType::PopupTip, [&](NoticeGetPropsController& window) { window.SetData(boost, level, std::move(bought)); });
}

void NoticeGetPropsController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { OnBuyButtonClick(); });
}

void NoticeGetPropsController::SetData(const BoostConfig& boost, LevelCollection& paused, std::function<void()> bought) {
    boostConfig = &boost;
    level = &paused;
    callBack = std::move(bought);
    view.TitleTextText->SetTerm(boost.Name);
    view.DescribeText->SetTerm(boost.Desc);
    view.IconImage->SetSprite(boost.AtlasName + ":" + boost.Image);
    view.CountText->SetText(fmt::format("x{}", boost.BuyCount));
    int price = StoreUIModel::Instance().PriceOf(boost);
    view.GemTransform->SetActive(price > 0);
    view.CostText->SetText(price > 0 ? std::to_string(price) : Text("UI_common_free"));
    view.BuyButtonImage->SetSprite(price > 0 ? "UICommon:button_gold" : "UICommon:button_green");
}

void NoticeGetPropsController::OnBuyButtonClick() {
    if (IsClosing()) return;
    ItemChangeReasonArgs reason{ItemChangeReason::BuyInLevelBoost, std::to_string(level->Number())};
    StoreUIModel& store = StoreUIModel::Instance();
    if (!store.TakeFreeBoost(*boostConfig)) {
        if (!DiamondModel::Instance().CostDiamond(boostConfig->CostDiamond, reason)) {
            NoticeRechargeController::Open(*boostConfig, *level);
            return;
        }
        store.AddBoostBuyCount(boostConfig->BoostId, 1);
        store.AddBoost(boostConfig->BoostId, boostConfig->BuyCount, reason);
    }
    if (level->GameUICtr) level->GameUICtr->RefreshFoodBoostUI();
    std::function<void()> bought = std::exchange(callBack, {});
    Close();
    if (bought) bought();
}
