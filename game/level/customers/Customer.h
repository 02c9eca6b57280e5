// A guest: comes, sits, orders, waits, eats or leaves.
#pragma once

#include "engine/core/Ref.h"

#include <memory>
#include <string>

class Avatar;
class LevelCollection;
class Node;
class OrderFrameController;
class TableComponent;

enum class CustomerStateEnum {
    E_None, E_Enter, E_ReadyWalkIn, E_WalkIning, E_Waiting, E_WaitFinishing, E_ReadyWalkOut, E_WalkOuting, E_Exit,
};
enum class PatienceStageEnum { E_None, E_Angry, E_Upset, E_Normal, E_Happy };
enum class CustomerLeaveStage { Happy, Satisfaction, Angry, NotFinish };

class Customer : public Object {
public:
    bool CanProvideFood() const;                     // he waits for his dishes
    void ProvideFood(int foodId, int index);         // one of them, to its place in the order
    PatienceStageEnum GetCurrentPatienceStage() const;
    float GetCurrentPatienceRatio() const;           // down to 0
    CustomerLeaveStage GetLeaveStage() const;
    void OnRevive();                                 // his patience comes back
    void AddComboEffect(int count);

    CustomerStateEnum State = CustomerStateEnum::E_None;
    std::string AvatarName;
    std::shared_ptr<::Avatar> Avatar;                // his figure; none before he comes in
    Ref<Node> SeatNode;
    Ref<::TableComponent> TableComponent;
    Ref<OrderFrameController> OrderController;
};
