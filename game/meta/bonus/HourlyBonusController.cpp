#include "game/meta/bonus/HourlyBonusController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EColor.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

WINDOW(HourlyBonusController, HourlyBonusController::Path)

// It also opens over the street of an event. A normal window would close that, and so end the visit.
HourlyBonusController* HourlyBonusController::Open() { return UIManager::Instance().OpenWindow<HourlyBonusController>(Path, UIWindowType::PopupTip); }

void HourlyBonusController::PrivateAwake() {
    view.GradeButtonButton->OnClick([this] { OnClickUpLevelButton(); });
    Keep(EventDispatcher::Listen([this](const DiamondChangeEvent&) { ReloadUi(); }));
    ReloadUi();
}

void HourlyBonusController::ReloadUi() {
    const HourlyBonusModel& cake = HourlyBonusModel::Instance();
    view.LevelText->SetText(Text("&key.UI_level_common_big_lv") + std::to_string(cake.GetHourlyBonusLevel()));
    view.CurRewardText->SetText(std::to_string(cake.GetRewardNum()));
    const HourlyBonusConfig* next = cake.GetNextLevelConfig();
    view.NextLevelTransform->SetActive(next);
    view.GradeButtonTransform->SetActive(next);
    view.MaxLevelTransform->SetActive(!next);
    if (!next) return;
    view.NextRewardText->SetText(std::to_string(next->ProduceCount));
    view.PriceText->SetText(std::to_string(next->CostDiamond));
    view.PriceText->SetTint(DiamondModel::Instance().DiamondNumber() < next->CostDiamond ? EColor::NOT_HAS_COINS : Color{});
}

void HourlyBonusController::OnReloadWindow() { ReloadUi(); }

void HourlyBonusController::OnClickUpLevelButton() {
    if (HourlyBonusModel::Instance().UpLevel()) {
        view.GradeButtonButton->IgnoreClicks();
        Sound::Instance().PlayEffect("sfx_purchase_success");
        return ReloadUi();
    }
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase,
                                       {.placement = MonetizationIAPEventPlacement::PlacementUpgradeCandy,
                                        .data1 = std::to_string(HourlyBonusModel::Instance().GetHourlyBonusLevel())});
}
