// What the dress shop has, page by page.
#pragma once

#include "game/character/role/RoleData.h"

#include <functional>

struct ColourConfig;
struct DressShopConfig;
struct PartConfig;
struct SetConfig;
struct ShopSetupConfig;

enum class DressShopType { None, LimitShop, DressShop, BodyShop };

// A part or a suit, and what it costs here.
struct DressShopItem {
    int id = 0;
    const PartConfig* part = nullptr;                // one of the two
    const SetConfig* suit = nullptr;
    int quality = 0, weights = 0;
    int banknote = 0, diamond = 0;                   // with both, only banknotes are taken
    int limitedPage = 0;                             // 0: it is no special offer
    int usual = 0;                                   // the price on other days

    int Price() const { return banknote + diamond; }
    const std::string& Name() const;                 // a term
    std::string Icon() const;
    bool IsOwnedBy(const RoleData& role) const;      // what costs nothing is everybody's
    bool IsWornBy(const RoleData& role) const;
    void PutOn(RoleData& role) const;
};

class DressUIContext {
public:
    using Offer = std::function<bool(const DressShopConfig&)>;
    explicit DressUIContext(Offer offers = {});      // at first: what is on sale

    // First what the player owns, then what is for sale. The special offers stay the same until they are sold.
    std::vector<DressShopItem> ItemsOf(const ShopSetupConfig& page, const RoleData& role);
    // The first thing that has colours decides which ones are shown.
    static std::vector<const ColourConfig*> ColorsOf(const std::vector<DressShopItem>& items, int gender);
    void Sold(const DressShopItem& item);            // another special offer takes its place

private:
    std::vector<DressShopItem>& SpecialOffers(const ShopSetupConfig& page, int gender);

    Offer offers;
    std::map<int, std::vector<DressShopItem>> drawn; // by page
};
