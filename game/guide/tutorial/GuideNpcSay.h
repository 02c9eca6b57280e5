// Who explains, and what she says.
#pragma once

#include "engine/core/Geometry.h"
#include "views/GuideNpcView.h"

struct GuideWords {
    std::string key;                                        // of the text
    Vec2 point;                                             // canvas units from the middle of the screen
    int type = 1;                                           // 1 to 9: she stands at the left when it is odd, else at the right
    bool tapHint = false;                                   // "Tap to continue"
    bool button = false;                                    // with one of its own
    bool award = false;                                     // something can be won
};

class GuideNpcSay : public Component {
public:
    static GuideNpcSay* Create(Node& parent);               // hidden; null when its template is missing

    // Returns whether it shows a button, whose press calls `clicked`.
    bool NpcSay(const GuideWords& words, std::function<void()> clicked = {});
    // What she talks about lies there, in canvas units: she makes room for it.
    void KeepClearOf(Vec2 center, Vec2 halfSize);
    void Hide();

private:
    void Created() override;

    GuideNpcView view;
    Vec2 place;                                             // where the words should stand
    std::function<void()> clicked;
};
