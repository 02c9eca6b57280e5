#include "game/activity/challenge/win_streak/WinStreakActivityDescriptionController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/lobby/MainUIController.h"
#include "game/schedule/ActivityButton.h"
#include "game/services/OpsEvent.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/WinStreakButtonView.h"
#include "views/WinStreakPancakeView.h"

WINDOW(WinStreakActivityDescriptionController, WinStreakActivityDescriptionController::Path)

WinStreakActivityDescriptionController* WinStreakActivityDescriptionController::Open() {
    if (!activity().IsActivityOpened()) return nullptr;
    return UIManager::Instance().OpenWindow<WinStreakActivityDescriptionController>(Path, UIWindowType::PopupTip);
}

// The boosts by name, since their pictures are small.
static std::string BoostNames() {
    std::string names;
    for (int boost : WinStreakActivityModel::Instance().Rewards())
        if (const RewardsConfig* row = GameConfigManager::Instance().GetReward(boost)) names += (names.empty() ? "" : " + ") + Text(row->ItemName);
    return names;
}

void WinStreakActivityDescriptionController::PrivateAwake() {
    CommonUtils::CountDown(*view.TimeText, [] { return activity().GetActivityLeftTime(); });
    view.CountText->SetText(activity().Progress());
    view.NoteTextMesh->SetText(Text("UI_winstreak_desc", activity().GetLevelCountLimitWithReward(), BoostNames()));
    view.ConfirmButtonButton->OnClick([this] { Close(); });
    ShowStack(view.ShowGroupView);
}

void WinStreakActivityDescriptionController::OfferNextLevel() {
    view.ConfirmWordTextMesh->SetTerm("UI_button_playnow");
    view.ConfirmButtonButton->OnClick([this] {
        Close();
        activity().Report(OpsEventAction::Play, std::to_string(ClientMgr::Instance().GetCurrLevelIdInCurMap()));
        if (auto* lobby = MainUIController::Instance()) lobby->OnClickStart();
    });
}

// More than five lie closer together. Only the first twenty have room.
void WinStreakActivityDescriptionController::ShowStack(WinStreakStackView& stack) {
    int won = activity().GetWinLevelContinuousAmount(), needed = activity().GetLevelCountLimitWithReward(), count = std::min(needed, 20);
    float step = std::min(33.0f, 132.0f / static_cast<float>(std::max(count - 1, 1)));
    for (int i = 0; i < count; ++i) {
        WinStreakPancakeView pancake;
        if (!pancake.Make(&*stack.PancakesTransform)) break;
        pancake.transform->SetAnchored({0, step * static_cast<float>(i) - 118});
        pancake.WinTransform->SetActive(i < won);
        pancake.CurrentTransform->SetActive(i == won);
        pancake.LockTransform->SetActive(i > won);
    }
    stack.RewardTransform->SetAnchored({0, step * static_cast<float>(count - 1) - 28});
    stack.ActiveTransform->SetActive(won >= needed);
    ShowBoost(*stack.BoostImage);
}

void WinStreakActivityDescriptionController::ShowBoost(Image& icon) {
    const std::vector<int>& rewards = activity().Rewards();
    if (rewards.empty()) return;
    const BoostConfig* boost = StoreUIModel::Instance().GetBoostConfigByBoostId(static_cast<BoostTypeEnum>(rewards.front()));
    if (boost) icon.SetSprite(boost->AtlasName + ":" + boost->Image);
}

// ---- In the lobby

namespace {

class WinStreakButtonController : public ActivityButtonOf<WinStreakButtonView> {
public:
    static bool Shown() { return WinStreakActivityModel::Instance().IsActivityOpened(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] {
            if (auto* window = WinStreakActivityDescriptionController::Open()) window->OfferNextLevel();
        });
    }
    void Refresh() override { view.CountText->SetText(WinStreakActivityModel::Instance().Progress()); }
};
ACTIVITY_BUTTON(WinStreakButtonController, 12, "WinStreak/WinStreakButton")

}  // namespace
