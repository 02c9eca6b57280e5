// The week is over: the guild has risen, stays or has fallen.
#pragma once

#include "engine/motion/ClipSet.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildPromoteUIView.h"

class GuildPromoteUIController : public WindowOf<GuildPromoteUIView>, public ClipListener {
public:
    // If a finished league has brought the player something: how it ended, and then that.
    static void Offer(Component& owner);
    void Close() override;

private:
    // `seen` runs when the player closes it, and not when it goes with its scene.
    static void Open(Component& owner, int64_t tier, int change, std::function<void()> seen);
    void Show(int64_t tier, int change);
    void OnClipEvent(const std::string& event) override;     // the new league takes the old one's place

    std::function<void()> mAction;
    int64_t CurLevel = 0;
    bool mCanClose = false;                                  // all was shown
};
