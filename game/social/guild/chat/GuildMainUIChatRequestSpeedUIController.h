// Asking for help again before it is time: a video makes the wait shorter, diamonds end it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GuildMainUIChatRequestSpeedUIView.h"

class GuildMainUIChatRequestSpeedUIController : public WindowOf<GuildMainUIChatRequestSpeedUIView> {
public:
    // `paid` runs when the player may ask for help at once.
    static void Open(Component& owner, std::function<void()> paid);
    static int Price(int64_t left);                          // diamonds, for so many seconds

private:
    void PrivateAwake() override;
    void Refresh();
    void RefreshButtons(bool report = false);
    void OnClickVideo();
    void OnClickDiamond();
    int64_t Left() const;                                    // seconds

    std::function<void()> Callback;
    int DiamondNumber = 0;
};
