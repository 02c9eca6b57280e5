// Sweets are never spent: the player opens a box by having enough of them. Six boxes hold gifts, and water for a pumpkin; when that has
// all of it, it can be opened, too. Each Halloween starts from zero.
#pragma once

#include "game/activity/collection/CollectionEvent.h"
#include "game/economy/Arriving.h"

class HalloweenCandyModel : public CollectionModel<HalloweenCandyModel> {
public:
    HalloweenCandyModel();
    bool IsActivityInReward() const override;        // as long as something can be opened
    bool IsShown() const override;                   // the pumpkin may be looked at until the last day
    bool HasButton() const { return IsActivityOpened() || IsActivityInReward(); }   // in the lobby
    bool HasPrize() const override;                  // something can be opened
    int MyCardsCount() const override;               // number of open boxes
    CollectionExtras* AddExtras(Node& window) override;   // HalloweenStreet.cpp
    const char* AvatarSound() const override { return "sfx_pumpkinguy_show"; }

    // -- The boxes, from 1 on, and the pumpkin. A box's gift is granted when it is opened, the pumpkin's with the last water.
    static constexpr int pumpkin = 0;
    bool IsOpen(int box) const;
    bool CanOpen(int box) const;
    bool Open(int box);                              // false, and nothing happens, if it can't be opened
    RewardList GiftOf(int box) const;
    int WaterOf(int box) const;                      // in the box, for the pumpkin
    int GetHasWater() const;                         // what the pumpkin got from the open boxes

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    bool TakeConfig(const std::string& json) override;
    bool IsFinished() const override { return false; }   // guests bring sweets until the last day
    void OnActivityStateUpdate(State) override { KeepPumpkin(); }

private:
    void GrantContents(int box);                     // grants what is in it, once
    void KeepPumpkin();                              // its gift counts when the player opens it, or when it is too late for that
    Arriving inPumpkin;
};
