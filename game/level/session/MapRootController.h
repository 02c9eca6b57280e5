// The restaurant as the player sees it: he scrolls through the dining hall, and the view goes to the kitchen for a level.
// Places are parts of the way from the hall's far end, 0, to the kitchen, 1.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class LevelCollection;
class ScrollView;

class MapRootController : public Component {
public:
    void Init(LevelCollection& context) { level = &context; }
    void SetChild(Node& restaurant);                 // it is shown from now on

    // -- Levels
    void Enter();                                    // begins the level
    void Exit();                                     // ends it and brings the lobby back
    void OnGameWin();
    void OnGameFail();                               // no further chance was taken
    void OpenVictoryWindow();
    // An ended level: the next one takes its place, and the lobby comes. `coins`, which it has earned, fly there. From an event's
    // level the way leads to the event.
    void Leave(int coins = 0);

    // -- The view
    void ScrollTo(float place, bool snap, std::function<void()> done = {});          // `snap`: glides there
    void ScrollTo(const Node& target, bool snap, std::function<void()> done = {});   // to the middle of the view
    float MoveTo(float place, std::function<void()> done = {});       // a second for the whole way; returns the part that it goes
    void MoveContinue(float delta);                  // a little, as something is dragged to the edge

protected:
    void Created() override;
    void Resized() override;

private:
    void SetScale(float scale);
    void FitKitchen();
    float WayToHall() const;                         // from the kitchen, as a part of the whole way
    bool Narrow() const;                             // the kitchen fills the screen without coming closer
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
