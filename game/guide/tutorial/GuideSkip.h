// The way past what is being explained.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class GuideSkip : public Component {
public:
    static GuideSkip* Create(Node& parent, std::function<void()> skipped);   // hidden; null when its template is missing
    void Show();                                            // half a second later it fades in, also one that was shown
    void KeepClearOf(const Rect& hole);                     // it goes to the other end of its row
    void Hide();

private:
    void Created() override;
    Vec2 place;                                             // of its template
};
