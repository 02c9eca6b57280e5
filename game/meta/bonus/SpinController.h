// The wheel in the shop. What a turn brings is the player's before it begins, so it may be left at any moment.
#pragma once

#include "engine/core/Component.h"
#include "game/economy/RewardUtils.h"

class SpinController : public Component {
public:
    static bool IsOpen();                            // it can be seen: no other sound for what it brings
    static bool IsUnlocked();
    static bool IsFree();                            // today's free turn waits
    static bool IsNew();                             // it is his first one, and the lobby can lead him to it
    void Turn(int turns);
    int Coming() const;                              // coins of here that it has still to show

private:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Step() override;
    Node& At(const std::string& path) const;
    Node& Place(int sector) const;                   // on the wheel
    void ShowSectors();
    void Refresh();                                  // prices
    void Play(const std::vector<int>& sectors);
    void SetButtons(bool on);
    Routine PlayOne(int sector);
    Routine PlayFive(std::vector<int> sectors);
    void Rest();                                     // the turn is over, or nobody looks any more

    bool idle = true;                                // it turns slowly
    RewardList won;                                  // of this turn, and not shown yet
};
