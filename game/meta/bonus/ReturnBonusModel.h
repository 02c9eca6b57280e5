// Welcomes those who were away for long. What they get was found when they came back, and is kept until it is paid.
#pragma once

#include "engine/core/Manager.h"

struct ReturnBonusConfig;

class ReturnBonusModel : public Manager<ReturnBonusModel> {
public:
    void CheckReturnBonus();                                 // keeps what is due by the server's record of him
    bool TryPopReturnBonus();                                // pays it and shows it; false when there is nothing

private:
    static const ReturnBonusConfig* GetConfig(int id);
    static const ReturnBonusConfig* BonusFor(int64_t away);
};
