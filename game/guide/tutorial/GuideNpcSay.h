// The assistant who explains things in guides, and what she says.
#pragma once

#include "engine/core/Geometry.h"
#include "views/GuideNpcView.h"

struct GuideWords {
    std::string key;                                        // text key
    Vec2 point;                                             // canvas units from the middle of the screen
    int type = 1;                                           // 1 to 9: odd = she stands on the left, even = on the right
    bool tapHint = false;                                   // "Tap to continue"
    bool button = false;                                    // shows an OK button
    bool award = false;                                     // shows that something can be won
};

class GuideNpcSay : public Component {
public:
    static GuideNpcSay* Create(Node& parent);               // hidden; null when its template is missing

    // Returns whether it shows a button, whose press calls `clicked`.
    bool NpcSay(const GuideWords& words, std::function<void()> clicked = {});
    // Moves her off the thing that she talks about. Its place and size are in canvas units.
    void KeepClearOf(Vec2 center, Vec2 halfSize);
    void Hide();

private:
    void Created() override;

    GuideNpcView view;
    Vec2 place;                                             // the place that GuideWords asked for
    std::function<void()> clicked;
    int64_t hidden = -1;                                    // the frame in which she was hidden last
};
