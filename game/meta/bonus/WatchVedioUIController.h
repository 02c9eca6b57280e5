// The ladder of presents for videos.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/WatchVedioUIView.h"

enum class RewardedVideoPositionEnum;

class WatchVedioUIController : public WindowOf<WatchVedioUIView> {
public:
    static constexpr const char* Path = "Common/WatchVedioUI";
    static WatchVedioUIController* Open(RewardedVideoPositionEnum position);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Refresh();
    void RefreshButton();
    void Watch();

    RewardedVideoPositionEnum position{};
};
