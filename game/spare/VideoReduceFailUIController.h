// Before a level that was lost before: a video brings more time and more guests.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/VideoReduceFailUIView.h"

class VideoReduceFailUIController : public WindowOf<VideoReduceFailUIView> {
public:
    static constexpr const char* Path = "Common/VideoReduceFailUI";
    // `done` comes once, however it ends, with what the player has got: nothing without the video. At once when there is nothing to offer.
    static void Open(int seconds, int guests, std::function<void(int seconds, int guests)> done);
};
