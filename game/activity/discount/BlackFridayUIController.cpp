#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/discount/BlackFridayActivityModel.h"
#include "game/config/Text.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/shop/SaleOffer.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/UIManager.h"
#include "views/ActivityLimitTimeDiscountButtonView.h"
#include "views/ActivityLimitTimeDiscountMainUIView.h"

namespace {

// The bags. The window stays when all are bought, so that the player sees that they have them.
class BlackFridayUIController : public UIActivityWindow<BlackFridayActivityModel, ActivityLimitTimeDiscountMainUIView> {
public:
    static constexpr const char* Path = "ActivityLimitTimeDiscount/ActivityLimitTimeDiscountMainUI";

private:
    bool StaysOpen() const override { return activity().IsInActivityPeriod(); }

    void PrivateAwake() override {
        for (const BlackFridayActivityConfig& bag : activity().Configs) {
            SaleOffer offer{.Rewards = activity().OrderOf(bag).Rewards, .LargeReward = bag.Reward.front(), .ShopItemId = bag.ProductId};
            if (bag.SpeciallyRewardCount > 0) offer.SpecialReward = bag.SpeciallyReward;
            offer.Discount = Text("UI_Activity_Black_Friday_off", bag.Discount);
            offer.LargePrefix = "x";
            SaleOfferView card = MakeSaleOffer(*view.PacksTransform, offer, [&bag] { activity().Buy(bag); });
            if (card.transform) cards.emplace_back(bag.Id, card);
        }
        Tween::Every(1, [this] { Refresh(); }).On(*this);
        Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) { Refresh(); }));
    }

    void Refresh() {
        view.TimeText->SetText(activity().GetActivityLeftTimeString());
        for (auto& [id, card] : cards) ShowSold(card, activity().IsBuy(id));
    }
    std::vector<std::pair<int, SaleOfferView>> cards;
};
WINDOW(BlackFridayUIController, BlackFridayUIController::Path)

class BlackFridayButtonController : public ActivityButtonOf<ActivityLimitTimeDiscountButtonView> {
public:
    static bool Shown() { return BlackFridayActivityModel::Instance().IsActivityOpened(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] { UIManager::Instance().OpenWindow(BlackFridayUIController::Path, UIWindowType::PopupTip); });
    }
    void Refresh() override { view.TimeText->SetText(BlackFridayActivityModel::Instance().GetStateLastTimeString()); }
};
ACTIVITY_BUTTON(BlackFridayButtonController, 14, "ActivityLimitTimeDiscount/ActivityLimitTimeDiscountButton")

}  // namespace
