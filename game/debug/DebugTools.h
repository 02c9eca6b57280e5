// The developers' tools on the screen: a button that opens the menu, and what the game costs. See DebugMenu.h.
//
// A tap on the figures shows and hides who is playing; a double tap on them opens the menu too.
#pragma once

#include "engine/core/Component.h"

class Label;

class DebugTools : public Component {
public:
    static void Start();                             // when the environment asks for them: ORLENTA_DEBUG=1
    static void OpenMenu();
    static void Hide();                              // until the next start

private:
    void Created() override;
    void Step() override;
    Routine Measure();
    std::string Figures() const;
    static std::string WhoPlays();

    Ref<Label> figures, player;
    double began = 0, worked = 0;                    // seconds of this frame's work, and of all since the last line
    float since = 0;
    int frames = 0;
};
