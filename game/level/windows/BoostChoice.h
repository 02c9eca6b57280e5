// The boosts that a window offers before a level, and which of them the player takes along.
#pragma once

#include "game/level/windows/LevelStartModel.h"
#include "views/BoostSlotView.h"

#include <span>

class Component;
enum class BoostTypeEnum;

class BoostChoice {
public:
    // Set on the map and before the level of a feast that sells boosts: a tip explains the tapped boost, and buying opens the store.
    bool ShowsTips = false;

    // Shows as many slots as the model offers boosts. `sells`: boosts that the player lacks can be bought there.
    BoostChoice(Component& window, LevelStartModel& model, std::span<BoostSlotView* const> slots, bool sells = true);

    void Refresh();                                  // when the number of boosts has changed
    void OnBtnBoost(size_t place);                   // chooses it, takes it back, sells one, or says why it can't be chosen
    void Choose(BoostTypeEnum boost);                // chooses it if the player has one
    std::vector<BoostTypeEnum> Chosen() const;       // in the order in which they were chosen

private:
    void Draw(size_t place);

    Component& window;
    LevelStartModel& model;
    std::vector<BoostSlotView*> slots;
    bool sells;
    std::vector<size_t> selectBoost;                 // places of the chosen boosts
};
