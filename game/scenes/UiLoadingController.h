// The loading screen's picture, bar and texts. The first loading shows the title's street, later ones the world that is entered.
#pragma once

#include "engine/core/Manager.h"
#include "views/LoadingView.h"

class UiLoadingController : public Manager<UiLoadingController> {
public:
    // The next loading, and only that one, shows the template "UI/" + name in place of the world's.
    static void SetLoadingTemplate(const std::string& name);
    static inline PerRun<int> NextWorldId{[] { return 1; }};   // whose picture the next loading screen shows

    void ShowProgress(float percent);
    void ShowTip(const std::string& text);
    void SpeedUpLoadingAnimation(float scale);          // everything that moves in the picture

private:
    void Created() override;
    void OnEnabled() override;

    LoadingView view;
};
