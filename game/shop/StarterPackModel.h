// A present to whoever has paid for the first time, whatever it was. Until he has it, other offers wait.
#pragma once

#include "engine/core/Manager.h"

struct SpecialOfferConfig;

class StarterPackModel : public Manager<StarterPackModel> {
public:
    const SpecialOfferConfig* GetFitConfig() const;          // his, or hers; null when there is none
    bool CheckIfCanOpen(bool isAuto) const;                  // it was not taken yet; by itself it opens once a day
    bool CheckCanGetReward() const;
    bool TryOpenDialog(bool isAuto);                         // whether it has opened
    bool GetReward();                                        // books and shows it; false: there is none for him

    bool OpenForever = false;                                // for the debug tools

};
