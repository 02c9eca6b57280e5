// The HUD's three boosts: candy for all guests, a dish that suits every order, and skates for the chef.
#pragma once

#include "engine/core/Component.h"

class GameUIController;
class Label;
enum class BoostTypeEnum;

class BoostButtons : public Component {
public:
    void Bind(GameUIController& hud);                // its buttons
    void InitBoosts();                               // a level begins
    void RefreshBoosts(float seconds);               // how long the skates still last
    void RefreshFoodBoostUI();                       // there are more or fewer of them

    void UseHappyCandy();                            // these have been paid
    void UseSkates();
    void ReturnMysticalFood();                       // one that was lent comes back
    void CheckGuideClickHole(int hole);              // a guide's hole over a button was tapped, by its kind

private:
    void OnClickBoost1();
    void OnClickBoost2();
    void OnClickBoost3();
    bool CheckBoost(Node& button, BoostTypeEnum boost, int lent);
    bool LendMysticalFood();
    void RefreshMysticalFood();
    void RefreshSkates();

    Ref<GameUIController> hud;
    Ref<Label> SkatesTimeText;
    double HappyCandyTime = -1000;                   // when the last one was used
    int MysticalFoodLend = 0;                        // they lie in the chef's hands, and are paid when a guest gets them
    float SkatesCD = 0;                              // seconds; 0 = he wears none
};
