// The rules for adverts that apply to this player, and how many videos they have watched at which place.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"

enum class RewardedVideoPositionEnum;
struct AdConfig;
struct AdRewardConfig;
struct AdTaskConfig;

class AdLogicModel : public Manager<AdLogicModel> {
public:
    void GetRemoteConfig();                                  // uses what the server sent last, and asks it for newer rules

    const ::AdConfig* AdConfig() const;                      // null without tables
    const AdRewardConfig* Place(RewardedVideoPositionEnum place) const;   // null if no video is offered there
    const AdTaskConfig* Ladder(int userClass) const;

    // -- By place. A day ends at midnight UTC, by the server's clock.
    int GetRewardedVideoWatchCount(RewardedVideoPositionEnum place);
    int GetRewardedVideoWatchCap(RewardedVideoPositionEnum place) const;
    bool IsRewardedVideoMeetCap(RewardedVideoPositionEnum place);
    bool IsRewardedVideoInCD(RewardedVideoPositionEnum place) const;
    void AddRewardedVideoWatchCount(RewardedVideoPositionEnum place);
    void Debug_ResetWatchCount();

    static int Change(int clientType);                       // the group of players that this kind of buyer belongs to

private:
    void InitImmediately() override { SetAdConfig(); }
    void SetAdConfig();
    void TryToSetAdResetTime();

    OrderedMap<int, const AdRewardConfig*> adRewardConfigs;
};
