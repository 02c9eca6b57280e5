// Links the player's progress with an account, or logs in with one.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ConnectUIView.h"

enum class GameEventType;

class ConnectUIController : public WindowOf<ConnectUIView> {
public:
    static ConnectUIController* Open(std::function<void()> enterGame = {});   // given by the title, where the player logs in
    static constexpr const char* PromptPath = "Common/FBLoginFirst";
    static ConnectUIController* Prompt();                   // the version that asks the player to link an account
    void Close() override;

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    bool IsPrompt() const { return WindowName() == PromptPath; }
    void Report(bool apple, GameEventType forApple, GameEventType forFacebook) const;
    void ReportBound(bool success);
    void OnLoginStateChanged();
    void OnClick(bool apple);
    void OnResult(bool apple, bool success);

    std::function<void()> enterGame;
};
