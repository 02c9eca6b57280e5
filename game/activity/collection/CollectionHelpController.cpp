#include "engine/ui/Controls.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CollectionHelpView.h"

namespace {

// Explains how a season works. A tap anywhere closes it, unless it has a button for that.
class CollectionHelpController : public WindowOf<CollectionHelpView> {
    void PrivateAwake() override {
        Node* confirm = Owner().FindBelow("ConfirmButton");
        view.Button->SetEnabled(!confirm);
        Button& done = confirm ? *confirm->Get<Button>() : *view.Button;
        done.OnClick([this] { Close(); });
        if (!confirm) done.IgnoreClicks();           // no taps while it opens
    }
};
WINDOW(CollectionHelpController, "Collection/CollectionHelp", "Activity*/CollectionHelp")

}  // namespace
