// The window with today's dishes.
#pragma once

#include "views/MenuDialogView.h"

class DemoMenu : public Component {
public:
    static void Open(Node& screen);
    // Shrinks the panel first and destroys the window afterwards; further calls do nothing.
    void Close();

protected:
    void Created() override;

private:
    MenuDialogView view;
    bool closing = false;
};
