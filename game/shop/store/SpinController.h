// The wheel in the shop. The rewards are given before it starts to turn, so the player may leave at any moment.
#pragma once

#include "engine/core/Component.h"
#include "game/economy/Arriving.h"

class SpinController : public Component {
public:
    static bool IsUnlocked();
    static bool IsFree();                            // today's free turn waits
    static bool IsNew();                             // the player has never turned it, and the lobby can lead them to it
    void Turn(int turns);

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
    void EndTurn();                                  // when the turn is over, or the wheel was left

    bool idle = true;                                // it turns slowly,
    float speed = 30;                                // by so many degrees a second
    Arriving won;                                    // in this turn, and not shown yet
};
