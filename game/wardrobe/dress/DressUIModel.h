// Opens the shop for the chef's clothes, and sells them.
#pragma once

#include "engine/core/Manager.h"

struct DressShopItem;

class DressUIModel : public Manager<DressUIModel> {
public:
    void OpenShop();

    // Takes the price. Once it is paid, gives the item and then calls `bought`; never, if the player doesn't pay.
    void Buy(const DressShopItem& item, std::function<void()> bought);
    void ForgetClothes();                                   // frees the pictures of the shop, which has closed

    bool ShowGuild() const;                                 // whether the guide through the shop is due
};
