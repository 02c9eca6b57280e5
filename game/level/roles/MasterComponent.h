// The chef, with a plate in each hand. A single food is always in the second hand.
#pragma once

#include "game/level/roles/RoleComponent.h"

#include <array>

class Customer;
class LevelCollection;
class PlateComponent;
struct HandtrayWeightConfig;

class MasterComponent : public RoleComponent {
public:
    static MasterComponent* Instance();              // null outside a restaurant

    void Init(LevelCollection& level, Node& moveZone, const std::map<std::string, Node*>& seats);
    void InitPlate(int id, PlateComponent& plate);   // hand 1 or 2
    void ReleaseFigure();                            // when the player leaves the restaurant: gives the player's figure back

    // Between levels the chef stands in the dining hall, in the player's sight. Without a place there the chef stays in the kitchen.
    void GoToHall();
    void GoToKitchen();
    void LeaveKitchen();                             // ducks, and is in the hall before that comes into view
    void PlayInHall(const std::string& action, bool once);   // here "idle" means holding a plate
    Vec2 PositionOnScreen() const;                   // the pixel where the chef is

    void AddTask(BaseComponent& place, std::function<void()> reached = {}) override;   // queued behind earlier tasks
    void Reset() override;
    void RefreshHands() override;                    // call when the food in the hands has changed
    void OnRevive();

    // The hands, in the order in which to try them for `move`: "Default", "Plate", "Cook", "Customer" or "Dustbin". With `place` the order
    // depends on what that makes of each hand's food, with `foodId` on what each hand makes of that food.
    std::vector<PlateComponent*> GetPlateComponents(const std::string& move, int foodId = 0, BaseComponent* place = nullptr) const;
    Vec2 GetHandPlatePosByAreaId(int areaId) const;  // in the world; 0 when there is none
    bool HandHaveFood(int areaId, int foodId) const;

    void StartTalk(const std::string& term) const;   // in a bubble, only in the hall
    void StopTalk();

protected:
    void Created() override;
    void Destroyed() override;
    void HandleTask(Task task, bool reached) override;
    void AdjustHands() override;

private:
    int64_t GetWeight(int foodId, const HandtrayWeightConfig& row, const std::vector<Customer*>& hungry) const;
    std::vector<Customer*> HungryGuests() const;     // guests waiting for dishes, the least patient first
    Node* Hand(int id) const;
    void MoveFigureTo(Node* place);

    LevelCollection* level = nullptr;
    Ref<Node> host;                                  // the chef's place in the hall; null while in the kitchen
    std::array<Ref<PlateComponent>, 2> plateComponents;
};
