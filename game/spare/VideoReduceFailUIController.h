// Opens before a level that the player has lost before: watching a video brings more time and more guests.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/VideoReduceFailUIView.h"

class VideoReduceFailUIController : public WindowOf<VideoReduceFailUIView> {
public:
    static constexpr const char* Path = "Common/VideoReduceFailUI";
    // `done` runs once, however the window closes, with what the player gets: 0 without the video. At once if there is nothing to offer.
    static void Open(int seconds, int guests, std::function<void(int seconds, int guests)> done);
};
