// Links the player's progress with an account, or logs in with one.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ConnectUIView.h"

enum class GameEventType;

class ConnectUIController : public WindowOf<ConnectUIView> {
public:
    static ConnectUIController* Open(bool fromLogin);       // `fromLogin`: opened from the title, to log in
    void Close() override;

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    bool IsPrompt() const { return WindowName() == "Common/FBLoginFirst"; }   // the version that asks the player to link an account
    void Report(bool apple, GameEventType forApple, GameEventType forFacebook) const;
    void ReportBound(bool success);
    void OnLoginStateChanged();
    void OnClick(bool apple);
    void OnResult(bool apple, bool success);
    void EnterGame();

    bool fromLogin = false;
};
