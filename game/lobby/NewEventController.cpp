#include "engine/core/Device.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/LocalizationManager.h"
#include "game/core/ConfigurationController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/lobby/NewEventModel.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"
#include "views/NewEventView.h"

namespace {

// The announcement window. Its button leads to the page with the newest version of the game.
class NewEventController : public WindowOf<NewEventView> {
    void PrivateAwake() override {
        const NewEventModel& news = NewEventModel::Instance();
        view.PictureImage->SetSprite(news.GetImage());
        view.NewsText->SetPlainText(news.GetText());
        view.AgreeButtonButton->OnClick([this] {
            Device::Instance().OpenPage(LocalizationManager::LocalizedPage(ConfigurationController::Instance().UPDATE_URL));
            Close();
            Report(OpsEventAction::Play, false);
        });
        Report(OpsEventAction::PopMain, true);
    }
    void OnCloseWindow(bool) override { NewEventModel::Instance().MarkShown(); }
    static void Report(OpsEventAction action, bool isAuto) {
        ZIRA::Instance().SendEvent(OpsEvent{.eventType = OpsEventType::Announcement, .eventAction = action, .isAuto = isAuto});
    }
};
WINDOW(NewEventController, "Common/NewEvent")

}  // namespace

CHECK_STEP(CheckNewEvent) {
    return NewEventModel::Instance().GetOpenState() && UIManager::Instance().OpenWindow("Common/NewEvent", UIWindowType::Normal);
}
