// A card with things for money, as all sales show them beside each other.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/SaleOfferView.h"

struct SaleOffer {
    std::string Name, Icon;                          // text key; sprite
    RewardList Rewards;
    int Large = 0;                                   // or one of them, in place of name and icon
    int Special = 0;                                 // one of them, which the card names and explains
    int ShopItemId = 0;
    std::string Discount;                            // "-30%"; may be empty
};

// Without a view when the card cannot be made.
SaleOfferView MakeSaleOffer(Node& list, const SaleOffer& offer, std::function<void()> buy);
void ShowSold(const SaleOfferView& card, bool sold);
