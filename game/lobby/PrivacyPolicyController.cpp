#include "game/lobby/PrivacyPolicyController.h"

#include "engine/core/Device.h"
#include "engine/ui/Controls.h"
#include "game/core/ConfigurationController.h"
#include "game/lobby/PrivacyModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

WINDOW(PrivacyPolicyController, "Common/PrivacyPolicy")

void PrivacyPolicyController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.AgreeButtonButton->OnClick([this] {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventPrivacyAccept);
        EventDispatcher::Raise(PrivacyAcceptedEvent{});
        Close();
    });
    view.BtnPrivacyPolicyButton->OnClick([] { Device::Instance().OpenPage(ConfigurationController::Instance().PrivacyPolicyURL); });
}

void PrivacyPolicyController::Started() { ZIRA::Instance().SendGameEvent(GameEventType::GameEventPrivacyPop); }
