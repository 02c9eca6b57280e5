/*
 * Builds one card of a paid offer for a row: the offer's texts, picture and store price, the
 * caller's buy action on the button, and a small cell for each reward.
 */
#include "game/shop/PackCard.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/shop/store/StoreUIModel.h"
#include "views/RewardCellView.h"

PackCardView MakePackCard(Node& list, const PackOffer& offer, std::function<void()> buy) {
    PackCardView card;
    if (!card.Make(&list)) return {};
    card.NameText->SetTerm(offer.Name);
    card.IconImage->SetSprite(offer.Icon);
    card.PriceText->SetText(StoreUIModel::Instance().GetPrice(offer.ShopItemId));
    card.DiscountText->SetText(offer.Discount);
    card.BuyButtonButton->OnClick(std::move(buy));
    for (auto& [id, count] : offer.Rewards) {
        RewardCellView cell;
        // A cell that can't be made ends the loop, but the card is still returned with the cells
        // so far.
        if (!cell.Make(&*card.RewardsTransform)) break;
        cell.transform->SetSize({76, 82});
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count);
    }
    return card;
}
