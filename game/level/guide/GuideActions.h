// What the steps of a guide do in the kitchen. Whatever they have paused resumes when the guide ends, however it ends.
#pragma once

#include "game/config/GameGuideTables.h"

#include <functional>
#include <map>

class LevelCollection;
struct GuideGameEvent;

class GuideActions {
public:
    // `trigger` is the event that started the guide.
    void Do(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger);
    void UndoAll();
    void Forget() { held.clear(); }                  // when the kitchen no longer exists

private:
    using Held = std::pair<GGStepActionTypeEnum, int>;   // and the area's id, or 0
    void Hold(Held what, std::function<void()> release) { held[what] = std::move(release); }
    void Release(Held what);

    std::map<Held, std::function<void()>> held;
};
