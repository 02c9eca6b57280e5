// A guest: comes, sits, orders, waits, eats or leaves. CustomerManager lets him in and moves him on.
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
enum class GamePrefabEnum;
struct CustomerTypeConfig;

enum class CustomerStateEnum {
    E_None,              // has all he ordered, and cheers
    E_Enter,             // waits for a seat
    E_ReadyWalkIn, E_WalkIn,
    E_Waiting,           // reads the menu
    E_WaitFinishing,     // waits for his dishes
    E_ReadyWalkOut, E_WalkOut,
    E_Exit,              // is gone
};
enum class PatienceStageEnum { E_None, E_Angry, E_Upset, E_Normal, E_Happy };
enum class CustomerLeaveStage { Happy, Satisfaction, Angry, NotFinish };

class Customer : public Object {
public:
    // Null and a log line when there are no guests of this kind, or the kitchen has nothing of what he orders.
    static std::shared_ptr<Customer> Make(LevelCollection& level, int index, TimelineCustomerInfo order);
    Customer(LevelCollection& level, int index, TimelineCustomerInfo order, const ::CustomerTypeConfig& kind);

    void Tick(float seconds);
    void SwitchToForce();                            // sits there at once and has ordered
    void LeaveLevel();                               // the level begins anew without him

    // -- His order
    bool CanProvideFood() const { return State == CustomerStateEnum::E_WaitFinishing; }
    void ProvideFood(int foodId, int index);         // one of his dishes, to its place in the order
    bool IsOrdering() const;                         // sits, and has not got everything

    // -- His patience. The ratio goes from 1 down to below 0, where he leaves.
    PatienceStageEnum GetCurrentPatienceStage() const;
    float GetCurrentPatienceRatio() const;
    CustomerLeaveStage GetLeaveStage() const;
    void SetCustomerPatience(int stage);             // to the upper end of a PatienceStageEnum
    void ResetPatience(float gap);                   // full but for `gap` seconds, and he waits on
    void OnRevive();                                 // some of it comes back, and with it he who was about to leave
    bool IsLeavingHungry() const { return State == CustomerStateEnum::E_ReadyWalkOut; }
    void UseSmallFood();                             // all of it
    void PausePatience() { PausePatienceNow = true; }    // nothing happens with him
    void ResumePatience() { PausePatienceNow = false; }

    // -- What floats over him
    void SetBigFoodEffectVisible(bool visible);      // also fills his patience
    void SetHappyEffectVisible(bool visible);        // one more, or the oldest one less
    void AddComboEffect(int count);

    CustomerStateEnum State = CustomerStateEnum::E_None;
    PatienceStageEnum PatienceStage = PatienceStageEnum::E_None;     // as it is shown
    int CustomerIndex = 0;                           // in his level, from 0
    TimelineCustomerInfo TimelineInfo;               // his own copy
    const ::CustomerTypeConfig* CustomerTypeConfig = nullptr;
    float PatientTime = 0;                           // seconds that are left ...
    float MaxPatientTime = 0, AddMaxPatientTime = 0; // ... of these two together
    float CurrentProcess = 1;                        // the patience ratio as it is shown
    bool PausePatienceNow = false;
    bool IsSmallFoodNow = false;                     // one flies to him
    bool IsBigFoodNow = false;                       // his patience stands still

    std::string AvatarName;
    std::shared_ptr<::Avatar> Avatar;                // his figure; none before he comes in
    Ref<Node> SeatNode;
    Ref<::TableComponent> TableComponent;
    Ref<OrderFrameController> OrderController;

private:
    int Wave() const;                                // how many of the level's waves have begun with him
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
    void TellFailure(int failType, bool leaves);
    void Stay();
    float GetCurrentPatienceDecSpeed() const;
    Node* MakeEffect(GamePrefabEnum kind) const;     // over his head

    LevelCollection& level;
    float stay = 0;                                  // seconds until he has read the menu or cheered enough
    bool finished = false;
    Ref<Node> bigFoodEffect, comboEffect;
    int comboCoins = 0;                              // that `comboEffect` tells of
    std::deque<Ref<Node>> HappyEffectQueue;
};
