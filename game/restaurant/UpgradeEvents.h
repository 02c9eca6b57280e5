// What the restaurant shows when something better was delivered.
#pragma once

#include "engine/core/Ref.h"

#include <vector>

class Node;
enum class ECurrencyType;
enum class UpgradeType;

struct NeedUpAnim {
    UpgradeType type{};
    int id = 0, level = 0;                                  // the id of an upgrade item, or of a food or an area that it changes
};

struct UpGradeEvent {
    std::vector<NeedUpAnim> Delivered;
};

struct UpGradeFinishEvent {                                 // raised a moment later
    std::vector<Ref<Node>> Shown;                           // what has changed before the player's eyes
};

struct ShowDeliveryEvent {                                  // the view moves to what was delivered: the lobby makes way so long
    float Seconds = 0;
};

struct DeliveryShownEvent {};                               // the player has seen it all

struct ReputationChangedEvent {
    int MapId = 0;
};

// -- The shop
struct RefreshUpgradeShopEvent {
    int ItemId = 0;
    bool IsUpgrading = false;                               // true: it was ordered; false: the player has its next step
};

struct NewUpGradeCookerEvent {
    int Map = 0, ID = 0, Level = 0, Coin = 0, Diamond = 0;  // the item's level now, and the price just paid
    bool RealUpgrade = false;                               // false: it was only ordered
};

struct UpGradeFoodEvent {                                   // coins were spent on a food
    ECurrencyType CurrencyType;
    int CostCurrency = 0;
};

struct UpGradeCookerEvent {                                 // or on a machine
    ECurrencyType CurrencyType;
    int CostCurrency = 0;
};
