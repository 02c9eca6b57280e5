// Welcomes players who were away for long. What they get is decided when they return, and kept until it is paid.
#pragma once

#include "engine/core/Manager.h"

struct ReturnBonusConfig;

class ReturnBonusModel : public Manager<ReturnBonusModel> {
public:
    void CheckReturnBonus();                                 // decides what is due, by the server's record of the last visit
    bool TryPopReturnBonus();                                // pays it and shows it; false when there is nothing

private:
    static const ReturnBonusConfig* GetConfig(int id);
    static const ReturnBonusConfig* BonusFor(int64_t away);
};
