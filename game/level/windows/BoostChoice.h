// The boosts that a window offers before a level, and which of them the player takes along.
#pragma once

#include "game/level/windows/LevelStartModel.h"
#include "views/BoostSlotView.h"

#include <span>

class Component;
enum class BoostTypeEnum;

class BoostChoice {
public:
    // On the map and before the level of a feast that sells boosts: a tip tells what he has tapped, and he buys in the store.
    bool Explains = false;

    // As many as the model offers. `sells`: who has none of one may buy it there.
    BoostChoice(Component& window, LevelStartModel& model, std::span<BoostSlotView* const> slots, bool sells = true);

    void Refresh();                                  // there are more or fewer of them
    void OnBtnBoost(size_t place);                   // chooses it, or says why not
    void TakeAlong(BoostTypeEnum boost);             // chooses it, when the player has one
    std::vector<BoostTypeEnum> Chosen() const;       // in the order of choosing

private:
    void Draw(size_t place);

    Component& window;
    LevelStartModel& model;
    std::vector<BoostSlotView*> slots;
    bool sells;
    std::vector<size_t> SelectBoost;                 // places
};
