// A guest: walks in, sits, orders, waits and leaves. CustomerManager lets guests in and updates them.
#pragma once

#include "engine/core/Ref.h"
#include "game/config/MapTables.h"

#include <deque>
#include <memory>
#include <string>

class Avatar;
class LevelCollection;
class Node;
class OrderFrameController;
class TableComponent;
enum class GameFailedTypeEnum;
enum class GamePrefabEnum;
struct CustomerTypeConfig;

enum class CustomerStateEnum {
    E_None,              // hasn't come yet; later: has been served everything, and cheers
    E_Enter,             // waits for a seat
    E_ReadyWalkIn, E_WalkIn,
    E_Waiting,           // reads the menu
    E_WaitFinishing,     // waits for dishes
    E_ReadyWalkOut, E_WalkOut,
    E_Exit,              // is gone
};
enum class PatienceStageEnum { E_None, E_Angry, E_Upset, E_Normal, E_Happy };
enum class CustomerLeaveStage { Happy, Satisfaction, Angry, NotFinish };

class Customer : public Object {
public:
    // Null, with an error logged, if this type of guest is unknown or incomplete in the tables, or none of the ordered foods exist.
    static std::shared_ptr<Customer> Make(LevelCollection& level, int index, TimelineCustomerInfo order);
    Customer(LevelCollection& level, int index, TimelineCustomerInfo order, const ::CustomerTypeConfig& kind);

    void Tick(float seconds);
    void SwitchToForce();                            // seated at once, with the order on display
    void LeaveLevel();                               // removes the guest when the level restarts

    // -- The order
    bool CanProvideFood() const { return State == CustomerStateEnum::E_WaitFinishing; }
    void ProvideFood(int foodId, int index);         // serves the dish at place `index` of the order
    bool IsOrdering() const;                         // seated, and not yet served everything

    // -- Patience. The ratio falls from 1, for guests who come angry from 0.5; below 0 the guest leaves.
    PatienceStageEnum GetCurrentPatienceStage() const;
    float GetCurrentPatienceRatio() const;
    CustomerLeaveStage GetLeaveStage() const;
    void SetCustomerPatience(int stage);             // to the upper end of a PatienceStageEnum
    void ResetPatience(float gap);                   // refills it but for `gap` seconds; a guest about to leave stays
    void OnRevive();                                 // restores part of it; a guest about to leave stays
    bool IsLeavingHungry() const { return State == CustomerStateEnum::E_ReadyWalkOut; }
    void UseSmallFood();                             // restores all of it
    void PausePatience() { PausePatienceNow = true; }    // freezes the guest, not only the patience
    void ResumePatience() { PausePatienceNow = false; }

    // -- Effects above the guest
    void SetBigFoodEffectVisible(bool visible);      // showing it also refills the patience
    void SetHappyEffectVisible(bool visible);        // true adds one, false hides the oldest
    void AddComboEffect(int count);

    CustomerStateEnum State = CustomerStateEnum::E_None;
    PatienceStageEnum PatienceStage = PatienceStageEnum::E_None;     // the stage on display
    int CustomerIndex = 0;                           // number in the level, from 0
    TimelineCustomerInfo TimelineInfo;               // this guest's own copy
    const ::CustomerTypeConfig* CustomerTypeConfig = nullptr;
    float PatientTime = 0;                           // seconds of patience left
    float MaxPatientTime = 0, AddMaxPatientTime = 0; // seconds; their sum is the full patience
    float CurrentProcess = 1;                        // the patience ratio on display
    bool PausePatienceNow = false;
    bool IsSmallFoodNow = false;                     // the treat is flying to the guest
    bool IsBigFoodNow = false;                       // while true, patience doesn't fall

    std::string AvatarName;
    std::shared_ptr<::Avatar> Avatar;                // null until the guest walks in
    Ref<Node> SeatNode;
    Ref<::TableComponent> TableComponent;
    Ref<OrderFrameController> OrderController;

private:
    int Wave() const;                                // the one in which this guest comes: 0 is the first
    float DynamicPatient() const;
    float GapTimeRatio() const;
    float MaxPatience() const { return MaxPatientTime + AddMaxPatientTime; }
    void ResetPatientTime();
    bool InitAvatarAndOrder();
    std::string ChooseAvatar() const;
    void Wait(float seconds);
    void RefreshPatience();
    void BeginWalkOut();
    void FinishOrder();
    void CheerUpOthers();
    void ReportFailure(GameFailedTypeEnum mistake, bool leaves);
    void UndoLeaving();
    float GetCurrentPatienceDecSpeed() const;
    Node* MakeEffect(GamePrefabEnum kind) const;     // above the guest's head

    LevelCollection& level;
    float stateTimeLeft = 0;                         // seconds left to read the menu or to cheer
    bool finished = false;
    Ref<Node> bigFoodEffect, comboEffect;
    int comboCoins = 0;                              // the sum that `comboEffect` shows
    std::deque<Ref<Node>> happyEffectQueue;
};
