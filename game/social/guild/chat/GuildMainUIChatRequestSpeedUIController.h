// Lets the player call for help again early: a video shortens the wait, diamonds end it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GuildMainUIChatRequestSpeedUIView.h"

class GuildMainUIChatRequestSpeedUIController : public WindowOf<GuildMainUIChatRequestSpeedUIView> {
public:
    // `paid` is called when the player has paid to call at once.
    static void Open(Component& owner, std::function<void()> paid);
    static int Price(int64_t left);                          // in diamonds, for `left` seconds

private:
    void PrivateAwake() override;
    void Refresh();
    void RefreshButtons(bool report = false);
    void OnClickVideo();
    void OnClickDiamond();
    int64_t SecondsLeft() const;

    std::function<void()> callback;
    int diamondNumber = 0;
};
