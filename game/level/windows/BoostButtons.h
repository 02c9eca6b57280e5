// The HUD's three boosts: candy for all guests, a dish that suits every order, and skates for the chef.
#pragma once

#include "engine/core/Component.h"

class GameUIController;
class Label;
enum class BoostTypeEnum;

class BoostButtons : public Component {
public:
    void Bind(GameUIController& hud);                // takes over the HUD's three buttons
    void InitBoosts();                               // when a level begins
    void RefreshBoosts(float seconds);               // counts down the time of the skates
    void RefreshFoodBoostUI();                       // when the number of boosts has changed

    void UseHappyCandy();                            // call this and the next one once the boost has been paid for
    void UseSkates();
    void ReturnMysticalFood();                       // when a lent one has left the chef's hands
    void CheckGuideClickHole(int hole);              // when the player has tapped a guide's hole over a button; `hole`: its kind

private:
    void OnClickBoost1();
    void OnClickBoost2();
    void OnClickBoost3();
    bool CheckBoost(Node& button, BoostTypeEnum boost, int lent);
    bool LendMysticalFood();
    void RefreshMysticalFood();
    void RefreshSkates();
    void ShowSkatesTime();

    Ref<GameUIController> hud;
    Ref<Label> skatesTimeText;
    double happyCandyTime = -1000;                   // when the last one was used
    int mysticalFoodLend = 0;                        // number in the chef's hands; each is paid for when a guest gets it
    float skatesCd = 0;                              // seconds; 0 = the chef wears none
};
