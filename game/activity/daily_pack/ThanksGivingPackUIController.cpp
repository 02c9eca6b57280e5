#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/daily_pack/ThanksGivingPackActivityModel.h"
#include "game/config/Text.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/shop/SaleOffer.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "views/ActivityDayLimitPurchaseCountDownButtonView.h"
#include "views/ActivityDayLimitPurchaseMainUIView.h"

namespace {

// Today's packs, two on a page.
class ThanksGivingPackUIController : public UIActivityWindow<ThanksGivingPackActivityModel, ActivityDayLimitPurchaseMainUIView> {
public:
    static constexpr const char* Path = "ActivityDayLimitPurchase/ActivityDayLimitPurchaseMainUI";

private:
    bool StaysOpen() const override { return activity().IsActivityOpened(); }
    void PrivateAwake() override {
        view.LeftButtonButton->OnClick([this] { ShowPage(first - perPage); });
        view.RightButtonButton->OnClick([this] { ShowPage(first + perPage); });
        ShowPage(0);
        Tween::Every(1, [this] { Refresh(); }).On(*this);
        Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) { Refresh(); }));
    }

    void ShowPage(size_t from) {
        first = from;
        cards.clear();
        CommonUtils::DestroyAllChildren(*view.PacksTransform);
        const std::vector<ThanksGivingPackActivityConfig>& packs = activity().Configs;
        for (size_t i = first; i < std::min(first + perPage, packs.size()); ++i) {
            const ThanksGivingPackActivityConfig& pack = packs[i];
            SaleOffer offer{.Name = pack.PackName, .Icon = "StoreAtlas/StoreAtlas:" + pack.Icon, .ShopItemId = pack.ProductId};
            offer.Rewards = CommonUtils::SumOfRewards(pack.Reward, pack.RewardCount);
            offer.Discount = Text("UI_Activity_Limit_Purchase_off", pack.Discount);
            SaleOfferView card = MakeSaleOffer(*view.PacksTransform, offer, [&pack] { activity().Buy(pack); });
            if (card.transform) cards.emplace_back(card, card.PriceText->Text());
        }
        view.LeftButtonTransform->SetActive(first > 0);
        view.RightButtonTransform->SetActive(first + perPage < packs.size());
        Refresh();
    }

    void Refresh() {
        int left = activity().GetLeft();
        view.TimeText->SetText(activity().GetStateLastTimeString());
        view.RemainingText->SetText(Text("UI_packs_left", left, activity().Configs.front().PurchaseLimit));
        // No tick as for other offers: the limit counts packs of all kinds, so the player may not have bought this one.
        for (auto& [card, price] : cards) {
            card.BuyButtonButton->SetInteractable(left > 0);
            card.PriceText->SetText(left > 0 ? price : Text("UI_packs_sold_out"));
        }
    }

    static constexpr size_t perPage = 2;
    size_t first = 0;                                // of the packs on this page
    std::vector<std::pair<SaleOfferView, std::string>> cards;   // with their prices
};
WINDOW(ThanksGivingPackUIController, ThanksGivingPackUIController::Path)

class ThanksGivingPackButtonController : public ActivityButtonOf<ActivityDayLimitPurchaseCountDownButtonView> {
public:
    static bool Shown() { return ThanksGivingPackActivityModel::Instance().IsActivityOpened(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] { UIManager::Instance().OpenWindow(ThanksGivingPackUIController::Path, UIWindowType::PopupTip); });
    }
    void Refresh() override { view.TimeText->SetText(ThanksGivingPackActivityModel::Instance().GetStateLastTimeString()); }
};
ACTIVITY_BUTTON(ThanksGivingPackButtonController, 13, "ActivityDayLimitPurchase/ActivityDayLimitPurchaseCountDownButton")

}  // namespace
