#include "game/economy/ItemController.h"

#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/economy/RewardKinds.h"
#include "game/economy/RewardUtils.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/ui/UiUtils.h"

COMPONENT(ItemController)

ItemController* ItemController::Make(Node& parent, int rewardId, int count, const std::string& times) {
    CommonGetRewardCellView cell;
    if (!cell.Make(&parent)) return nullptr;
    auto* item = cell.transform->Get<ItemController>();
    item->Refresh(rewardId, count, times);
    return item;
}

void ItemController::Created() {
    if (!view.FindChildren(Owner(), false)) Log::Error("{} is not a reward cell", Owner().Path());
}

void ItemController::Refresh(int rewardId, int count, const std::string& times) {
    Id = rewardId;
    Count = count;
    WholeId = needed = 0;
    view.PiecesTransform->SetActive(false);
    const ActivityEntity& pass = CommonUtils::PassSeason();
    view.BattlePassTransform->SetActive(pass.IsShown());
    if (pass.IsShown()) view.BattlePassImage->SetSprite(pass.atlasPath() + ":ui_commonGetRewardCell_battlePass_BG");
    if (rewardId == jackpot) {
        view.IconImage->SetSprite("UICommon:icon_chest");
        view.AmountText->SetText(Text("&key.UI_store_FortuneWheel_Jackpot"));
        return;
    }
    if (rewardId == other) return;
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(rewardId));
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(rewardId);
    if (!reward) return view.AmountText->SetText("x" + std::to_string(count));
    std::string amount = RewardsConfig::ParseRewardNumText(reward, count);
    bool isTime = reward->Type == RewardType::EnergyUnlimited, isUnique = reward->Type == RewardType::DressPart;
    view.AmountText->SetText(isUnique ? "" : isTime ? amount : times + Utils::FormatNumber(count));
    if (reward->Type == RewardType::Fragment) ShowPieces(*reward);
}

void ItemController::ShowPromised(int rewardId, int count) {
    Refresh(rewardId, 0);
    view.BattlePassTransform->SetActive(false);
    view.AmountText->SetText("x" + CommonUtils::GetRewardNumText(rewardId, count));
}

void ItemController::ShowOther(const std::string& sprite, const std::string& amount) {
    view.IconImage->SetSprite(sprite);
    view.AmountText->SetText(amount);
}

void ItemController::ShowPieces(const RewardsConfig& pieces) {
    int whole = CommonUtils::ConvertedReward(pieces);
    if (whole == 0 || pieces.ConvertQuantity <= 0) return;
    needed = pieces.ConvertQuantity;
    // The save already counts the new pieces, but a complete set has been taken out of it again.
    before = PlayerSave().RewardsData.Get(std::to_string(Id)) - Count;
    if (before < 0) {
        before = std::max(0, before + needed);
        WholeId = whole;
    }
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(whole));
    view.PieceImage->SetSprite(CommonUtils::GetRewardImage(Id));
    view.FillImage->SetFill(Ratio(before, needed));
    view.ProgressText->SetText(fmt::format("{}/{}", before, needed));
    view.PiecesTransform->SetActive(true);
}

bool ItemController::Mix() {
    if (needed == 0) return false;
    Run(CommonUtils::DoNumberJump(view.ProgressText, before, before + Count, 0.6f, fmt::format("/{}", needed)));
    Tween::Value(Ratio(before, needed), Ratio(before + Count, needed), 0.6f, [this](float part) { view.FillImage->SetFill(std::min(part, 1.0f)); })
        .On(*this)
        .OnComplete([this] {
            if (WholeId == 0) return;
            view.PiecesTransform->SetActive(false);
            view.AmountText->SetText("");
        });
    return true;
}
