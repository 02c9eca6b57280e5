// The guides that lead through the lobby and the world map.
#pragma once

#include "engine/core/Manager.h"

enum class GuideStepEnum;
struct WorldGuideData;

class WorldGuideManager : public Manager<WorldGuideManager> {
public:
    bool IsRunning() const;
    // False when it is not shown, because it is finished, another one runs or its target is missing: nothing is called then.
    bool TryShowGuide(const WorldGuideData& data);
    void HideGuide();
    bool IsFinished(GuideStepEnum step) const;
    void SaveStep(GuideStepEnum step);          // finished, also when it was never shown
    GuideStepEnum CurrentStep() const;

    // A guide goes on in the next window.
    bool On_E_CollectFrag = false, On_E_Lost1101 = false, On_E_OpenNewWorld = false;
    bool On_E_UpgradeCooker = false, On_E_UpgradeTray = false;
};
