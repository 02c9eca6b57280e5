// The player's boosts, and the shop.
#pragma once

#include "engine/core/Manager.h"

enum class BoostTypeEnum;
enum class UIWindowType;
struct BIIAPExtra;
struct BoostConfig;
struct ItemChangeReasonArgs;
struct ShopConfig;

enum class StoreType { None, Boost, Purchase, Giftbag, Spin };   // None: the shop's first tab

// The kinds of buyers.
enum class ClientType { HighValue = 1, HighBack, HighDeep, HighStay, Potential, New, NormalMaintenance, Lose };

class StoreUIModel : public Manager<StoreUIModel> {
public:
    // -- Boosts
    int BoostCount(BoostTypeEnum boost) const;
    bool AddBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason);
    // Returns false if the player has too few.
    bool UseBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason, bool raiseEvents = true);
    bool IsBoostUnlocked(BoostTypeEnum boost) const;
    const BoostConfig* GetBoostConfigByBoostId(BoostTypeEnum boost) const;
    int PriceOf(const BoostConfig& boost) const;             // of a pack, in diamonds; 0 if the first one is free
    // If the player has too few diamonds, opens the shop's gems and returns false.
    bool BuyBoost(const BoostConfig& boost, const BIIAPExtra& extra);
    bool IsBoostFreeBuy(BoostTypeEnum boost) const;          // the player can take the first pack for free
    bool TakeFreeBoost(const BoostConfig& boost);            // false if it isn't free
    void AddBoostBuyCount(BoostTypeEnum boost, int count);   // counts packs that were bought for diamonds or taken for free
    void AddBoostsFromIpaData(BoostTypeEnum boost, int count);   // counts boosts that were bought for money
    int GetBoostsFromIpaData(BoostTypeEnum boost) const;

    // -- The shop
    void OpenStore(UIWindowType type, StoreType store, const BIIAPExtra& extra);   // in StoreUINewController.cpp
    void Purchase(int shopId, const BIIAPExtra& extra);      // for money; goods of an offer are bought through Orders
    bool OftenLeavesWithoutBuying() const;                   // left so often without buying that a video is offered
    std::string GetPrice(int shopId) const;                  // in the player's currency
    // Sorts by what the player is likely to buy: first at the price of their last purchase, or else the cheapest.
    void GetShowShopItemsByOrder(std::vector<const ShopConfig*>& goods) const;
    bool FirstTimeOpenStore = false;                         // the player is in the shop for the first time
    bool FirstTimeBuySomething = false;                      // and has bought something there
    void TryGetNewStoreTest();                               // asks the server whether the player is in the test group with the new shop

    // -- What kind of buyer the player is (PlayerSegment.cpp)
    int GetClientType() const;                               // a ClientType
    ClientType GetClientTypeByRFM() const;                   // by the player's payments
    ClientType GetClientTypeByFirebase() const;              // by the server's forecast
    std::string GetPlayerPurchaseTypeName() const;
};

// The player's boosts have changed.
struct RefreshBoostStoreEvent {};

struct UseItemEvent {
    BoostTypeEnum ItemId{};
};
