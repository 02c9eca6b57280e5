#include "game/shop/prompts/PropPurchaseUIController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* path = "Common/PropPurchaseUI";

WINDOW(PropPurchaseUIController, path)

PropPurchaseUIController* PropPurchaseUIController::Open(const UtilityItemStore& item, const BIIAPExtra& extra) {
    return UIManager::Instance().OpenWindow<PropPurchaseUIController>(
        path, UIWindowType::PopupTip, [&](PropPurchaseUIController& window) { window.SetData(item, extra); });
}

BIIAPExtra PropPurchaseUIController::Extra() {
    auto* window = UIManager::Instance().GetUIWindow<PropPurchaseUIController>(path);
    return window ? window->extra : BIIAPExtra{};
}

void PropPurchaseUIController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { OnClick(); });
}

void PropPurchaseUIController::SetData(const UtilityItemStore& sold, const BIIAPExtra& from) {
    item = &sold;
    extra = from;
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(item->purchaseID);
    if (reward) view.TitleTextText->SetTerm(reward->ItemName);
    view.DescribeText->SetText(CommonUtils::ParseItemDesc(reward));
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(item->purchaseID));
    view.CountText->SetText(fmt::format("X{}", item->purchaseNum));
    auto price = [](Image& icon, Label& number, int id, int count) {
        icon.Owner().SetActive(id > 0);
        number.Owner().SetActive(id > 0);
        icon.SetSprite(CommonUtils::GetRewardImage(id));
        number.SetText(std::to_string(count));
    };
    price(*view.Price1Image, *view.Cost1Text, item->price1ID, item->price1Num);
    price(*view.Price2Image, *view.Cost2Text, item->price2ID, item->price2Num);
}

void PropPurchaseUIController::OnClick() {
    PropPurchaseUIModel::Instance().Buy(*item, [window = Ref<PropPurchaseUIController>(this)](bool over) {
        if (over && window) window->Close();
    });
}
