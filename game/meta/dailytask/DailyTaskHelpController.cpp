#include "engine/ui/Controls.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DailyTaskHelpView.h"

namespace {

// Explains the daily tasks. Any tap closes it, but not one that was meant for the button that has opened it.
class DailyTaskHelpController : public WindowOf<DailyTaskHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        IgnoreTapsBriefly();
    }
};
WINDOW(DailyTaskHelpController, "Common/DailyTaskHelp")

}  // namespace
