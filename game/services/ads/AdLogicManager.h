// When a video or an advert may be shown.
#pragma once

#include "engine/core/Manager.h"

enum class RewardedVideoPositionEnum {
    E_MainScene, E_AdDialog, E_Energy, E_GameBoost, E_RefreshDailyTask, E_GameWin, E_AskForEnergy, E_DailyBonus, E_UpgradeCook,
    E_CloseStore, E_NoDieChallengeEnergy, E_Decorate, E_LevelStartOrRetry, E_GameBoost_Chance,
};

enum class InterstitialEnumeration { E_EnterGame, E_Background, E_ReturnChooseScene, E_DailyTaskReward, E_PopupClose };

// Where a video was offered, as analytics numbers it.
inline int RewardedVideoPositionToMonetizationAdEventPlacement(RewardedVideoPositionEnum position) {
    return position <= RewardedVideoPositionEnum::E_GameBoost_Chance ? static_cast<int>(position) : 10;
}

class AdLogicManager : public Manager<AdLogicManager> {
public:
    // -- Videos that the player chooses to watch for a reward. `report`: analytics hears why not.
    bool ShouldShowRV(RewardedVideoPositionEnum position, bool report = false) const;
    // False: none is shown and nothing is called. Else `done` comes later; true when it was watched to its end.
    bool TryShowRewardedVideo(RewardedVideoPositionEnum position, std::function<void(bool)> done);

    // -- Adverts between two screens
    bool ShouldShowInterstitial(InterstitialEnumeration position, bool report = false) const;
    bool TryShowInterstitial(InterstitialEnumeration position);
    void RecordBackgroundTime();                             // the game is left for a while

    bool ReturnChooseSceneState = false;                     // one is due when the lobby is back
};
