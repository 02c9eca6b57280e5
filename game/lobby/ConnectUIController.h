// Links the player's progress with an account, or logs in with one.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ConnectUIView.h"

enum class GameEventType;

class ConnectUIController : public WindowOf<ConnectUIView> {
public:
    static ConnectUIController* Open(bool fromLogin);       // from the title: logs in with it
    void Close() override;

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    bool IsPrompt() const { return WindowName() == "Common/FBLoginFirst"; }   // he is asked to, by the lobby or by what needs friends
    void Report(bool apple, GameEventType forApple, GameEventType forFacebook) const;
    void ReportBound(bool success);
    void OnLoginStateChanged();
    void OnClick(bool apple);
    void OnResult(bool apple, bool success);
    void EnterGame();

    bool fromLogin = false;
};
