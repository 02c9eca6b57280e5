// What flies from the guests to the goal of a level: coins, dishes and likes. Each that arrives brings the goal up to date.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class Customer;
class GameUIController;
class TableComponent;
enum class GamePassTypeEnum;
enum class GamePrefabEnum;

class ScoreFlights : public Component {
public:
    void OnProvideFood(Customer& guest);
    void OnCombo(Customer& guest, int count);
    void OnOrderFinish(Customer& guest);             // also if only part of it was served
    void OnCollectGold(Customer& guest);

    // A treat for a guest. `done` is called on arrival, unless the level is left before.
    void FlySmallFoodEffect(Vec2 toWorld, std::function<void()> done);

    Ref<GameUIController> hud;

private:
    GamePassTypeEnum PassType() const;
    void FlyFromBubble(GamePrefabEnum kind, Ref<Node> start, Node& target, float speed, const char* sound, std::function<void()> arrived);
    Node* DropMoney(const TableComponent& table, bool tip);
    void FallCoin(Customer& guest);                  // drops the guest's money onto the table
    void FallThenFlyCoin(Customer& guest);           // drops a combo's coins, which then fly to the goal
    void FlyCoin(Customer& guest);                   // the money that the player collects flies to the goal
    void FlyLike(Customer& guest);
    void FlySmile(Customer& guest);
    void CoinArrived(int number);                    // of those taken together, from 1
    void ShowScore();
};
