// A present for the player's first payment, whatever they bought. Until it is claimed, special offers and gem sales wait, except for the
// pack for new chefs.
#pragma once

#include "engine/core/Manager.h"
#include "game/economy/RewardUtils.h"

struct SpecialOfferConfig;

class StarterPackModel : public Manager<StarterPackModel> {
public:
    const SpecialOfferConfig* GetFitConfig() const;          // may depend on the player's gender; null if there is none
    RewardList Contents() const;                             // banknotes in place of clothes that the player has already
    // Whether it is still unclaimed; `isAuto`: and hasn't opened by itself today.
    bool CheckIfCanOpen(bool isAuto) const;
    bool CheckCanGetReward() const;
    bool TryOpenDialog(bool isAuto);                         // returns whether it has opened
    bool GetReward();                                        // books and shows the rewards; returns false if there is nothing to claim

    bool OpenForever = false;                                // for the debug tools
};
