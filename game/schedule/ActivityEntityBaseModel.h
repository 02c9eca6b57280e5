// The base of the activities that the server runs for a time: seasons, passes, challenges. (The shop's sales have SaleModel.) An activity
// is a folder in game/activity with a model in it and a line that registers it. No other file needs to know, but a new type is listed in
// EActivityType.h and EActivityType.cpp (game/config/activity):
//
//     class FundModel : public ActivityEntityBaseModel<FundModel> {                       // FundModel.h
//     protected:
//         bool TakeConfig(const std::string& json) override { return tables.InitConfigs(json); }
//         bool CheckCondition() const override { return CommonUtils::IsOpenAfter(1010); }
//     };
//
//     ACTIVITY(FundModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING_FUND)               // FundModel.cpp
//
// From then on the server's records of that type reach the model, its files are downloaded, and it starts and ends by the server's clock.
// Whatever else an activity has registers itself in the same way, each in its own file in that folder:
//
//     a button in the lobby              ACTIVITY_BUTTON     ActivityButton.h
//     a window that ends with it         WINDOW              UIActivityWindow.h
//     a pop-up when the lobby appears    CHECK_STEP          game/guide/checkchain/CheckStep.h
//     a part in levels                   LEVEL_PART          game/level/events/ActivityModelInterface.h; COLLECTION if guests leave things
//     levels of its own                  LEVEL_ACTIVITY      the same
//     what is sold for money             SEASON_GOODS        game/shop/store/Orders.h
//     its times and tables, to play it   a file              server/seasons, see server/Seasons.h
#pragma once

#include "engine/core/Manager.h"
#include "game/schedule/ActivityRecord.h"

// The part that doesn't depend on the derived class.
class ActivityEntity {
public:
    enum class State {
        Closed,        // not yet, not for this player, ended early, or its files are missing
        Running,
        Reward,        // over, but what was won can still be claimed
        Ended,
    };

    virtual ~ActivityEntity() = default;

    // Takes the server's record when it, the save or the tables have changed. Returns false if it can't be used; then nothing changes.
    virtual bool InitFromServerData(const ActivityRecord& record);
    void UpdateState();                                        // also called each frame
    virtual void OnNewSeason() {}                              // or another save was loaded: state kept outside `data` is out of date

    virtual bool IsActivityOpened() const;                     // the player can take part
    virtual bool IsActivityInReward() const;
    bool IsInActivityPeriod() const;                           // it runs and its files are here, whoever the player is
    bool IsInRewardPeriod() const;
    virtual bool IsShown() const { return IsActivityOpened() || IsActivityInReward(); }
    State state() const { return currentState; }

    // -- Milliseconds, never below 0
    int64_t GetStateTime() const;                              // since this state began; 0 for Closed
    int64_t GetStateLastTime() const;                          // until the next one
    int64_t GetActivityLeftTime() const;                       // until EndTime
    // The same as text for the player: "2d 5h", "01:02:05"
    std::string GetStateLastTimeString() const;
    std::string GetActivityLeftTimeString() const;
    int GetDayNum(int64_t time = 0) const;                     // whole days since the start; 0 = now

    std::string resPath() const { return activityName + data.SubActivityType; }                        // its folder below "UI/"
    std::string atlasPath() const { return resPath() + "Atlas/" + resPath() + "Atlas"; }
    std::string StorageKey() const { return "Activity_" + data.ActivityId; }                           // of its save record
    const std::string& ActivityId() const { return data.ActivityId; }                                  // empty if none was announced
    EActivityType ActivityType() const { return data.ActivityType; }
    int64_t StartTime() const { return data.StartTime; }
    int64_t EndTime() const { return data.EndTime; }
    int64_t RewardEndTime() const { return data.RewardEndTime; }

protected:
    // Reads the activity's own tables; `data` is still the old record then. Returns false if they can't be used.
    virtual bool TakeConfig(const std::string& /*json*/) { return true; }
    virtual int64_t StartDelay() const { return 0; }           // in ms, added to the server's start time
    virtual bool CheckCondition() const { return true; }       // whether this player may take part
    // Whether the player meets the conditions in the activity's tables, see ActivityModel::CheckOpenType. Once since the start is
    // enough: nobody drops out of a season because they have paid in it, or have reached another level.
    bool Admits(const std::vector<int>& openType, const std::vector<int>& openTypeParam) const;
    virtual void OnActivityStateUpdate(State /*old*/) {}       // also if a new record leaves it as it is, unless it is Closed

    std::string activityName = "BaseActivity";
    ActivityRecord data;

private:
    State FindState() const;
    State currentState = State::Closed;
};

template <class T>
class ActivityEntityBaseModel : public Manager<T>, public ActivityEntity {
protected:
    void Step() override { UpdateState(); }
};

// ---- Which model takes the records of a type

class ActivityRegistry {
public:
    using Get = ActivityEntity& (*)();
    struct Entry {
        Entry(std::initializer_list<EActivityType> types, Get get);
    };
    static Get Find(EActivityType type);                       // null if the game has no such activity
};

#define ACTIVITY(Model, ...) \
    static const ActivityRegistry::Entry activity##Model({__VA_ARGS__}, []() -> ActivityEntity& { return Model::Instance(); });
