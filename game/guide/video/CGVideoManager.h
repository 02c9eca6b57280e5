// The film at the beginning, which a new player sees once.
#pragma once

#include "engine/core/Manager.h"

class CGVideoManager : public Manager<CGVideoManager> {
public:
    bool ShouldShowCGVideo() const;
    bool IsVideoPlaying() const { return playing; }
    // Then goes on, once, however it ends: at its end, skipped, closed from outside, or never begun because something is missing.
    // Only when the player was sent elsewhere meanwhile, he stays there.
    void PlayVideo(Node& parent, std::function<void()> done);
    void StopVideo();

private:
    Routine Show(Ref<Node> parent, std::function<void()> done);
    void OnBtnSkip();

    Ref<Node> m_VideoObject;
    bool playing = false;
};
