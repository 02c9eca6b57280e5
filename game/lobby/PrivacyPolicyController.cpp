#include "game/lobby/PrivacyPolicyController.h"

#include "engine/core/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/ConfigurationController.h"
#include "game/net/PrivacyModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* path = "Common/PrivacyPolicy";
WINDOW(PrivacyPolicyController, path)

bool PrivacyPolicyController::TryToShowPrivacy() {
    const UIWindow* open = UIManager::Instance().GetUIWindow(path);
    return (open && open->IsOpen()) || UIManager::Instance().OpenWindow(path, UIWindowType::Normal);
}

void PrivacyPolicyController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.AgreeButtonButton->OnClick([this] {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventPrivacyAccept);
        PrivacyModel::Instance().SetPrivacyAgreed(true);
        Close();
    });
    view.BtnPrivacyPolicyButton->OnClick([this] {
        const std::string& page = ConfigurationController::Instance().PrivacyPolicyURL;
        Device::Instance().OpenPage(LocalizationManager::LocalizedPage(page));
        view.PageText->SetText(Text("&key.UI_privacy_page", page));   // there may be no browser to open it
    });
}

void PrivacyPolicyController::Started() { ZIRA::Instance().SendGameEvent(GameEventType::GameEventPrivacyPop); }
