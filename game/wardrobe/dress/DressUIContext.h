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
    const PartConfig* part = nullptr;                // either this or `suit` is set
    const SetConfig* suit = nullptr;
    int quality = 0, weights = 0;
    int banknote = 0, diamond = 0;                   // the price; if both are set, only banknotes are taken
    int limitedPage = 0;                             // page of a special offer; 0: not one
    int fullPrice = 0;                               // the price without a discount

    int Price() const { return banknote + diamond; }
    const std::string& Name() const;                 // a text key
    std::string Icon() const;
    bool IsOwnedBy(const RoleData& role) const;      // everybody owns what costs nothing
    bool IsWornBy(const RoleData& role) const;
    void PutOn(RoleData& role) const;
};

class DressUIContext {
public:
    using Filter = std::function<bool(const DressShopConfig&)>;
    explicit DressUIContext(Filter isForSale = {});  // what is for sale; by default, what the tables mark so

    // First what the player owns, then what is for sale. What was just bought stands last among the player's things until the shop closes.
    // The special offers stay the same until then, or until they are sold.
    std::vector<DressShopItem> ItemsOf(const ShopSetupConfig& page, const RoleData& role);
    // The first thing that has colours decides which ones are shown.
    static std::vector<const ColourConfig*> ColorsOf(const std::vector<DressShopItem>& items, int gender);
    void Sold(const DressShopItem& item);            // another one takes the place of a special offer

private:
    std::vector<DressShopItem>& SpecialOffers(const ShopSetupConfig& page, int gender);

    Filter isForSale;
    std::vector<int> sold;                           // ids, the last one sold is the last
    std::map<int, std::vector<DressShopItem>> drawn; // by page
};
