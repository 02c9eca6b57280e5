// The player's boosts, and the shop.
#pragma once

#include "engine/core/Manager.h"

enum class BoostTypeEnum;
enum class UIWindowType;
struct BIIAPExtra;
struct BoostConfig;
struct ItemChangeReasonArgs;

enum class StoreType { None, Boost, Purchase, Giftbag, Spin };
enum class StorePosition { hud, lobby, level, candy };       // from where it was opened

// The kinds of buyers.
enum class ClientType { HighValue = 1, HighBack, HighDeep, HighStay, Potential, New, NormalMaintance, Lose };

class StoreUIModel : public Manager<StoreUIModel> {
public:
    // -- Boosts
    int BoostCount(BoostTypeEnum boost) const;
    bool AddBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason, bool show = true);
    // False when they are too few.
    bool UseBoost(BoostTypeEnum boost, int count, const ItemChangeReasonArgs& reason, bool raiseEvents = true);
    bool IsBoostUnlocked(BoostTypeEnum boost) const;
    const BoostConfig* GetBostConfigByBoostId(BoostTypeEnum boost) const;
    const BoostConfig* GetBoostConfigByIndex(int number) const;   // from 1 on
    void AddBoostBuyCount(BoostTypeEnum boost, int count);   // bought for diamonds
    void AddBoostsFromIpaData(BoostTypeEnum boost, int count);   // bought for money
    int GetBoostsFromIpaData(BoostTypeEnum boost) const;

    // -- The shop
    void OpenStore(UIWindowType type, StoreType store, const BIIAPExtra& extra, StorePosition position, int levelId = -1,
                   BoostTypeEnum boost = {});
    void Purchase(int shopId, const BIIAPExtra& extra);      // for money; what belongs to an offer is bought from Orders
    std::string GetPrice(int shopId) const;                  // in the player's currency
    void TryGetNewStoreTest();                               // asks the server once which shop he sees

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
