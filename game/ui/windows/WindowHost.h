// The cook beside a small window, half behind its panel, so that he covers no button and a tablet shows him too. UI/Common/Window
// has him; a window that wants him says in which mood: <set node="Host" active="1" animation="upset"/>
#pragma once

#include "engine/core/Component.h"

class WindowHost : public Component {
public:
    void Stand();                                    // anew, where the panel is now
    void Leave();                                    // the window closes: back behind the panel

protected:
    void OnEnabled() override;
};
