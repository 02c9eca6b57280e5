#include "game/shop/prompts/ResourceAbsentUIController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/TopUIController.h"
#include "game/shop/prompts/PropPurchaseUIController.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "views/RewardCellView.h"

WINDOW(ResourceAbsentUIController, "Common/ResourceAbsentUI")

void ResourceAbsentUIController::PrivateAwake() {
    view.PurchaseButtonButton->OnClick([this] { OnClick(); });
    view.StoreButtonButton->OnClick([this] { OnClick(); });
    Keep(EventDispatcher::Listen([this](const DiamondChangeEvent&) {
        if (!IsClosing()) RefreshData();             // after the payment it would show a second, higher one
    }));
}

void ResourceAbsentUIController::SetData(const RewardList& asked, std::function<void(bool)> answer) {
    if (std::function<void(bool)> before = std::exchange(done, std::move(answer))) before(false);
    price = asked;
    RefreshData();
}

static void ShowCells(Node& row, const RewardList& rewards) {
    CommonUtils::DestroyAllChildren(row);
    for (auto& [id, count] : rewards) {
        RewardCellView cell;
        if (!cell.Make(&row)) continue;
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count, -1, "");
        cell.Button->SetInteractable(false);
    }
}

void ResourceAbsentUIController::RefreshData() {
    bill = ResourceAbsentUIModel::BillFor(price);
    ShowCells(*view.MissingTransform, bill.missing);
    ShowCells(*view.SpentTransform, bill.spent);
    auto asked = [this](RewardType type) {
        return std::ranges::any_of(price, [type](const auto& item) { return RewardsConfig::IsType(item.first, type); });
    };
    view.CoinTransform->SetActive(asked(RewardType::Coin));
    view.CoinImage->SetSprite(CoinModel::Instance().GetExchangeCoinSprite());
    view.BillTransform->SetActive(asked(RewardType::Bill));
    view.PriceText->SetText(std::to_string(bill.spent.Get(DiamondReward)));
    view.PurchaseButtonTransform->SetActive(bill.covered);
    view.StoreButtonTransform->SetActive(!bill.covered);
}

// If the price has changed since it was shown, the player sees the new one before agreeing to it.
void ResourceAbsentUIController::OnClick() {
    ResourceAbsentUIModel::Bill shown = bill;
    RefreshData();
    if (bill.spent != shown.spent || bill.covered != shown.covered) return;
    if (!bill.covered) {
        Close();
        return StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase, PropPurchaseUIController::Extra());
    }
    std::function<void(bool)> answer = std::exchange(done, {});
    bool paid = ResourceAbsentUIModel::Pay(price);
    Close();
    if (answer) answer(paid);
}

void ResourceAbsentUIController::OnCloseWindow(bool) {
    if (std::function<void(bool)> answer = std::exchange(done, {})) answer(false);
}
