// Three tasks a day. They bring diamonds and points, and the points of a week bring presents. The tasks count what happens in levels, and
// coins earned or spent on upgrades, also while their window is closed.
#pragma once

#include "engine/core/Manager.h"

#include <array>

struct FrenzyPointConfig;
struct TaskConfig;

enum class DailyTaskState { AD, CLAM, ENDED, ONTASK };       // unfinished, replaceable for a video; finished; paid; unfinished
enum class ActivationStageState { CanNotClaim, CanClaim, Claimed };

// Raised shortly after a task has made progress.
struct DailyTaskProgressEvent {};

class DailyTaskModel : public Manager<DailyTaskModel> {
public:
    static constexpr int Slots = 3;

    void Init();
    void RefreshAllEventListener();                          // starts to count for the current save
    void CheckData();                                        // handles a new day or week, if one has begun
    bool ShouldShowTaskIcon() const;

    // -- The tasks, by slot. GetTask returns null for an empty one.
    const TaskConfig* GetTask(int slot) const;
    int GetProgress(int slot) const;
    DailyTaskState GetDailyTaskState(int slot, bool report = false) const;
    int GetFinishDailyTaskNum() const;                       // how many are paid
    bool ClaimDailyTaskReward(int slot, int taskId);         // false when that task is not there any more, or cannot be claimed
    void RefreshOneDailyTask(int slot);                      // replaces it by another task
    // The same for a video, after which `done` is called. Returns false when there is none.
    bool RefreshByVideo(int slot, std::function<void()> done = {});
    int64_t GetRefreshTime() const;                          // milliseconds until the next ones

    // -- The week's points
    int GetActivation() const;
    int GetMaxActivationNeedValue() const;
    ActivationStageState GetActivationState(const FrenzyPointConfig& stage) const;
    bool ClaimActivationReward(int stageId);                 // and shows the reward
    int64_t GetRefreshActivationLeftTime() const;
    bool GetRedPointState() const;                           // a task or a stage can be claimed

    // How much of each task's progress the player has seen. TaskProgressController shows the rest.
    std::array<float, Slots> LastNotifyProgress{};
    bool IsRefreshDayed = false;                             // there are new tasks; an open window clears it
    float checkTime = 0;                                     // seconds until the next CheckData

    void Debug_finishAllDailyTask();
    void Debug_refreshDailyTask();

private:
    void Step() override;
    void Renew();
    void Listen(int slot);
    void Count(int slot, int amount);
    const TaskConfig* Draw(int previous) const;
    void SetRedPoint() const;

    bool inited = false;
    std::array<Subscription, Slots> counting;
};
