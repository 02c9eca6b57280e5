/*
 * Turns rewards into Things, fills the tip with a cell for each and points its bubble at the node.
 * ShowTipMsg only builds the list; ShowThings opens the window. An open tip is filled again, not
 * doubled, because UIManager finds it by its path.
 */
#include "game/ui/windows/TipRewardController.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/ItemController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(TipRewardController, "Common/TipReward")

TipRewardController* TipRewardController::ShowTipMsg(const RewardList& rewards, const Node& at, bool withPieces) {
    std::vector<Thing> things;
    for (auto& [id, count] : rewards) {
        const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
        // Such a Thing has no picture or amount; its nonzero `pieces` makes Fill use an item cell.
        // A reward without a config is shown as a picture.
        if (withPieces && reward && reward->Type == RewardType::Fragment) things.push_back({.pieces = id, .count = count});
        else things.push_back({CommonUtils::GetRewardImage(id), CommonUtils::GetRewardNumText(id, count)});
    }
    return ShowThings(things, at);
}

TipRewardController* TipRewardController::ShowThings(const std::vector<Thing>& things, const Node& at) {
    UIManager& windows = UIManager::Instance();
    // An empty list also closes a tip that is still open, which would otherwise go on showing its
    // former contents.
    if (things.empty()) {
        windows.CloseWindow("Common/TipReward");
        return nullptr;
    }
    return windows.OpenWindow<TipRewardController>("Common/TipReward", UIWindowType::PopupTip, [&](TipRewardController& tip) {
        // Filled first, because PointAt updates the layout and places the bubble by its size.
        tip.Fill(things);
        tip.view.PanelTransform->Get<TipBubble>()->PointAt(at);
    });
}

void TipRewardController::Fill(const std::vector<Thing>& things) {
    CommonUtils::DestroyAllChildren(*view.RewardsTransform);
    for (const Thing& thing : things) {
        if (thing.pieces == 0) AddReward(thing.picture, thing.amount);
        else if (ItemController* cell = ItemController::Make(*view.RewardsTransform, thing.pieces, 0)) cell->Promise(thing.pieces, thing.count);
    }
}

void TipRewardController::AddReward(const std::string& picture, const std::string& amount) {
    RewardCellView cell;
    if (!cell.Make(view.RewardsTransform)) return;
    cell.IconImage->SetSprite(picture);
    cell.AmountText->SetText(amount);
}
