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

    // -- Seats, which stay taken until the guest has paid and left
    Node* GetEmptySeat();                            // takes it; null when there is none
    int GetEmptySeatCount() const;
    void ResetSeatByName(const std::string& name);
    void TakeSeat(const Node& seat);                 // somebody stays who was about to leave
    void TopSeats();                                 // draws them above all else

    // -- Food
    // To the first guest at these seats who has ordered it. False when nobody has.
    bool ProvideFoodToCustomer(int foodId, BaseComponent& from, const std::string& seatName);
    bool AddChildFoodToPlate(int foodId, std::function<void()> added = {});   // into the chef's hands
    bool Precheck_AddChildFoodToPlate(int foodId) const;
    bool AddAndShowRawFood(CookComponent& cook);     // out of the chef's hands
    bool AddCookFoodToPlate(CookComponent& cook, int foodId);        // what is done; raw food in the chef's hands takes its place
    // Up to `count` of them; false when there is no room for any.
    bool AddProductionFoodToPlate(CookComponent& cook, int foodId, int count);   // onto the counter's plates
    bool AddAndShowLimitFood(CookComponent& cook, int foodId, int count);        // to where it lies ready
    bool CheckIfHasPlateArea(int foodId) const;
    bool CheckIfHasLimitFoodArea(int foodId) const;
    bool IsLackLimitFood(int foodId) const;
    bool HasRoomOnPlates(int foodId) const;

    // -- What can lose the level
    void CountDrop(int foodId, int areaId, bool breaksLimit);        // food was thrown away
    void BreakLimit(GameFailedTypeEnum limit, int foodId, int areaId);

    // -- Taps. Each place answers in the rectangle of its name below "ResponseArea", or in that of its upgrade level.
    void BindResponseArea(const std::string& areaName, BaseComponent& place, int upgradeLevel);
    void CheckClickEvent(Vec2 point, bool force);    // in the space of "ResponseArea"; `force`: a guide lets it through
    bool AllowClickDesk = true;
    Ref<Node> ResponseRoot;                          // "ResponseArea"
    bool IsShowGoldFinger() const;                   // it points at money that lies on the tables

    // -- Places, by area id
    bool HaveArea(int areaId) const;
    BaseComponent* GetAreaById(int areaId) const;    // null when there is none
    Vec2 GetAreaWorldPosById(int areaId) const;      // 0 when there is none
    bool IsAreaHaveFood(int areaId, int foodId) const;   // ready to be taken

    std::vector<CookComponent*> CookComponents;
    std::vector<AnimComponent*> AnimComponents;      // figures that stoves share
    std::vector<FoodComponent*> FoodComponents;
    std::vector<PlateComponent*> PlateComponents;
    std::vector<TableComponent*> TableComponents;    // in the order of their seats
    std::vector<Node*> Entrances;                    // where guests come in
    BaseComponent* DustbinComponent = nullptr;
    Ref<Animator> DeccurtainAnimator;                // lies over the kitchen of map 99 until it is first used
    int MysticalFoodID = 0;
    int FixedCustomerPositionIndex = 0;              // above 0: a guide lets all guests sit there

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
    void Appear(Node& node) const;
    Node* FindHung(const std::string& names) const;

    LevelCollection* level = nullptr;
    std::vector<std::pair<Node*, bool>> SeatsMap;    // in their order, and whether somebody has them
    Ref<GoldFinger> Finger;
    std::map<std::string, Area> ResponseMap;         // by name
    std::vector<Ref<Node>> UpEffects;                // lie over what was improved, until the next level runs
    std::vector<Vec2> taps;                          // pixels; since the last step
    bool IsPause = false;
};
