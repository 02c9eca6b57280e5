#include "game/shop/store/StoreBoostItemNewController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/world/Notice3Controller.h"

void StoreBoostItemNewController::Create(Node& parent, const BoostConfig& boost) {
    StoreBoostItemNewView made;
    if (!made.Make(&parent)) return;
    auto& cell = made.transform->Add<StoreBoostItemNewController>();
    cell.view = made;
    cell.boost = &boost;
    made.NameText->SetTerm(boost.Name);
    made.IconImage->SetSprite(boost.AtlasName + ":" + boost.Image);
    made.PackSizeText->SetText(fmt::format("x{}", boost.BuyCount));
    made.PriceText->SetText(std::to_string(boost.CostDiamond));
    made.BuyButtonButton->OnClick([&cell] { cell.OnBuyButtonClick(); });
    made.FreeButtonButton->OnClick([&cell] { cell.OnFreeButtonClick(); });
    made.LockButtonButton->OnClick([&boost] { Notice3Controller::Open(boost.UnlockLevel, boost.Name); });
    TipBubble::ShowOnTap(*made.Button, [&cell] {
        const RewardsConfig* reward = GameConfigManager::Instance().GetReward(static_cast<int>(cell.boost->BoostId));
        TipBoxController::ShowTipMsg(CommonUtils::ParseItemDesc(reward), *cell.view.IconTransform);
    });
    cell.Keep(EventDispatcher::Listen([&cell](const RefreshBoostStoreEvent&) { cell.Refresh(); }));
    cell.Refresh();
}

void StoreBoostItemNewController::Refresh() {
    const StoreUIModel& store = StoreUIModel::Instance();
    bool unlocked = store.IsBoostUnlocked(boost->BoostId), free = store.IsBoostFreeBuy(boost->BoostId);
    view.NumberText->SetText(std::to_string(store.BoostCount(boost->BoostId)));
    view.HeldTransform->SetActive(unlocked);
    view.LockButtonTransform->SetActive(!unlocked);
    view.FreeButtonTransform->SetActive(free);
    view.BuyButtonTransform->SetActive(unlocked && !free);
}

void StoreBoostItemNewController::OnBuyButtonClick() {
    if (!StoreUIModel::Instance().BuyBoost(*boost, StoreUINewController::Extra())) return;
    view.BuyButtonButton->IgnoreClicks();            // a double tap buys once
    PlayPurchase();
}

void StoreBoostItemNewController::OnFreeButtonClick() {
    view.BuyButtonButton->IgnoreClicks();            // it appears where the player has just tapped
    if (StoreUIModel::Instance().TakeFreeBoost(*boost)) PlayPurchase();
    else Refresh();
}

void StoreBoostItemNewController::PlayPurchase() {
    Sound::Instance().PlayEffect("sfx_gain_diamond");
    Node& icon = view.IconImage->Owner();
    CommonUtils::TweenBuyBoost(icon);
    Node* stars = Templates::Instance().Make("UI/Effect/New_Cook_TX", view.transform);
    if (!stars) return;
    stars->SetIndex(icon.Index());                   // they fly out from behind it
    stars->SetLocal(icon.Local());
    Tween::After(2, [stars] { stars->Destroy(); }).On(*stars);
}
