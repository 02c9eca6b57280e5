// The film at the beginning.
#pragma once

#include "engine/core/Manager.h"

class CGVideoManager : public Manager<CGVideoManager> {
public:
    bool ShouldShowCGVideo() const;
    bool IsVideoPlaying() const;
    void PlayVideo(Node& parent, std::function<void()> done);   // then goes on, however it ends
};
