// The activities that the server runs: gives each model the server's record for it, of several the current or next one, and downloads the
// files they need. For how to add an activity see ActivityEntityBaseModel.h.
#pragma once

#include "engine/core/Manager.h"
#include "game/schedule/ActivityRecord.h"
#include "game/schedule/ActivityResHotUpdate.h"

class ActivityEntity;

class ActivityModel : public Manager<ActivityModel>, public ActivityResHotUpdate {
public:
    void RequestActivityInfosFromServer();                     // does nothing while the last list is recent
    void TryPullActivityRes();                                 // downloads missing files
    bool HasList() const { return !activityDataFetchedTime.empty(); }   // the server's list, and its time, are here; false after Forget
    void Forget();                                             // another save was loaded: all models take the next list from scratch
    void OnNewTables();                                        // tables were reloaded: the next list is applied even if it is unchanged

    // Whether the player meets all conditions: `openType` holds their numbers, `openTypeParam` a value for each.
    static bool CheckOpenType(const std::vector<int>& openType, const std::vector<int>& openTypeParam);
    static bool CheckOpenType(std::string_view openType, std::string_view openTypeParam);   // "1,2", "1010,1"

    Signal<> NoNewList;                                        // a request brings no new list: the last one is recent, or it failed

private:
    void Created() override;
    void RequestList();
    void ParseActivityServerData(const std::vector<ActivityRecord>& records);
    bool Take(ActivityEntity& model, const ActivityRecord& record);

    // A record with the same values isn't handed to its model again.
    struct ActivityCheckData {
        std::string ActivityId;
        int64_t StartTime = 0, EndTime = 0, RewardEndTime = 0;
        bool ManualEnd = false;
        bool operator==(const ActivityCheckData&) const = default;
    };
    OrderedMap<ActivityEntity*, ActivityCheckData> activityCheckDatas;
    std::string activityDataFetchedTime;                       // UTC seconds; empty: there is no list
    bool wanted = false, asking = false;
    bool tidied = false;                                       // files of earlier seasons have been deleted
};

// An activity has begun, changed or ended.
struct ActivityUpdateEvent {};
