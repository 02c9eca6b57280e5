// The developers' tools on the screen: a button that opens the menu, and figures on speed and memory. See DebugMenu.h.
//
// A tap on the figures shows or hides details about the player, also at the next start; a double tap opens the menu, too.
#pragma once

#include "engine/core/Component.h"

class Label;

class DebugTools : public Component {
public:
    static void Start();                             // does nothing unless ORLENTA_DEBUG=1 is set
    static void OpenMenu();
    static void Hide();                              // until the next start

private:
    void Created() override;
    void Step() override;
    Routine Measure();
    std::string Figures() const;
    static std::string PlayerDetails();

    Ref<Label> figures, player;
    double began = 0, worked = 0;                    // seconds: when this frame began, and the work since the last figures
    float since = 0;
    int frames = 0;
};
