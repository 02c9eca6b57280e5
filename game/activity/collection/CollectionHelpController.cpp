#include "engine/ui/Controls.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CollectionHelpView.h"

namespace {

// Explains how a season works. A tap anywhere closes it.
class CollectionHelpController : public WindowOf<CollectionHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->IgnoreClicks();                 // no taps while it opens
    }
};
WINDOW(CollectionHelpController, "Collection/CollectionHelp", "Activity*/CollectionHelp")

}  // namespace
