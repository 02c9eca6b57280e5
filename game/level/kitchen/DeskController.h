// The kitchen: its places, its seats, and the food that goes from one to the other.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <map>
#include <string>
#include <vector>

class AnimComponent;
class Animator;
class BaseComponent;
class CookComponent;
class FoodComponent;
class GoldFinger;
class LevelCollection;
class PlateComponent;
class TableComponent;
enum class GameFailedTypeEnum;
struct UpGradeEvent;

class DeskController : public Component {
public:
    void Init(LevelCollection& level);
    void Tick(float seconds);                        // stoves, and the player's taps
    void RoleTick(float seconds);                    // the chef and the helpers
    void Pause();
    void Resume();
    void ResetByGame();                              // when a level begins or restarts
    void OnRevive();
    void CollectAllGold();                           // when the level is over
    void TearDown();                                 // when the player leaves the restaurant
    void ResetBurntCookComponentByBoost();
    void SwitchToSuperCookHalfway();                 // when that boost is switched on in the middle of the level
    void SwitchToInstantCookHalfway();

    // -- Seats. One stays taken until its guest has left and the money has been collected.
    Node* GetEmptySeat();                            // takes it; null when there is none
    int GetEmptySeatCount() const;
    void ResetSeatByName(const std::string& name);
    void TakeSeat(const Node& seat);                 // for a guest who was about to leave and stays
    void TopSeats();                                 // draws them in front of their siblings

    // -- Food
    // Serves the food to the guest at this seat. Returns false if they aren't waiting for it, or a guide forbids it.
    bool ProvideFoodToCustomer(int foodId, BaseComponent& from, const std::string& seatName);
    bool AddChildFoodToPlate(int foodId, std::function<void()> added = {});   // into the chef's hands
    bool Precheck_AddChildFoodToPlate(int foodId) const;
    bool AddAndShowRawFood(CookComponent& cook);     // from the chef's hands into the stove
    bool AddCookFoodToPlate(CookComponent& cook, int foodId);        // takes finished food; raw food in the hands may go in instead
    // Up to `count` of them; false when there is no room for any.
    bool AddProductionFoodToPlate(CookComponent& cook, int foodId, int count);   // onto the counter's plates
    bool AddAndShowLimitFood(CookComponent& cook, int foodId, int count);        // to the FoodComponents for it
    bool CheckIfHasPlateArea(int foodId) const;
    bool CheckIfHasLimitFoodArea(int foodId) const;
    bool IsLackLimitFood(int foodId) const;
    bool HasRoomOnPlates(int foodId) const;

    // -- What can lose the level
    void Drop(int foodId, BaseComponent& place, bool breaksLimit);   // throws away the food in that place
    void BreakLimit(GameFailedTypeEnum limit, int foodId, int areaId);

    // -- Taps. Each place reacts within the node of its name below "ResponseArea", or within that node's child for its upgrade level.
    void BindResponseArea(const std::string& areaName, BaseComponent& place, int upgradeLevel);
    void CheckClickEvent(Vec2 point, bool force);    // `point` in the space of "ResponseArea"; `force` ignores AllowClickDesk, for guides
    bool AllowClickDesk = true;
    Ref<Node> ResponseRoot;                          // "ResponseArea"
    bool IsShowGoldFinger() const;                   // whether the finger points at money on the tables

    // -- Places, by area id
    bool HaveArea(int areaId) const;
    BaseComponent* GetAreaById(int areaId) const;    // null when there is none
    Vec2 GetAreaWorldPosById(int areaId) const;      // 0 when there is none
    bool IsAreaHaveFood(int areaId, int foodId) const;   // as BaseComponent::HasFood

    std::vector<CookComponent*> CookComponents;
    std::vector<AnimComponent*> AnimComponents;      // figures that stoves share
    std::vector<FoodComponent*> FoodComponents;
    std::vector<PlateComponent*> PlateComponents;
    std::vector<TableComponent*> TableComponents;    // in the order of their seats
    std::vector<Node*> Entrances;                    // where guests come in
    BaseComponent* DustbinComponent = nullptr;
    Ref<Animator> DeccurtainAnimator;                // covers the kitchen of map 99 until its first level
    int MysticalFoodID = 0;
    int FixedCustomerPositionIndex = 0;              // if above 0, a guide has all guests sit at that seat

private:
    struct Area {
        Ref<Node> node;
        BaseComponent* place = nullptr;
    };

    bool IsFree(const std::pair<Node*, bool>& seat) const;
    void InitSeats();
    void InitRoles();
    void InitResponseAreas();
    void InitPlaces();
    template <class Place, class Row>
    void InitPlaces(std::vector<Place*>& places, const std::vector<Row>& rows);
    void InitAgain();                                // for another level, or better upgrades
    void FollowFingers();
    void ShowDecorations();
    void Upgrade(const UpGradeEvent& event);
    void ShowUpgraded(Node& node);
    void DropIn(Node& node) const;
    Node* FindHung(const std::string& names) const;

    LevelCollection* level = nullptr;
    std::vector<std::pair<Node*, bool>> seatsMap;    // in order, and whether each is taken
    Ref<GoldFinger> goldFinger;
    std::map<std::string, Area> responseMap;         // by name
    std::vector<Ref<Node>> upEffects;                // effects over upgraded places, until the next level runs
    std::vector<Vec2> taps;                          // since the last Tick, in pixels
};
