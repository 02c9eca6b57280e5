// The chef. He carries a food in each hand; a single one is always in the second.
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
    void Leave();                                    // the restaurant is left: the player's figure goes back to him

    // Between levels he stands in the dining hall, where the player sees him; a hall without a place for him leaves him in the kitchen.
    void GoToHall();
    void GoToKitchen();
    void PlayInHall(const std::string& action, bool once);   // "idle" there is to hold his plate
    Vec2 OnScreen() const;                           // the pixel where he is

    void AddTask(BaseComponent& place, std::function<void()> reached = {}) override;   // he goes there when he has done the rest
    void Reset() override;
    void RefreshHands() override;                    // what he carries has changed
    void OnRevive();

    // His hands, in the order in which a move tries them: "Default", "Plate", "Cook", "Customer" or "Dustbin". With `place` it
    // counts what that would make of each hand's food, with `foodId` what each hand would make of that one.
    std::vector<PlateComponent*> GetPlateComponents(const std::string& move, int foodId = 0, BaseComponent* place = nullptr) const;
    Vec2 GetHandPlatePosByAreaId(int areaId) const;  // in the world; 0 when there is none
    bool HandHaveFood(int areaId, int foodId) const;

    void StartTalk(const std::string& term) const;   // in a bubble, while he is in the hall
    void StopTalk();

protected:
    void Created() override;
    void Destroyed() override;
    void HandleTask(Task task, bool reached) override;
    void AdjustHands() override;

private:
    int64_t GetWeight(int foodId, const HandtrayWeightConfig& row, const std::vector<Customer*>& hungry) const;
    std::vector<Customer*> Hungry() const;           // those who wait for dishes, the least patient first
    Node* Hand(int id) const;
    void StandIn(Node* place);                       // his figure goes there

    LevelCollection* level = nullptr;
    Ref<Node> host;                                  // his place in the hall while he is there
    std::array<Ref<PlateComponent>, 2> PlateComponents;
};
