// The guides outside levels. Each points at one thing and waits until the player has tapped it:
//
//     WorldGuideData guide;
//     guide.step = GuideStepEnum::E_HourlyBonus;              // once finished, it never comes again
//     guide.target = *view.CandyButtonTransform;              // the hole surrounds it and follows it
//     guide.tutorialId = 210;                                 // the text: a row of game.table/tutorial.json
//     guide.callback = [this] { OnClickCandyButton(); };      // the guide takes the tap, so this does what the tap would do
//     WorldGuideManager::Instance().TryShowGuide(guide);
//
// Only one guide runs at a time; the next one is started in its callback. If the target is destroyed, hidden or covered by another
// window, the guide ends without calling anything. So a callback may use whatever lives as long as the target, and the player is
// never locked in.
#pragma once

#include "engine/core/Manager.h"
#include "game/guide/tutorial/GuideWidgets.h"
#include "game/guide/tutorial/WorldGuideData.h"

class WorldGuideManager : public Manager<WorldGuideManager> {
public:
    bool IsRunning() const { return running; }
    bool IsTeaching() const;                    // also between two guides of a lesson: a window that opened now would cover what comes next
    // False if the guide isn't shown, because it is finished, another one runs, its target is missing or covered, or it has no `callback`.
    // Its callbacks don't run then.
    bool TryShowGuide(const WorldGuideData& data);
    void ForceEnd();                            // ends the running guide as if the player had done it
    void HideGuide();                           // ends the running guide without saving or calling anything
    bool IsFinished(GuideStepEnum step) const;
    void SaveStep(GuideStepEnum step);          // marks it as finished, even if it was never shown

    // Call this if a guide can only be shown in a moment: the lobby's pop-ups then wait for TryShowGuide, but no longer than some
    // seconds.
    void Announce(GuideStepEnum step);
    GuideStepEnum CurrentStep() const;          // running or announced

    void StopAllGuide();                        // ends the running one like ForceEnd; until Reopen none is shown, as if all were finished
    void Reopen() { banned = false; }

    // Set while a guide continues in the next window.
    bool On_E_CollectFrag = false, On_E_Lost1101 = false;
    bool On_E_UpgradeCooker = false, On_E_UpgradeTray = false;

private:
    void Step() override;
    void PointAtTarget(bool first);             // moves the hole and the finger to where the target is now
    bool Say();                                 // shows the text; true if it has a button of its own
    void OnTouchMask(GGTouchMaskEnum touch);
    void End(bool save, std::function<void()> WorldGuideData::*next);

    GuideWidgets widgets;
    WorldGuideData guide;                       // the running one
    bool running = false, banned = false;
    float tickTime = 0;                         // seconds since the guide was shown
    GuideStepEnum announced = GuideStepEnum::None;
    double announcedUntil = 0, teachingUntil = 0;
};
