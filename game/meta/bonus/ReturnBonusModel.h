// Welcomes those who were away for long. What they get was found when they came back, and is kept until it is paid.
#pragma once

#include "engine/core/Manager.h"

struct ReturnBonusConfig;

class ReturnBonusModel : public Manager<ReturnBonusModel> {
public:
    void Arrive();                                           // he comes into the game; before the lobby notes that he is there
    void CheckReturnBonus();                                 // looks whether something is due
    static const ReturnBonusConfig* BonusFor(int64_t away);  // so many milliseconds; null: he was hardly missed
    // Whether he will get one. `away`, from the lobby, counts until the server has said when he was last here.
    bool IsDue(int64_t away);
    bool TryPopReturnBonus();                                // pays it and shows it; false when there is nothing

private:
    static const ReturnBonusConfig* GetConfig(int id);
    void Note(int64_t away);                                 // keeps what so many milliseconds bring
    int daysAway = 0;                                        // when it was last looked at
};
