// The player's boosts, and the shop.
#pragma once

#include "engine/core/Manager.h"

enum class BoostTypeEnum;
enum class UIWindowType;
struct BIIAPExtra;
struct BoostConfig;
struct ItemChangeReasonArgs;
struct ShopConfig;

enum class StoreType { None, Boost, Purchase, Giftbag, Spin };   // None: wherever the shop begins

// The kinds of buyers.
enum class ClientType { HighValue = 1, HighBack, HighDeep, HighStay, Potential, New, NormalMaintenance, Lose };

class StoreUIModel : public Manager<StoreUIModel> {
public:
    // -- Boosts
    int BoostCount(BoostTypeEnum boost) const;
    bool AddBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason);
    // False when they are too few.
    bool UseBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason, bool raiseEvents = true);
    bool IsBoostUnlocked(BoostTypeEnum boost) const;
    const BoostConfig* GetBoostConfigByBoostId(BoostTypeEnum boost) const;
    int PriceOf(const BoostConfig& boost) const;             // of a pack, in diamonds; the first one may be a present
    // Who has too few diamonds is shown where there are more.
    bool BuyBoost(const BoostConfig& boost, const BIIAPExtra& extra);
    bool IsBoostFreeBuy(BoostTypeEnum boost) const;          // the first pack
    bool TakeFreeBoost(const BoostConfig& boost);            // false: he has had it
    void AddBoostBuyCount(BoostTypeEnum boost, int count);   // bought for diamonds
    void AddBoostsFromIpaData(BoostTypeEnum boost, int count);   // bought for money
    int GetBoostsFromIpaData(BoostTypeEnum boost) const;

    // -- The shop
    void OpenStore(UIWindowType type, StoreType store, const BIIAPExtra& extra);
    void Purchase(int shopId, const BIIAPExtra& extra);      // for money; what belongs to an offer is bought from Orders
    bool HasOnlyLooked() const;                              // often enough to be offered a video; who has paid is asked less often
    std::string GetPrice(int shopId) const;                  // in the player's currency
    // First what a player is likely to take: as dear as his last purchase, or else the cheapest.
    void GetShowShopItemsByOrder(std::vector<const ShopConfig*>& goods) const;
    bool FirstTimeOpenStore = false;                         // he is there for the first time
    bool FirstTimeBuySomething = false;                      // and has bought something
    void TryGetNewStoreTest();                               // asks the server once whether he belongs to the group with the new shop

    // -- What kind of buyer the player is (PlayerSegment.cpp)
    int GetClientType() const;                               // a ClientType
    ClientType GetClientTypeByRFM() const;                   // by what he has paid
    ClientType GetClientTypeByFirebase() const;              // by what is expected of him
    std::string GetPlayerPurchaseTypeName() const;
};

// The player's boosts have changed.
struct RefreshBoostStoreEvent {};

struct UseItemEvent {
    BoostTypeEnum ItemId{};
};
