#include "game/meta/bonus/HourlyBonusButtonController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/economy/Arriving.h"
#include "game/economy/EffectManager.h"
#include "game/economy/GiftController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/meta/bonus/HourlyBonusController.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/schedule/ActivityButton.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

COMPONENT(HourlyBonusButtonController)

// In the lobby the cake's button is beside the daily tasks, and its guide waits for its turn.
struct HourlyBonusTile : ActivityButton {
    static bool Shown() { return HourlyBonusModel::Instance().ShouldShowHourlyBonusIcon(); }
    bool TryShowGuide() override { return Owner().Get<HourlyBonusButtonController>()->TryShowGuide(); }
};
ACTIVITY_BUTTON(HourlyBonusTile, 20, "Common/HourlyBonusButton", Left)

void HourlyBonusButtonController::Created() {
    Owner().Add<TreatPlace>();
    Owner().SetActive(HourlyBonusModel::Instance().ShouldShowHourlyBonusIcon());
}

void HourlyBonusButtonController::Started() {
    if (!view.FindChildren(Owner(), false)) return;
    view.Button->OnClick([this] { OnClickCandyButton(); });
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { Refresh(); }));
    Refresh();
    if (!Owner().Get<HourlyBonusTile>()) Run(StartGuider());
}

static int ShownTreats() { return ShownBalance(static_cast<int>(BoostTypeEnum::E_SmallFood)); }

void HourlyBonusButtonController::LateStep() {
    if (ShownTreats() != treats) Refresh();
}

void HourlyBonusButtonController::Refresh() {
    const HourlyBonusModel& cake = HourlyBonusModel::Instance();
    treats = ShownTreats();
    bool ready = cake.CanCollect(), full = cake.TreatCount() >= cake.MaxTreats();
    view.CakeReminderTransform->SetActive(ready);
    view.NumberText->SetText(ready ? std::to_string(cake.GetRewardNum()) : fmt::format("{}/{}", treats, cake.MaxTreats()));
    countdown.Kill();
    if (ready || full) view.TimeText->SetTerm(ready ? "UI_button_collect" : "UI_hourlybonus_full_text");
    else countdown = CommonUtils::CountDown(*view.TimeText, [&cake] { return cake.GetRefreshTime(); }, [this] { Refresh(); });
}

void HourlyBonusButtonController::OnClickCandyButton() {
    int count = HourlyBonusModel::Instance().GetReward();
    if (count == 0) {
        HourlyBonusController::Open();
        return;
    }
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_HourlyBonus);   // a later lesson would lead to an empty cake
    GiftController::Open("Common/Notice4", {{static_cast<int>(BoostTypeEnum::E_SmallFood), count}}, Text("&key.UI_hourlybonus_upgrade_title_text"));
    Sound::Instance().PlayEffect("sfx_purchase_success");
}

// The screen that it is on may have a guide of its own, which goes first.
Routine HourlyBonusButtonController::StartGuider() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    constexpr auto step = GuideStepEnum::E_HourlyBonus;
    if (guides.IsFinished(step) || guides.CurrentStep() != GuideStepEnum::None) co_return;
    guides.Announce(step);
    co_await EndOfFrame();
    TryShowGuide();
}

bool HourlyBonusButtonController::TryShowGuide() {
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_HourlyBonus;
    guide.target = Owner();
    guide.tutorialId = 210;
    guide.hasCircle = true;
    guide.callback = [this] { OnClickCandyButton(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}
