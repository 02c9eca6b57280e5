// The guides outside levels. Each points at one thing and waits until the player has done it:
//
//     WorldGuideData guide;
//     guide.step = GuideStepEnum::E_HourlyBonus;              // once it is done it never comes again
//     guide.target = *view.CandyButtonTransform;              // the hole lies around it and follows it
//     guide.tutorialId = 210;                                 // what is said: a row of game.table/tutorial.json
//     guide.callback = [this] { OnClickCandyButton(); };      // the guide takes the tap, so this does what the tap would do
//     WorldGuideManager::Instance().TryShowGuide(guide);
//
// One runs at a time; what follows is asked for in its callback. It gives way without a word when its target is gone, hidden or
// under another window, so callbacks live as long as the target, and nobody is ever locked in.
#pragma once

#include "engine/core/Manager.h"
#include "game/guide/tutorial/GuideWidgets.h"
#include "game/guide/tutorial/WorldGuideData.h"

class WorldGuideManager : public Manager<WorldGuideManager> {
public:
    bool IsRunning() const { return running; }
    // False when it is not shown, because it is finished, another one runs, or its target is missing or covered: nothing is
    // called then.
    bool TryShowGuide(const WorldGuideData& data);
    void ForceEnd();                            // the running one, as if the player had done it
    void HideGuide();                           // ends it without saving or calling anything
    bool IsFinished(GuideStepEnum step) const;
    void SaveStep(GuideStepEnum step);          // finished, also when it was never shown

    // Who needs a moment before he can ask for a guide tells so, and the lobby's pop-ups wait for it: until he has asked, at most
    // some seconds.
    void Announce(GuideStepEnum step);
    GuideStepEnum CurrentStep() const;          // the one that runs or was announced

    void StopAllGuide();                        // from now on none is shown, as if all were finished
    void Reopen() { banned = false; }

    // A guide goes on in the next window.
    bool On_E_CollectFrag = false, On_E_Lost1101 = false;
    bool On_E_UpgradeCooker = false, On_E_UpgradeTray = false;

private:
    void Step() override;
    void Point(bool first);                     // the hole and the finger, at where the target is now
    bool Say();                                 // whether it has a button of its own
    void OnTouchMask(GGTouchMaskEnum touch);
    void End(bool save, std::function<void()> WorldGuideData::*next);

    GuideWidgets widgets;
    WorldGuideData guide;                       // the one that runs
    bool running = false, banned = false;
    float TickTime = 0;                         // since it is shown
    GuideStepEnum announced = GuideStepEnum::None;
    double announcedUntil = 0;
};
