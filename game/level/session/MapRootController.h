// Leads the player's view from the dining hall into a level, and back when it has ended.
#pragma once

#include "game/economy/Arriving.h"
#include "game/restaurant/RestaurantView.h"

class LevelCollection;

class MapRootController : public RestaurantView {
public:
    void Init(LevelCollection& context) { level = &context; }

    void Enter(bool sameCards = false);              // begins the level; `sameCards`: with the help of the last try, no new offer
    void Exit();                                     // ends it and brings the lobby back
    void OnGameWin();
    void OnGameFail();                               // lost, and the player took no further chance
    void OpenVictoryWindow();
    // After a level: prepares the next one and returns to the lobby, where the `coins` that the level earned fly in. After an event's
    // level it only returns to the event.
    void Leave(int coins = 0);

protected:
    void Resized() override;

private:
    Routine Begin(bool sameCards);
    Routine Return();
    Routine FlyCoins(int coins, Arriving kept);
    Routine Celebrate();
    void TryOpeningAd(std::function<void()> done);
    void ShowTarget();
    void Perform(const std::string& action, const std::string& mood, std::function<void()> done);

    LevelCollection* level = nullptr;
};
