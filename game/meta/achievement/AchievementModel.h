// Goals for the long run. Each has up to three stars, one after the other; what goes beyond one counts towards the next.
#pragma once

#include "engine/core/Manager.h"

#include <vector>

struct AchievementConfig;
struct StorageCookAchievement;

class AchievementModel : public Manager<AchievementModel> {
public:
    struct Progress {
        int progress = 0, needNum = 0, currentStar = 0;
        int displayNum = 0;                                  // for the description
        int stars = 0;                                       // 0: it can be done again and again
        int diamonds = 0;                                    // for the next star
        bool completed = false, claimable = false;
    };

    void Init();
    void RefreshAllEventListener();                          // starts to count for the current save
    bool ShouldShowAchievementIcon() const;
    void CountLoginDay();                                    // called once for each day on which the player comes

    Progress GetProgress(const AchievementConfig& row) const;
    int ClaimReward(int id);                                 // returns the diamonds that the player gets; 0 if it cannot be claimed
    std::vector<const AchievementConfig*> InOrder() const;   // what is nearly reached first, what is completed last
    std::vector<const AchievementConfig*> GetAllNeedNotifyList() const;   // reached, but not announced yet

    bool ShouldShowShare = false;                            // an achievement was announced in this run

    // -- For AchievementKinds
    StorageCookAchievement* Entry(int id) const;             // null before Init
    void Add(int id, int64_t amount);
    void Set(int id, int64_t progress);
    void ClearCurProgress(int id);                           // keeps only what was reached for stars that can be claimed

    void Debug_ChangerProgressInfo(int id, int value);
    void Debug_CleanAchievementData();

private:
    void SetRedPoint() const;
    std::vector<Subscription> counting;
    bool inited = false;
};
