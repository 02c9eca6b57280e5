// A card with a few things for money, as sales show them in a row.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/PackCardView.h"

struct PackOffer {
    std::string Name, Icon;                          // text key; sprite
    RewardList Rewards;
    int ShopItemId = 0;
    std::string Discount;                            // "-30 %"
};

// Without a view when the card cannot be made.
PackCardView MakePackCard(Node& list, const PackOffer& offer, std::function<void()> buy);
