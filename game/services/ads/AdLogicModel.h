// The rules for adverts that hold for this player, and how many videos he has watched where.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"

enum class RewardedVideoPositionEnum;
struct AdConfig;
struct AdRewardConfig;
struct AdTaskConfig;

class AdLogicModel : public Manager<AdLogicModel> {
public:
    void GetRemoteConfig();                                  // those that the server has sent last, then asks it for newer ones

    const ::AdConfig* AdConfig() const;                      // null without tables
    const AdRewardConfig* Place(RewardedVideoPositionEnum place) const;   // null: no video is offered there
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
