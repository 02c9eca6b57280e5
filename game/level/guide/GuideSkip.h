// The button that skips a guide.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class GuideSkip : public Component {
public:
    static GuideSkip* Create(Node& parent, std::function<void()> skipped);   // hidden; null when its template is missing
    void Show();                                            // fades in after half a second, even if it was visible before
    void KeepClearOf(const Rect& hole);                     // moves to the other side of the screen if it would overlap
    void Hide();

private:
    void Created() override;
    Vec2 place;                                             // where the template puts it
};
