// The kitchen: its places, its seats, and the food that goes from one to the other.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class Animator;
class BaseComponent;
class CookComponent;
class FoodComponent;
class LevelCollection;
class PlateComponent;
class TableComponent;

class DeskController : public Component {
public:
    void Init(LevelCollection& level);
    void Tick(float seconds);                        // stoves, and the player's taps
    void RoleTick(float seconds);                    // the chef and his helpers
    void Pause();
    void Resume();
    void ResetByGame();                              // the level begins anew
    void OnRevive();
    void CollectAllGold();                           // the level is over
    void TearDown();                                 // the restaurant is left
    void ResetBurntCookComponentByBoost();
    void SwitchToSuperCookHalfway();                 // a boost was switched on in the middle of the level
    void SwitchToInstantCookHalfway();

    // -- Seats, which stay taken until the guest has left
    Node* GetEmptySeat();                            // takes it; null when there is none
    int GetEmptySeatCount() const;
    void ResetSeatByName(const std::string& name);
    void TopSeats();                                 // draws them above all else

    // -- Food
    // To the first guest at these seats who has ordered it. False when nobody has.
    bool ProvideFoodToCustomer(int foodId, BaseComponent& from, const std::string& seatName);
    bool AddChildFoodToPlate(int foodId, std::function<void()> added = {});   // into the chef's hands
    bool IfHasFoodFlying() const;                    // some is on its way

    // -- Places, by area id
    bool HaveArea(int areaId) const;
    BaseComponent* GetAreaById(int areaId) const;    // null when there is none
    Vec2 GetAreaWorldPosById(int areaId) const;      // 0 when there is none

    std::vector<CookComponent*> CookComponents;
    std::vector<FoodComponent*> FoodComponents;
    std::vector<PlateComponent*> PlateComponents;
    std::vector<TableComponent*> TableComponents;    // in the order of their seats
    std::vector<Node*> Entrances;                    // where guests come in
    BaseComponent* DustbinComponent = nullptr;
    Ref<Animator> DeccurtainAnimator;                // lies over the kitchen of map 99 until it is first used
    int MysticalFoodID = 0;
    int FixedCustomerPositionIndex = 0;              // above 0: a guide lets all guests sit there

private:
    std::vector<std::pair<Node*, bool>> SeatsMap;    // in their order, and whether somebody has them
};
