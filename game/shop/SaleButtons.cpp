// The lobby's buttons for offers.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/net/APIManager.h"
#include "game/schedule/ActivityButton.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/OpsEvent.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/SaleButtonView.h"

namespace {

// Shared part of the lobby's sale buttons. A subclass chooses its offer in Refresh and hands it to
// Show, which fills the view; a tap is passed on to the subclass's OnClick.
class SaleButton : public ActivityButtonOf<SaleButtonView> {
protected:
    virtual void OnClick() = 0;
    // An empty `flag` hides the flag altogether, so callers pass "" when there is nothing to
    // advertise.
    void Show(const std::string& icon, const std::string& flag, int64_t end) {
        view.IconImage->SetSprite(icon);
        view.FlagTransform->SetActive(!flag.empty());
        view.DiscountText->SetText(flag);
        // The time is worked out on the server's clock, as the ends of sales are. It is written
        // once for each call, so it moves on only when Refresh runs again. A sale without an end
        // gets a fixed text instead.
        if (end < CommonUtils::EndOfTime) view.TimeText->SetText(CommonUtils::FormatLongToTimeStr(end - APIManager::Instance().GetServerTime()));
        else view.TimeText->SetTerm("UI_lobby_offer");
    }
    // Most sales have gems as their first reward, so the button shows the last one.
    void Show(const SaleConfig& sale) {
        // A discount of 30 shows the flag, one of 0 hides it. The sale needs at least one reward,
        // because back() must not be called on an empty list.
        int discount = sale.DiscountPercent();
        Show(CommonUtils::GetRewardImage(sale.RewardItemList.back()), discount ? Text("UI_common_percent", discount) : "", sale.EndTime);
        if (IsNew(sale.ActivityBundleId)) SaleModel::Report(sale, OpsEventAction::ShowIcon);
    }
    // Stores the id as it compares, so a second call with the same id returns false. That keeps
    // repeated refreshes from reporting the same offer again; a change from A to B and back to A
    // reports three times.
    bool IsNew(const std::string& offer) { return std::exchange(seen, offer) != offer; }

private:
    std::string seen;                                // id of the offer shown last
    void PrivateAwake() override {
        view.Button->OnClick([this] { OnClick(); });
    }
};

class StoreSaleButtonController : public SaleButton {
public:
    // The store's sale can also be displayed in other ways; the button appears just for the Button
    // style.
    static bool Shown() {
        StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetDisplayItem();
        return sale && sale->StoreSaleGemDisplayStyle == StoreSaleGemDisplayStyle::Button;
    }

private:
    void Refresh() override {
        StoreSaleModel::Sale now = StoreSaleModel::Instance().GetDisplayItem();
        // Without a sale the button keeps the previous one, because OnClick still reads it.
        if (!now) return;
        sale = now;
        // With Times() at 2 the flag reads "X2"; at 1 it is hidden.
        Show("UICommon:icon_gems", sale->Times() > 1 ? fmt::format("X{}", sale->Times()) : "", sale->ShownEnd());
        if (IsNew(sale->StoreSaleInsId)) sale->Report(OpsEventAction::ShowIcon);
    }
    void OnClick() override {
        StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase, sale->Extra(StoreSaleSource::Icon));
    }
    StoreSaleModel::Sale sale;
};

// One button for each running sale.
class CommonSaleButtonController : public SaleButton {
public:
    // Returns a count rather than a yes or no: each button then shows the sale at its own Number.
    static size_t Shown() { return CommonSaleModel::Instance().Offered().size(); }

private:
    void Refresh() override {
        std::vector<SaleModel::Sale> sales = CommonSaleModel::Instance().Offered();
        // The list can be shorter than when the button was made. The check prevents reading past
        // its end and leaves the button on its last sale.
        if (sales.size() <= Number) return;
        sale = sales[Number];
        Show(*sale);
    }
    void OnClick() override { CommonSaleModel::Instance().OpenSaleUI(sale); }
    SaleModel::Sale sale;
};

// Shows the highest discount among the offers still for sale.
class HolidaySaleButtonController : public SaleButton {
public:
    static bool Shown() { return !SpecialOfferSaleModel::Instance().Offered().empty(); }

    // The first offer's template decides for the whole button; a name that Templates doesn't have
    // falls back to the usual button.
    static std::string Template() {
        std::vector<SaleModel::Sale> sales = SpecialOfferSaleModel::Instance().Offered();
        std::string own = sales.empty() ? "" : sales.front()->MainUIButton;
        return Templates::Instance().Has("UI/" + own) ? own : "Common/SaleButton";
    }

private:
    void Refresh() override {
        std::vector<SaleModel::Sale> sales = SpecialOfferSaleModel::Instance().Offered();
        // Drops offers that the player has bought as often as allowed, so the button doesn't
        // advertise their discount.
        std::erase_if(sales, [](const SaleModel::Sale& sale) { return !SpecialOfferSaleModel::Instance().IsSaleAvailable(*sale); });
        // Among equal discounts the first in the list wins: of 20, 30 and 30 it shows the second
        // offer. If none is left, the view stays as it was.
        if (!sales.empty()) Show(**std::ranges::max_element(sales, {}, [](const SaleModel::Sale& sale) { return sale->DiscountPercent(); }));
    }
    void OnClick() override { SpecialOfferSaleModel::Instance().OpenSaleSpecialOfferUI(); }
};

}   // namespace

ACTIVITY_BUTTON(StoreSaleButtonController, 20, "Common/SaleButton")
ACTIVITY_BUTTON(HolidaySaleButtonController, 21, HolidaySaleButtonController::Template())
ACTIVITY_BUTTON(CommonSaleButtonController, 22, "Common/SaleButton")
