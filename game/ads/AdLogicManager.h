// Decides when a video or another advert may be shown, and shows it. The reward for a video must be given in `done`, and by a model: a
// window may be gone by then.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/MonetizationEvents.h"

enum class AdvertEnd;
enum class AdvertKind;
enum class RewardedVideoPositionEnum {
    E_MainScene, E_AdDialog, E_Energy, E_GameBoost, E_RefreshDailyTask, E_GameWin, E_AskForEnergy, E_DailyBonus, E_UpgradeCook,
    E_CloseStore, E_NoDieChallengeEnergy, E_Decorate, E_LevelStartOrRetry, E_GameBoost_Chance,
};

enum class InterstitialEnumeration { E_EnterGame, E_Background, E_ReturnChooseScene, E_DailyTaskReward, E_PopupClose };

constexpr const char* levelStartOrRetry = "E_LevelStartOrRetry";   // name of that place in the reports of its windows

// The number by which analytics knows the place where a video was offered.
inline int RewardedVideoPositionToMonetizationAdEventPlacement(RewardedVideoPositionEnum position) {
    return position <= RewardedVideoPositionEnum::E_GameBoost_Chance ? static_cast<int>(position) : 10;
}

class AdLogicManager : public Manager<AdLogicManager> {
public:
    // -- Videos that the player chooses to watch for a reward. `report`: tells analytics why none can be shown.
    bool ShouldShowRV(RewardedVideoPositionEnum position, bool report = false);
    // Returns false if no video is shown: `done` is then not called. Otherwise it is called once, later; true if watched to the end.
    bool TryShowRewardedVideo(RewardedVideoPositionEnum position, std::function<void(bool)> done);
    // The same, for callers that must tell a video that never appeared from one that was closed early.
    bool ShowVideo(RewardedVideoPositionEnum position, std::function<void(AdvertEnd)> ended);
    // The same for a feature with rules of its own.
    bool PlayVideo(const std::string& place, std::function<void(bool)> done);
    bool IsRewardVideoReady() const;
    static std::string NameOf(RewardedVideoPositionEnum position);   // how networks and analytics know the place
    // Tells analytics what the player got for a video; its type and place are filled in.
    static void ReportReward(RewardedVideoPositionEnum position, MonetizationAdEvent reward = {});

    // -- Adverts between two screens
    bool ShouldShowInterstitial(InterstitialEnumeration position, bool report = true);   // `report`: tells analytics why not
    bool TryShowInterstitial(InterstitialEnumeration position);
    void RecordBackgroundTime();                             // called when the player leaves the game for a while
    int GetInterstitialCDCountDown();                        // seconds until the next one may come
    void ResetAdCD();                                        // for the debug tools

    bool ReturnChooseSceneState = false;                     // an advert is due on the return to the lobby
    bool specialOrder = false;                               // the next one is skipped: the player returns from a sheet or another program
    bool isInterstitialBanned = false, isRewardedVideoBanned = false;

private:
    void Created() override;
    void ReportLoaded();
    bool Play(const std::string& place, std::function<void(AdvertEnd)> ended);
    void Show(AdvertKind kind, const std::string& place, std::function<void(AdvertEnd)> ended);   // also reports it
    int64_t SinceLast() const;                               // in milliseconds
    int64_t Interval();
    void Report(MonetizationAdEventType type, int placement, MonetizationAdEventReason reason = {}, int delay = 0);

    int64_t lastInterstitialTime = 0, backgroundStartTime = 0, interval = -1;   // the interval: -1 until it is known
    int reports = 0;                                         // reports so far, to tell them apart
    std::array<bool, 2> loaded{};                            // by kind: reported as loaded, and not shown since
};
