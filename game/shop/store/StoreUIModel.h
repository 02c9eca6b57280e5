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
    void Purchase(int shopId, const BIIAPExtra& extra);      // for money; what was bought is granted when it is paid
    std::string GetPrice(int shopId) const;                  // in the player's currency; empty when it is not known
    void TryGetNewStoreTest();                               // asks the server once which shop he sees
    int GetClientType() const;                               // what kind of buyer he is, 1 to 8
    std::string GetPlayerPurchaseTypeName() const;
};

// The player's boosts have changed.
struct RefreshBoostStoreEvent {};

struct UseItemEvent {
    BoostTypeEnum ItemId{};
};
