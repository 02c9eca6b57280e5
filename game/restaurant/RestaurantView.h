// The player's view of a restaurant: it scrolls through the dining hall to the kitchen, and zooms into it.
// Places are numbers from 0, the hall's far end, to 1, the kitchen.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class ScrollView;

class RestaurantView : public Component {
public:
    void SetChild(Node& restaurant, bool inHall);    // shows it from now on, beginning in the hall or in the kitchen
    void ScrollTo(float place, bool glide, std::function<void()> done = {});         // without `glide` it jumps there
    void ScrollTo(const Node& target, bool glide, std::function<void()> done = {});  // `target` comes to the middle of the view
    float MoveTo(float place, std::function<void()> done = {});       // takes 1 s for the whole way; returns the seconds needed
    void MoveContinue(float delta);                  // scrolls a little, to follow something

protected:
    void Created() override;
    void Resized() override;
    void SetScale(float scale);
    float WayToHall() const;                         // from the kitchen, as a part of the whole way
    bool Narrow() const;                             // the kitchen fills such a screen without zooming in
    float LevelZoom() const;
    Tween Glide(float to, float seconds);

    Ref<ScrollView> scrollRect;
    Ref<Node> child;                                 // the restaurant
    float zoom = 1;

private:
    void FitKitchen();
    Routine Jump(float place, std::function<void()> done);
};
