// Shows at the end of a week whether the guild has risen, stayed or fallen.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GuildPromoteUIView.h"

class GuildPromoteUIController : public WindowOf<GuildPromoteUIView>, public ClipListener {
public:
    // If finished leagues have rewards for the player, shows how the last one ended, and then the rewards of all.
    static void ShowLastResult(Component& owner);
    void Close() override;

private:
    // `seen` is called when the player closes the window, but not when it closes together with its scene.
    static void Open(Component& owner, int64_t tier, int change, std::function<void()> seen);
    void Show(int64_t tier, int change);
    void OnClipEvent(const std::string& event) override;     // the old league's icon changes to the new one's

    std::function<void()> action;
    int64_t curLevel = 0;
    bool canClose = false;                                   // the animation has ended
};
