// Three tasks a day, and the points that they bring: what a week's points have reached is a present. The tasks count what happens in
// levels, whatever window is open.
#pragma once

#include "engine/core/Manager.h"

#include <array>

struct FrenzyPointConfig;
struct TaskConfig;

enum class DailyTaskState { AD, CLAM, ENDED, ONTASK };       // undone, and a video brings another one; done; paid; undone
enum class ActivationStageState { CanNotClaim, CanClaim, Claimed };

// A moment after a task has made progress.
struct DailyTaskProgressEvent {};

class DailyTaskModel : public Manager<DailyTaskModel> {
public:
    static constexpr int Slots = 3;

    void Init();
    void RefreshAllEventListener();                          // counts from now on for the save as it is
    void CheckData();                                        // a new day or week may have begun
    bool ShouldShowTaskIcon() const;

    // -- The tasks, by slot. An empty one has no row.
    const TaskConfig* GetTask(int slot) const;
    int GetProgress(int slot) const;
    DailyTaskState GetDailyTaskState(int slot, bool report = false) const;
    int GetFinishDailyTaskNum() const;                       // how many are paid
    bool ClaimDailyTaskReward(int slot, int taskId);         // false when that task is not there any more, or cannot be claimed
    void RefreshOneDailyTask(int slot);                      // another one
    bool RefreshByVideo(int slot);                           // the same for a video; false when there is none
    int64_t GetRefreshTime() const;                          // milliseconds until the next ones

    // -- The week's points
    int GetActivation() const;
    int GetMaxActivationNeedValue() const;
    ActivationStageState GetActivationState(const FrenzyPointConfig& stage) const;
    bool ClaimActivationReward(int stageId);                 // and shows what it was
    int64_t GetRefreshActivationLeftTime() const;
    bool GetRedPointState() const;                           // a task or a stage can be claimed

    // How much of each task's progress the player has seen beside its button.
    std::array<float, Slots> LastNotifyProgress{};
    bool IsRefreshDayed = false;                             // there are new tasks; an open window clears it
    float checkTime = 0;                                     // seconds until it looks again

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
