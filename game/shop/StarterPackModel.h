// A present to whoever has paid for the first time, whatever it was. Until he has it, other offers wait.
#pragma once

#include "engine/core/Manager.h"
#include "game/economy/RewardUtils.h"

struct SpecialOfferConfig;

class StarterPackModel : public Manager<StarterPackModel> {
public:
    const SpecialOfferConfig* GetFitConfig() const;          // his, or hers, or the same for both; null when there is none
    RewardList Contents() const;                             // what it brings him
    // It was not taken yet; `isAuto`: and has not opened by itself today.
    bool CheckIfCanOpen(bool isAuto) const;
    bool CheckCanGetReward() const;
    bool TryOpenDialog(bool isAuto);                         // whether it has opened
    // Books and shows it; `seen` comes when the player has closed that. False: there is none for him.
    bool GetReward(std::function<void()> seen = {});

    bool OpenForever = false;                                // for the debug tools
};
