// The way past what is being explained.
#pragma once

#include "engine/core/Component.h"

class GuideSkip : public Component {
public:
    static GuideSkip* Create(Node& parent, std::function<void()> skipped);   // hidden; null when its template is missing
    void Show();                                            // half a second later it fades in; one that is shown stays so
    void Hide();
};
