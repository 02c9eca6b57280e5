// The guides in a level. Game events start them (gameguide.table/group.json), and each leads through its steps (step.json). Whatever a
// guide has paused resumes when it ends, however it ends. A lost level ends the guide.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/GameGuideTables.h"
#include "game/guide/tutorial/GuideWidgets.h"
#include "game/level/guide/GuideActions.h"
#include "game/level/guide/GuideGameEvent.h"

class GGStepExecutor;
class GuideSkip;
class LevelCollection;

// Which guides come. Those that explain why a level is lost always do.
enum class GameGuideActionType {
    Normal,                                                 // each one once
    Unlimit,                                                // each one every time
    Ignore,                                                 // none
};

class GameGuideManager : public Manager<GameGuideManager> {
public:
    GameGuideManager();
    ~GameGuideManager() override;

    bool IsRunning() const { return running; }
    bool BlocksPlay() const;                                // the current step doesn't let the player play on
    // The level's time is stopped, so that nobody loses the level by reading.
    bool StopsLevelTime() const { return BlocksPlay() || (running && currentGuideGroup.IsNeedResetTime); }
    // Starts a guide or passes the event to the running one. If none starts, EndAction runs at once, and LevelFailed ends the level.
    void OnGameEvent(const GuideGameEvent& event);
    bool InitNewGuide(int groupId);                         // false if there is no such guide, or nothing to show it with or in
    void OnGuideEnded();                                    // saves it as done, except after a lost level, and runs what it has delayed
    void SkipGuide() { OnGuideEnded(); }                    // called by the skip button
    void Reset();                                           // ends without saving or calling anything
    void ResetSpecialGuide(int levelId);                    // lets the guide to combos come again in its level
    void SetGameGuideActionType(GameGuideActionType type) { mode = type; }
    void BlockAllGuide();                                   // ends the running guide and starts no others until Reopen
    void Reopen() { banned = false; }

    // What a running guide allows. Areas and foods are ids.
    bool CheckIfCanProvideFood(int areaId, int foodId) const;
    bool CheckIfCanAddChildFood(int areaId, int foodId) const;
    bool IsAreaIdInBlackList(int areaId) const;             // a tap there is refused

    const GGStep* CurrentStep() const;                      // null if no guide runs
    std::shared_ptr<::LevelCollection> LevelCollection;

private:
    static constexpr int ComboGuideGroupId = 7;

    void InitImmediately() override;
    void Step() override;
    const GGGroup* FindGroup(const GuideGameEvent& event) const;
    bool Triggers(const GGGroup& group, const GuideGameEvent& event) const;
    int OnlyFoodAt(int areaId) const;                       // the only food that the running guide allows there; 0 = any
    bool HasToWait() const;                                 // the level is paused or covered by a window; the step is hidden meanwhile
    void RunStep();
    void Explain();                                         // shows the step's words and the skip button
    void GiveCandy() const;
    void PointAtTarget();                                   // moves the hole and the finger to where the target is now
    void OnTouchMask(GGTouchMaskEnum touch);
    void Stop();

    GameGuideActionType mode = GameGuideActionType::Normal;
    bool running = false, banned = false;
    GGGroup currentGuideGroup;                              // copies, because the tables may be reloaded
    std::vector<GGStep> currentGuideSteps;
    size_t currentStepId = 0;                               // an index into currentGuideSteps
    GuideGameEvent triggerEventData;
    std::unique_ptr<GGStepExecutor> guideStepExecutor;
    GuideActions actions;
    GuideWidgets widgets;
    Ref<GuideSkip> skip;
};
