// Links the player's progress with an account, or logs in with one.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ConnectUIView.h"

class ConnectUIController : public WindowOf<ConnectUIView> {
public:
    static ConnectUIController* Open(bool fromLogin);       // from the title: logs in with it
    void Close() override;

private:
    void PrivateAwake() override;
    void OnLoginStateChanged();
    void OnClick(bool apple);
    void OnResult(bool apple, bool success);
    void EnterGame();

    bool fromLogin = false;
};
