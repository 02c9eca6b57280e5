// Boosts used in a level, and the further chances after a lost one: applies them to guests, kitchen and time. Takes boosts from the
// player's stock; further chances have been paid for already.
#pragma once

#include "engine/core/Signal.h"

#include <vector>

class LevelCollection;
enum class BoostTypeEnum;

class LevelBoosts {
public:
    explicit LevelBoosts(LevelCollection& level);
    static int GuestsPerChance();                    // what one paid chance brings, with the bonus of events
    static int SecondsPerChance(int seconds);

private:
    void OnUseBoost(BoostTypeEnum boost);
    void OnUseVideoBoost(BoostTypeEnum boost);
    void OnNormalRevive();
    void OnTimeAddCustomerRevive(int customers, float seconds);

    bool Take(BoostTypeEnum boost) const;            // false when there is none
    int Duration(BoostTypeEnum boost) const;         // seconds
    void GiveBackTime(float seconds) const;          // to the level's time
    void Revive() const;

    LevelCollection& level;
    std::vector<Subscription> subscriptions;
};
