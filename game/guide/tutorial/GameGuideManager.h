// The guides in a level.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;
struct GuideGameEvent;

enum class GameGuideActionType { Normal, Unlimit, Ignore };

class GameGuideManager : public Manager<GameGuideManager> {
public:
    bool IsRunning() const;
    bool HoldsTime() const;                                 // the level's time stands still meanwhile
    // Without a guide for it, its end action runs at once; and a limit that is broken (LevelFailed) ends the level.
    void OnGameEvent(const GuideGameEvent& event);
    void OnGuideEnded();
    void Reset();                                           // ends without saving or calling anything
    void ResetSpecialGuide(int levelId);                    // the guide to combos may come again
    void SetGameGuideActionType(GameGuideActionType type);

    // What a running guide allows. Areas and foods are ids.
    bool CheckIfCanProvideFood(int areaId, int foodId) const;
    bool CheckIfCanAddChildFood(int areaId, int foodId) const;
    bool IsAreaIdInBlackList(int areaId) const;             // a tap there is refused

    std::shared_ptr<::LevelCollection> LevelCollection;
};
