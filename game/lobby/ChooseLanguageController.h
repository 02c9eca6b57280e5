// The languages that the game speaks. With a new one he finds himself on the world map, where all is made again.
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
