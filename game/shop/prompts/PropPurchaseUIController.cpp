#include "game/shop/prompts/PropPurchaseUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/windows/GameUIController.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PropPurchaseUIController, "Common/PropPurchaseUI")

PropPurchaseUIController* PropPurchaseUIController::Open(const UtilityItemStore& item) {
    return UIManager::Instance().OpenWindow<PropPurchaseUIController>("Common/PropPurchaseUI", UIWindowType::PopupTip,
                                                                      [&item](PropPurchaseUIController& window) { window.SetData(item); });
}

void PropPurchaseUIController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { OnClick(); });
    if (!GameUIController::IsCooking()) return;
    paused = true;
    GameEventDispatcher::Dispatch(GamePauseEvent{});
}

void PropPurchaseUIController::OnCloseWindow(bool) {
    if (std::exchange(paused, false)) GameEventDispatcher::Dispatch(GameResumeEvent{});
}

void PropPurchaseUIController::SetData(const UtilityItemStore& sold) {
    item = &sold;
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(item->purchaseID);
    if (reward) view.TitleTextText->SetTerm(reward->ItemName);
    view.DescribeText->SetText(CommonUtils::ParseItemDesc(reward));
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(item->purchaseID));
    view.CountText->SetText(fmt::format("x{}", item->purchaseNum));
    auto price = [](Image& icon, Label& number, int id, int count) {
        icon.Owner().SetActive(id > 0);
        number.Owner().SetActive(id > 0);
        icon.SetSprite(CommonUtils::GetRewardImage(id));
        number.SetText(std::to_string(count));
    };
    price(*view.Price1Image, *view.Cost1Text, item->price1ID, item->price1Num);
    price(*view.Price2Image, *view.Cost2Text, item->price2ID, item->price2Num);
}

void PropPurchaseUIController::Grant(const UtilityItemStore& item, bool converted) {
    CommonUtils::AddReward(item.purchaseID, item.purchaseNum,
                           {converted ? ItemChangeReason::ItemChangeDiamondTransfer : ItemChangeReason::BuyInLevelBoost});
}

void PropPurchaseUIController::OnClick() {
    RewardList price;
    if (item->price1ID > 0) price[item->price1ID] += item->price1Num;
    if (item->price2ID > 0) price[item->price2ID] += item->price2Num;
    ResourceAbsentUIModel::Bill bill = ResourceAbsentUIModel::Reckon(price);
    if (bill.missing.Empty() && ResourceAbsentUIModel::Pay(price)) {
        Grant(*item, false);
        return Close();
    }
    // The goods come whatever becomes of this window meanwhile; rows of tables stay.
    auto answer = [window = Ref<PropPurchaseUIController>(this), bought = item](bool paid) {
        if (!paid) return;
        Grant(*bought, true);
        if (window) window->Close();
    };
    ResourceAbsentUIModel::Instance().OpenResourceAbsent(item->id, answer);
}
