// Something in a restaurant that the player can improve, and how far he has: a machine, a food, or a thing in the dining hall. What
// takes time to be delivered stands in the save with the moment of its order, so it arrives however long the game was closed.
#pragma once

#include <cstdint>
#include <vector>

struct StorageCookUpgradeData;
struct UpgradeConfig;

enum class UpgradeShopItemState {
    Locked,      // the player must win more levels first
    WillUnlock,  // it can be bought
    Unlock,      // he has it
};

class NewUpgradeShopItemModel {
public:
    NewUpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId);   // the place of each is its level
    void Read();                                     // what the save says, and nothing else
    void Refresh();                                  // and gives what is free or has arrived

    const UpgradeConfig* StepAt(int level) const;    // null beyond the last one

    // -- The next step, at the price that the item names. Each answers whether it was bought.
    bool Buy();                                      // pays it; it comes at once or is ordered
    void Bought();                                   // it was paid elsewhere
    bool IsForSale() const;                          // nothing is under way, and there is a next step that the player may buy

    // -- While it is being delivered; else these do nothing
    int64_t LeftTime() const;                        // milliseconds; 0 when nothing is
    void AddTime(int64_t milliseconds);              // it comes so much earlier
    bool Finish(int diamonds);                       // it comes now

    int ID = 0, Mapid = 0;
    int Level = -1, MaxLevel = 0;                    // -1: he has not bought it
    UpgradeShopItemState ItemState = UpgradeShopItemState::Locked;
    bool CanUp = false;                              // he has come far enough for the next step
    bool Sending = false;                            // which is on its way
    int UnlockLevelId = 0;
    // The first, this, the next and the last step
    const UpgradeConfig *StaticData0 = nullptr, *StaticData = nullptr, *StaticDataNext = nullptr, *StaticDataMax = nullptr;

private:
    StorageCookUpgradeData* Saved() const;           // null when nothing was bought in this restaurant
    StorageCookUpgradeData& Save() const;
    int64_t OrderedAt() const;
    void Order();
    void Rise(int coins, int diamonds, bool show);

    std::vector<const UpgradeConfig*> LevelConfigs;
};
