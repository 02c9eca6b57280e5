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
    void OnOrderFinish(Customer& guest);             // also with a part of it
    void OnCollectGold(Customer& guest);

    // A treat for a guest. `done` follows, unless the level is left meanwhile.
    void FlySmallFoodEffect(Vec2 toWorld, std::function<void()> done);

    Ref<GameUIController> hud;

private:
    GamePassTypeEnum PassType() const;
    void FlyFromBubble(GamePrefabEnum kind, Ref<Node> start, Node& target, float speed, const char* sound, std::function<void()> arrived);
    Node* DropMoney(const TableComponent& table, bool tip);
    void FallCoin(Customer& guest);                  // the money that he leaves on his table
    void FallThenFlyCoin(Customer& guest);           // what a combo pays
    void FlyCoin(Customer& guest);                   // the player takes the money
    void FlyLike(Customer& guest);
    void FlySmile(Customer& guest);
    void CoinArrived();
    void ShowScore();
};
