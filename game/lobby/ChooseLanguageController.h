// The languages that the game speaks. A new one begins with the world map.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ChooseLanguageView.h"

class ChooseLanguageController : public WindowOf<ChooseLanguageView> {
private:
    void PrivateAwake() override;
    void ReloadUi();
    void OnClickOk();

    std::string SelectLanguage;                      // its code
};
