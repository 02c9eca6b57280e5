// Lets the player choose the game's language. A new one takes them to the world map, where all texts are built again.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ChooseLanguageView.h"

class ChooseLanguageController : public WindowOf<ChooseLanguageView> {
private:
    void PrivateAwake() override;
    void ReloadUi();
    void OnClickOk();

    std::string selectLanguage;                      // its code
};
