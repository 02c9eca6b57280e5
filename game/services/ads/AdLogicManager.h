// When a video or an advert may be shown, and what follows. What a video brings is given in `done`, by whoever is still there when
// its window is not: a model.
#pragma once

#include "engine/core/Manager.h"

enum class AdvertEnd;
enum class AdvertKind;
enum class MonetizationAdEventType;
enum class MonetizationAdEventReason;
enum class RewardedVideoPositionEnum {
    E_MainScene, E_AdDialog, E_Energy, E_GameBoost, E_RefreshDailyTask, E_GameWin, E_AskForEnergy, E_DailyBonus, E_UpgradeCook,
    E_CloseStore, E_NoDieChallengeEnergy, E_Decorate, E_LevelStartOrRetry, E_GameBoost_Chance,
};

enum class InterstitialEnumeration { E_EnterGame, E_Background, E_ReturnChooseScene, E_DailyTaskReward, E_PopupClose };

constexpr const char* levelStartOrRetry = "E_LevelStartOrRetry";   // that place in the reports of its windows

// Where a video was offered, as analytics numbers it.
inline int RewardedVideoPositionToMonetizationAdEventPlacement(RewardedVideoPositionEnum position) {
    return position <= RewardedVideoPositionEnum::E_GameBoost_Chance ? static_cast<int>(position) : 10;
}

class AdLogicManager : public Manager<AdLogicManager> {
public:
    // -- Videos that the player chooses to watch for a reward. `report`: analytics hears why not.
    bool ShouldShowRV(RewardedVideoPositionEnum position, bool report = false);
    // False: none is shown and nothing is called. Else `done` comes once, later; true when it was watched to its end.
    bool TryShowRewardedVideo(RewardedVideoPositionEnum position, std::function<void(bool)> done);
    // The same, for who must tell one that never appeared from one that was broken off.
    bool ShowVideo(RewardedVideoPositionEnum position, std::function<void(AdvertEnd)> ended);
    // The same for a feature with rules of its own.
    bool PlayVideo(const std::string& place, std::function<void(bool)> done);
    bool IsRewardVideoReady() const;

    // -- Adverts between two screens
    bool ShouldShowInterstitial(InterstitialEnumeration position);   // analytics hears why not
    bool TryShowInterstitial(InterstitialEnumeration position);
    void RecordBackgroundTime();                             // the game is left for a while
    int GetInterstitialCDCountDown() const;                  // seconds until the next one may come
    void ResetAdCD();                                        // for the debug tools

    bool ReturnChooseSceneState = false;                     // one is due when the lobby is back
    bool specialOrder = false;                               // the next one is left out: the player comes from another program
    bool isInterstitialBanned = false, isRewardedVideoBanned = false;

private:
    void Created() override;
    void ReportLoaded();
    bool Play(const std::string& place, std::function<void(AdvertEnd)> ended);
    void Show(AdvertKind kind, const std::string& place, std::function<void(AdvertEnd)> ended);   // and tells who is interested
    int64_t SinceLast() const;                               // in milliseconds
    int64_t Interval() const;
    void Report(MonetizationAdEventType type, int placement, MonetizationAdEventReason reason = {}, int delay = 0);

    int64_t lastInterstitialTime = 0, backgroundStartTime = 0;
    int refusals = 0;                                        // told so far
    std::array<bool, 2> loaded{};                            // of each kind: one was told to be there, and was not shown yet
};
