#include "game/ui/windows/TipRewardController.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(TipRewardController, "Common/TipReward")

TipRewardController* TipRewardController::ShowTipMsg(const RewardList& rewards, const Node& at) {
    UIManager& windows = UIManager::Instance();
    if (rewards.Empty()) {
        windows.CloseWindow("Common/TipReward");
        return nullptr;
    }
    return windows.OpenWindow<TipRewardController>("Common/TipReward", UIWindowType::PopupTip, [&](TipRewardController& tip) {
        CommonUtils::DestroyAllChildren(*tip.view.RewardsTransform);
        for (auto& [id, count] : rewards) tip.AddReward(CommonUtils::GetRewardImage(id), CommonUtils::GetRewardNumText(id, count));
        tip.view.PanelTransform->Get<TipBubble>()->PointAt(at);
    });
}

void TipRewardController::AddReward(const std::string& picture, const std::string& amount) {
    RewardCellView cell;
    if (!cell.Make(view.RewardsTransform)) return;
    cell.IconImage->SetSprite(picture);
    cell.AmountText->SetText(amount);
}
