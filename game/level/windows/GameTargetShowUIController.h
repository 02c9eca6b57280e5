// Shows what wins and what loses the level, before it begins. Then these signs fly to their places in the HUD, and the level
// gets the time and the guests that videos have brought.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GameTargetShowUIView.h"
#include "views/TargetCellView.h"

#include <vector>

class GameUIController;
class LevelCollection;
struct GoaldataConfig;
struct TargetModel;

class GameTargetShowUIController : public WindowOf<GameTargetShowUIView> {
public:
    static GameTargetShowUIController* Open(LevelCollection& level, std::function<void()> done);

private:
    struct Target {
        const GoaldataConfig* StaticData;
        TargetCellView cell;
    };
    void Init(LevelCollection& level, std::function<void()> done);
    void AddTarget(const TargetModel& target);
    void OnClickClose();                             // the signs fly
    void Begin();
    void GrantAdBuffs();
    static Vec2 PlaceInHud(const GameUIController& hud, const GoaldataConfig& goal);

    LevelCollection* levelCollection = nullptr;
    std::function<void()> action;
    std::vector<Target> targets;
};
