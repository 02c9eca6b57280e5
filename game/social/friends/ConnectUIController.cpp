#include "game/social/friends/ConnectUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/net/AccountManager.h"
#include "game/net/AppleLoginManager.h"
#include "game/services/SDK.h"
#include "game/services/ZIRA.h"
#include "game/social/friends/FBModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"

WINDOW(ConnectUIController, "Common/ConnectUI", ConnectUIController::PromptPath)

ConnectUIController* ConnectUIController::Open(std::function<void()> enterGame) {
    return UIManager::Instance().OpenWindow<ConnectUIController>(
        "Common/ConnectUI", UIWindowType::PopupTip, [&](ConnectUIController& window) {
            ZIRA::Instance().SendGameEvent(enterGame ? GameEventType::GameEventLoginSaveProgress
                                                     : GameEventType::GameEventSettingSaveProgress);
            window.enterGame = std::move(enterGame);
        });
}

ConnectUIController* ConnectUIController::Prompt() {
    return UIManager::Instance().OpenWindow<ConnectUIController>(PromptPath, UIWindowType::PopupTip);
}

void ConnectUIController::PrivateAwake() {
    view.FBButtonButton->OnClick([this] { OnClick(false); });
    view.IphoneButtonButton->OnClick([this] { OnClick(true); });
    if (IsPrompt()) {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookPop, "", "", "", "", true);
        view.CloseButtonButton->OnClick([] { ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookLater); });
    }
    view.IphoneButtonTransform->SetActive(AppleLoginManager::Instance().IsCurrentPlatformSupported());
    OnLoginStateChanged();
}

void ConnectUIController::Close() {
    if (IsOpen() && !IsClosing() && !IsPrompt())
        ZIRA::Instance().SendGameEvent(enterGame ? GameEventType::GameEventLoginSaveProgressClose
                                                 : GameEventType::GameEventSettingSaveProgressClose);
    UIWindow::Close();
}

void ConnectUIController::OnCloseWindow(bool) {
    if (IsPrompt() && std::exchange(FBModel::Instance().IsFirstBindPop, false))
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventFteCloseBindFacebook);
}

// The prompt reports Facebook logins with events of its own.
void ConnectUIController::Report(bool apple, GameEventType forApple, GameEventType forFacebook) const {
    if (apple || !IsPrompt()) ZIRA::Instance().SendGameEvent(apple ? forApple : forFacebook, enterGame ? "login" : "setting");
}

void ConnectUIController::ReportBound(bool success) {
    std::string id = success ? AccountManager::Instance().GetFacebookId() : "";
    auto report = [&](GameEventType type) { ZIRA::Instance().SendGameEvent(type, id, "", "", success ? "True" : "False"); };
    report(GameEventType::GameEventBindFacebookBindResult);
    if (std::exchange(FBModel::Instance().IsFirstBindPop, false)) report(GameEventType::GameEventFteBindFacebookResult);
}

void ConnectUIController::OnLoginStateChanged() {
    const AccountManager& accounts = AccountManager::Instance();
    bool facebook = accounts.HasBindFacebook(), apple = accounts.HasBindApple();
    view.FBWordTextMesh->SetTerm(facebook ? "UI_LinkAccount_FacebookConnected" : "UI_LinkAccount_Facebook");
    view.IphoneWordTextMesh->SetTerm(apple ? "UI_LinkAccount_AppleConnected" : "UI_LinkAccount_Apple");
    view.FBButtonButton->SetInteractable(!facebook);
    view.IphoneButtonButton->SetInteractable(!apple);
}

void ConnectUIController::OnClick(bool apple) {
    AccountManager& accounts = AccountManager::Instance();
    WaitingManager::Instance().OpenWindow(30, 0, *this);
    if (!apple && IsPrompt()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookBind);
    Report(apple, GameEventType::GameEventLoginAppleStart, GameEventType::GameEventLoginFacebookStart);
    auto answered = [this, apple](bool success) { OnResult(apple, success); };
    if (!apple) return accounts.BindFacebook(*this, answered);
    accounts.BindApple(*this, answered, [this] {
        WaitingManager::Instance().CloseWindow();
        Report(true, GameEventType::GameEventLoginAppleFailure, GameEventType::GameEventLoginFacebookFailure);
    });
}

void ConnectUIController::OnResult(bool apple, bool success) {
    using enum GameEventType;
    WaitingManager::Instance().CloseWindow();
    if (success) Report(apple, GameEventLoginAppleFinish, GameEventLoginFacebookFinish);
    else Report(apple, GameEventLoginAppleFailure, GameEventLoginFacebookFailure);
    if (!apple && IsPrompt()) ReportBound(success);
    OnLoginStateChanged();
    if (!success) {
        const char* term = apple ? "&key.UI_bind_Apple_fail_authen_error_text" : "&key.UI_bind_fb_fail_authen_error_text";
        NoticeController::Open(*this, {.DescString = Text(term)});
        return;
    }
    if (enterGame) SDK::Instance().TrackSocialLogin();
    if (!IsPrompt()) CommonUtils::ShowCommonTip("UI_LinkAccount_Success");
    if (enterGame) return enterGame();
    EventDispatcher::Raise(RefreshLobbyEvent{});
    Close();
}
