#include "game/shop/store/StoreSaleNoticeController.h"

#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/OpsEvent.h"
#include "game/shop/SaleOffer.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"

WINDOW(StoreSaleNoticeController, "Common/StoreSaleNotice")

StoreSaleNoticeController* StoreSaleNoticeController::Open(StoreSaleModel::Sale sale, bool isCoupon) {
    return UIManager::Instance().OpenWindow<StoreSaleNoticeController>(
        "Common/StoreSaleNotice", UIWindowType::PopupTip, [&](StoreSaleNoticeController& window) { window.SetData(sale, isCoupon); });
}

// One on each side of the gems, askew, so that they don't look like buttons.
static void MakeCoupons(Node& deal) {
    deal.SetSize({200, 80});
    Node& second = deal.Copy(deal.Parent());
    deal.SetLocal({-200, -24});
    deal.SetRotation(6);
    second.SetLocal({200, -24});
    second.SetRotation(-6);
}

void StoreSaleNoticeController::SetData(StoreSaleModel::Sale shown, bool coupon) {
    sale = std::move(shown);
    isCoupon = coupon;
    const ShopConfig* pack = GameConfigManager::Instance().GetShopConfig(sale->ShopItemId);
    view.IconImage->SetSprite("StoreAtlas/StoreAtlas:" + pack->Image);
    bool multiplies = sale->StoreSaleType == StoreSaleGemType::HandselMultiples;
    view.DealTransform->SetActive(!multiplies);
    view.BuyText->SetText(multiplies ? "" : sale->BuyText());
    view.GetText->SetText(multiplies ? "" : sale->GetText());
    if (coupon) MakeCoupons(*view.DealTransform);
    if (coupon || sale->IsForNewChefs()) {
        view.DescribeText->SetText(sale->Description());
    } else if (multiplies) {
        view.DescribeText->SetText(fmt::format("X{}", sale->Times()));
        view.DescribeText->SetFontSize(48);
    } else {
        view.DescribeText->SetText("");
    }
    view.CheckWordText->SetTerm(coupon ? "UI_store_sale_claim" : "UI_starter_go");
    view.CheckButtonButton->OnClick([this] { OnCheckButtonClick(); });
    view.CloseButtonTransform->SetActive(!coupon);   // a coupon has to be claimed
    view.InfoButtonTransform->SetActive(!coupon && !sale->IsForNewChefs());
    TipBoxController::ShowOnTap(*view.InfoButtonButton, sale->Description());
    std::function<void()> over;
    if (!coupon) over = [this] { Close(); };
    ShowTimeLeft(*view.TimerTransform, *view.TimeLeftText, sale->ShownEnd(), over, CommonUtils::DownToZero);
    sale->Report(coupon ? OpsEventAction::PopCoupon : OpsEventAction::PopMain);
    if (sale->IsForNewChefs()) Sound::Instance().PlayEffect("sfx_sale_popup");
}

void StoreSaleNoticeController::OnCheckButtonClick() {
    if (isCoupon) StoreSaleModel::Instance().SaveClaimCard(*sale);
    StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase,
                                       sale->Extra(isCoupon ? StoreSaleSource::Coupon : StoreSaleSource::Notice));
    sale->Report(isCoupon ? OpsEventAction::ClaimCoupon : OpsEventAction::Play);
    Close();
}
