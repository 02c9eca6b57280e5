// A card that sells rewards for money; all sale windows use it.
#pragma once

#include "game/economy/RewardUtils.h"
#include "views/SaleOfferView.h"

#include <map>

struct SaleOffer {
    std::string Name, Icon;                          // text key; sprite
    RewardList Rewards;
    int LargeReward = 0;                             // id of a reward that replaces name and icon; 0: none
    int SpecialReward = 0;                           // id of a reward that the card names and explains; 0: none
    int ShopItemId = 0;
    std::string Discount;                            // "-30%"; may be empty
    std::map<int, std::string> Pictures;             // sprites of rewards that don't have their usual picture
    std::string LargePrefix, Prefix = "x";           // before the amount of the large reward, and of the others
};

// Returns an empty view if the card can't be made.
SaleOfferView MakeSaleOffer(Node& list, const SaleOffer& offer, std::function<void()> buy);
void ShowSold(const SaleOfferView& card, bool sold);

// Counts down to the end of a sale, and then calls `over`. A sale without an end has no timer.
void ShowTimeLeft(Node& timer, Label& text, int64_t end, std::function<void()> over, std::function<std::string(int64_t)> format = {});
