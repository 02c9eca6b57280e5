// The activities that the server runs: hands each of its records to the model that takes them, and downloads what they need. How
// to add an activity tells ActivityEntityBaseModel.h.
#pragma once

#include "engine/core/Manager.h"
#include "game/activity/framework/ActivityRecord.h"
#include "game/activity/framework/ActivityResHotUpdate.h"

class ActivityEntity;

class ActivityModel : public Manager<ActivityModel>, public ActivityResHotUpdate {
public:
    void RequestActivityInfosFromServer();                     // unless it has told them lately
    void TryPullActivityRes();                                 // downloads what they lack
    bool HasList() const { return !m_ActivityDataFetchedTime.empty(); }   // the server has said in this run what there is, and its time
    void Forget();                                             // another save has come: all models begin anew with the next loading
    void OnNewTables();                                        // the next list is taken whole: the game may know more of what it names

    // Whether a player may see what the tables offer: conditions by their numbers, each with its value.
    static bool CheckOpenType(const std::vector<int>& openType, const std::vector<int>& openTypeParam);
    static bool CheckOpenType(std::string_view openType, std::string_view openTypeParam);   // "1,2", "1010,1"

    Signal<> NoNews;                                           // a request has brought, or will bring, nothing new

private:
    void Created() override;
    void Ask();
    void ParseActivityServerData(const std::vector<ActivityRecord>& records);
    bool Take(ActivityEntity& model, const ActivityRecord& record);

    // A record with the same values is not taken again by its model.
    struct ActivityCheckData {
        std::string ActivityId;
        int64_t StartTime = 0, EndTime = 0, RewardEndTime = 0;
        bool ManualEnd = false;
        bool operator==(const ActivityCheckData&) const = default;
    };
    OrderedMap<ActivityEntity*, ActivityCheckData> activityCheckDatas;
    std::string m_ActivityDataFetchedTime;                     // UTC seconds; empty: never
    bool wanted = false, asking = false;
    bool tidied = false;                                       // what earlier seasons have left on the disk has gone
};

// An activity has begun, changed or ended.
struct ActivityUpdateEvent {};
