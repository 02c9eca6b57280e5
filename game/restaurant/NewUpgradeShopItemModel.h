// Something in a restaurant that the player can upgrade, and its level: a machine, a food, or a thing in the dining hall. What takes time
// to be delivered is saved with the time of the order, so it also arrives while the game is closed.
#pragma once

#include <cstdint>
#include <vector>

struct StorageCookUpgradeData;
struct UpgradeConfig;

enum class UpgradeShopItemState {
    Locked,      // the player must win more levels first
    WillUnlock,  // it can be bought
    Unlock,      // the player has it
};

class NewUpgradeShopItemModel {
public:
    NewUpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId);   // by level, from 0
    void Read();                                     // only reads the save
    void Refresh();                                  // and gives what is free or has arrived

    const UpgradeConfig* StepAt(int level) const;    // null beyond the last one

    // -- The next step, at the price in StaticDataNext
    bool Buy();                                      // returns false if that is not possible; else pays, and it comes at once or is ordered
    void OnPaid();                                   // it was paid for elsewhere
    bool IsForSale() const;                          // nothing is under way, and there is a next step that the player may buy

    // -- While the next step is being delivered; otherwise these do nothing
    int64_t LeftTime() const;                        // milliseconds; 0 when nothing is
    void AddTime(int64_t milliseconds);              // it arrives earlier by this time
    bool Finish(int diamonds);                       // it arrives now

    int ID = 0, Mapid = 0;
    int Level = -1, MaxLevel = 0;                    // -1: not bought
    UpgradeShopItemState ItemState = UpgradeShopItemState::Locked;
    bool CanUp = false;                              // the player is far enough for the next step
    bool Sending = false;                            // the next step is being delivered
    int UnlockLevelId = 0;
    // The first, this, the next and the last step
    const UpgradeConfig *StaticData0 = nullptr, *StaticData = nullptr, *StaticDataNext = nullptr, *StaticDataMax = nullptr;

private:
    StorageCookUpgradeData* Saved() const;           // null when nothing was bought in this restaurant
    StorageCookUpgradeData& Save() const;
    int64_t OrderedAt() const;
    void Order();
    enum class Origin { Free, Bought };              // what was bought is saved at once, and shown to the player
    void RaiseLevel(Origin origin, int coins = 0, int diamonds = 0);

    std::vector<const UpgradeConfig*> levelConfigs;
};
