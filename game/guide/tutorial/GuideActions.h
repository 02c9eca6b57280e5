// What the steps of a guide do in the kitchen. Whatever they have stopped goes on when the guide ends, however that happens.
#pragma once

#include "game/config/GameGuideTables.h"

#include <functional>
#include <map>

class LevelCollection;
struct GuideGameEvent;

class GuideActions {
public:
    // `trigger` is what the guide began with.
    void Do(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger);
    void UndoAll();
    void Forget() { held.clear(); }                  // the kitchen is gone

private:
    using Held = std::pair<GGStepActionTypeEnum, int>;   // and of which area
    void Hold(Held what, std::function<void()> release) { held[what] = std::move(release); }
    void Release(Held what);

    std::map<Held, std::function<void()>> held;
};
