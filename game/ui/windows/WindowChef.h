// The chef beside a small window, half behind its panel, to cover no button and fit on a tablet, too. UI/Common/Window has this node; a
// window that wants the chef switches it on, with a mood: <set node="Host" active="1" animation="upset"/>
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class Figure;

// Raised on EventManager when the chef appears in the template's clothes, for whoever knows what the player's own chef wears.
struct WindowChefEvent {
    Figure& figure;
};

class WindowChef : public Component {
public:
    void StepOut();                                  // comes out again, beside the panel's present place
    void StepBack();                                 // goes back behind the panel, as the window closes

protected:
    void Created() override;
    void OnEnabled() override;
    void Step() override;

private:
    void MakeRoom();

    float room = 0, aside = 0;                       // the screen's width, and how far the panel has moved for the chef
    Tween step;
    Vec2 size;                                       // its scale beside the panel
};
