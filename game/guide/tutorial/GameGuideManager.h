// The guides in a level. Moments of play start them (gameguide.table/group.json), and they lead through their steps (step.json). What
// they hold up goes on when they end, however they end; a level that is lost ends them.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/GameGuideTables.h"
#include "game/guide/tutorial/GuideActions.h"
#include "game/guide/tutorial/GuideGameEvent.h"
#include "game/guide/tutorial/GuideWidgets.h"

class GGStepExecutor;
class GuideSkip;
class LevelCollection;

enum class GameGuideActionType {
    Normal,                                                 // each guide once
    Unlimit,                                                // again and again
    Ignore,                                                 // only those that explain why a level is lost
};

class GameGuideManager : public Manager<GameGuideManager> {
public:
    GameGuideManager();
    ~GameGuideManager() override;

    bool IsRunning() const { return running; }
    bool HoldsPlayer() const;                               // he is being taught; else it may only wait for its moment, and he plays
    // The level's time stands still meanwhile: nobody loses a level because he reads.
    bool HoldsTime() const { return HoldsPlayer() || (running && CurrentGuideGroup.IsNeedResetTime); }
    // Without a guide for it, its end action runs at once; and a limit that is broken (LevelFailed) ends the level.
    void OnGameEvent(const GuideGameEvent& event);
    bool InitNewGuide(int groupId);                         // false when there is no such guide
    void OnGuideEnded();                                    // it is done, and what it delayed happens
    void SkipGuide() { OnGuideEnded(); }                    // the player knows it
    void Reset();                                           // ends without saving or calling anything
    void ResetSpecialGuide(int levelId);                    // the guide to combos may come again
    void SetGameGuideActionType(GameGuideActionType type) { mode = type; }
    void BlockAllGuide();                                   // from now on none begins
    void Reopen() { banned = false; }

    // What a running guide allows. Areas and foods are ids.
    bool CheckIfCanProvideFood(int areaId, int foodId) const;
    bool CheckIfCanAddChildFood(int areaId, int foodId) const;
    bool IsAreaIdInBlackList(int areaId) const;             // a tap there is refused

    const GGStep* CurrentStep() const;                      // null while none runs
    std::shared_ptr<::LevelCollection> LevelCollection;

private:
    static constexpr int ComboGuideGroupId = 7;

    void InitImmediately() override;
    void Step() override;
    const GGGroup* FindGroup(const GuideGameEvent& event) const;
    bool Triggers(const GGGroup& group, const GuideGameEvent& event) const;
    int OnlyFoodAt(int areaId) const;                       // what the running guide allows there; 0 = everything
    bool HasToWait() const;                                 // the level stands still, and would hide what it speaks of
    void RunStep();
    void LendCandy() const;
    void Point();                                           // the hole and the finger, at where the target is now
    void OnTouchMask(GGTouchMaskEnum touch);
    void Stop();

    GameGuideActionType mode = GameGuideActionType::Normal;
    bool running = false, banned = false;
    GGGroup CurrentGuideGroup;                              // copies: the tables may be read anew meanwhile
    std::vector<GGStep> CurrentGuideSteps;
    size_t CurrentStepId = 0;                               // its place among them
    GuideGameEvent TriggerEventData;
    std::unique_ptr<GGStepExecutor> GuideStepExecutor;
    GuideActions actions;
    GuideWidgets widgets;
    Ref<GuideSkip> skip;
};
