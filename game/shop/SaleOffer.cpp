#include "game/shop/SaleOffer.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "game/shop/store/StoreUIModel.h"
#include "views/RewardCellView.h"

SaleOfferView MakeSaleOffer(Node& list, const SaleOffer& offer, std::function<void()> buy) {
    SaleOfferView card;
    if (!card.Make(&list)) return {};
    card.NameText->SetTerm(offer.Name);
    card.IconImage->SetSprite(offer.Icon);
    card.PriceText->SetText(StoreUIModel::Instance().GetPrice(offer.ShopItemId));
    card.FlagTransform->SetActive(!offer.Discount.empty());
    card.DiscountText->SetText(offer.Discount);
    card.BuyButtonButton->OnClick(std::move(buy));
    float each = card.RewardsTransform->Size().x / static_cast<float>(std::max<size_t>(offer.Rewards.Size(), 1)) - 4;
    for (auto& [id, count] : offer.Rewards) {
        RewardCellView cell;
        if (!cell.Make(&*card.RewardsTransform)) break;
        float width = std::min(84.0f, each);
        cell.transform->SetSize({width, width * 1.08f});
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count, -1, "");
        cell.Button->SetInteractable(false);
    }
    return card;
}

void ShowSold(const SaleOfferView& card, bool sold) {
    card.SoldTransform->SetActive(sold);
    card.BuyButtonTransform->SetActive(!sold);
}
