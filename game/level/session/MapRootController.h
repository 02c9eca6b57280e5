// The player's view of the restaurant: it scrolls through the dining hall, and moves to the kitchen for a level.
// Places are numbers from 0, the hall's far end, to 1, the kitchen.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class LevelCollection;
class ScrollView;

class MapRootController : public Component {
public:
    void Init(LevelCollection& context) { level = &context; }
    void SetChild(Node& restaurant);                 // shows it from now on

    // -- Levels
    void Enter();                                    // begins the level
    void Exit();                                     // ends it and brings the lobby back
    void OnGameWin();
    void OnGameFail();                               // lost, and the player took no further chance
    void OpenVictoryWindow();
    // After a level: prepares the next one and returns to the lobby, where the `coins` that the level earned fly in. After an event's
    // level it only returns to the event.
    void Leave(int coins = 0);

    // -- The view
    void ScrollTo(float place, bool glide, std::function<void()> done = {});         // without `glide` it jumps there
    void ScrollTo(const Node& target, bool glide, std::function<void()> done = {});  // `target` comes to the middle of the view
    float MoveTo(float place, std::function<void()> done = {});       // takes 1 s for the whole way; returns the seconds needed
    void MoveContinue(float delta);                  // scrolls a little, to follow something

protected:
    void Created() override;
    void Resized() override;

private:
    void SetScale(float scale);
    void FitKitchen();
    float WayToHall() const;                         // from the kitchen, as a part of the whole way
    bool Narrow() const;                             // the kitchen fills such a screen without zooming in
    float LevelZoom() const;
    Tween Glide(float to, float seconds);
    Routine Begin();
    Routine Return();
    Routine FlyCoins(int coins);
    Routine Celebrate();
    Routine Jump(float place, std::function<void()> done);
    void TryOpeningAd(std::function<void()> done);
    void ShowTarget();
    void Perform(const std::string& action, std::function<void()> done);

    LevelCollection* level = nullptr;
    Ref<ScrollView> ScrollRect;
    Ref<Node> Child;                                 // the restaurant
    float zoom = 1;
};
