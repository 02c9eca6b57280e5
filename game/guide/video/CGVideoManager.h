// The film at the beginning, which a new player sees once.
#pragma once

#include "engine/core/Manager.h"

class CGVideoManager : public Manager<CGVideoManager> {
public:
    bool ShouldShowCGVideo() const;
    bool IsVideoPlaying() const { return playing; }
    // Has the pictures read in the background if the film is due. If it isn't shown after all, the next loading frees them.
    void PreloadVideo();
    // Calls `done` once, however the film ends: played to its end, skipped, closed from outside, or never started because something
    // is missing. But not if the scene has changed in the meantime, or if a film is playing already: then the call is ignored.
    void PlayVideo(Node& parent, std::function<void()> done);
    void StopVideo();

private:
    Routine Show(Ref<Node> parent, std::function<void()> done);
    void OnBtnSkip();

    Ref<Node> videoObject;
    bool playing = false, skipped = false;
};
