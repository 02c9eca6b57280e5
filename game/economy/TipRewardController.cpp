#include "game/economy/TipRewardController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/ItemController.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(TipRewardController, "Common/TipReward")

TipRewardController* TipRewardController::ShowTipMsg(const RewardList& rewards, const Node& at, std::vector<Entry> others,
                                                     bool chefsBox) {
    std::vector<Entry> entries;
    for (auto& [id, count] : rewards) {
        const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
        if (chefsBox && reward && reward->Type == RewardType::Fragment) entries.push_back({.pieces = id, .count = count});
        else entries.push_back({CommonUtils::GetRewardImage(id), (chefsBox ? "x" : "") + CommonUtils::GetRewardNumText(id, count)});
    }
    entries.insert(entries.end(), others.begin(), others.end());
    return ShowEntries(std::move(entries), at);
}

// A season can be newer than this game, and give what its tables lack.
TipRewardController* TipRewardController::ShowEntries(std::vector<Entry> entries, const Node& at) {
    std::erase_if(entries, [](const Entry& entry) { return entry.picture.empty() && entry.pieces == 0; });
    UIManager& windows = UIManager::Instance();
    if (entries.empty()) {
        windows.CloseWindow("Common/TipReward");
        return nullptr;
    }
    return windows.OpenWindow<TipRewardController>("Common/TipReward", UIWindowType::PopupTip, [&](TipRewardController& tip) {
        tip.Fill(entries);
        tip.view.PanelTransform->Get<TipBubble>()->PointAt(at);
    });
}

void TipRewardController::Fill(const std::vector<Entry>& entries) {
    CommonUtils::DestroyAllChildren(*view.RewardsTransform);
    for (const Entry& entry : entries) {
        if (entry.pieces == 0) AddReward(entry.picture, entry.amount);
        else if (ItemController* cell = ItemController::Make(*view.RewardsTransform, entry.pieces, 0))
            cell->ShowPromised(entry.pieces, entry.count);
    }
}

void TipRewardController::AddReward(const std::string& picture, const std::string& amount) {
    RewardCellView cell;
    if (!cell.Make(view.RewardsTransform)) return;
    cell.IconImage->SetSprite(picture);
    cell.AmountText->SetText(amount);
}
