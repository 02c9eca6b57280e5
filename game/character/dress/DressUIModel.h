// What the player's character gets and puts on, and the shop for it.
#pragma once

#include "engine/core/Manager.h"

struct DressShopItem;

class DressUIModel : public Manager<DressUIModel> {
public:
    void OpenShop();
    // The player owns it from now on and puts it on, and his head is drawn anew (RoleHeadChangeEvent).
    void AddPart(int partId);
    void AddSuit(int suitId);
    // A reward and how many, or, for clothes that the player has already, the banknotes that they cost.
    static std::pair<int, int> WithoutOwned(int reward, int count);

    // Takes the price; `bought` comes when it was paid, which may be never. It is the player's before that.
    void Buy(const DressShopItem& item, std::function<void()> bought);
    void ForgetClothes();                                   // gives back the pictures of the shop, which has closed

    bool ShowGuild() const;                                 // whether the guide through the shop is due
};
