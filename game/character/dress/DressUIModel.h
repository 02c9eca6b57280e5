// Gives clothes to the player's character, and opens the shop for them.
#pragma once

#include "engine/core/Manager.h"

struct DressShopItem;

class DressUIModel : public Manager<DressUIModel> {
public:
    void OpenShop();
    // The player owns it from now on, the character puts it on, and pictures of it are drawn again (RoleHeadChangeEvent).
    void AddPart(int partId);
    void AddSuit(int suitId);
    // Returns the reward and its count; for clothes that the player owns already, their price in banknotes instead, if they have one.
    static std::pair<int, int> ReplaceOwned(int reward, int count);

    // Takes the price. Once it is paid, gives the item and then calls `bought`; never, if the player doesn't pay.
    void Buy(const DressShopItem& item, std::function<void()> bought);
    void ForgetClothes();                                   // frees the pictures of the shop, which has closed

    bool ShowGuild() const;                                 // whether the guide through the shop is due
};
