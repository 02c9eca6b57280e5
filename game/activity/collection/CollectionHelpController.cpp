#include "engine/ui/Controls.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CollectionHelpView.h"

namespace {

// How a season goes. A tap anywhere closes it.
class CollectionHelpController : public WindowOf<CollectionHelpView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->Rest();                         // until it stands there
    }
};
WINDOW(CollectionHelpController, "Collection/CollectionHelp", "Activity*/CollectionHelp")

}  // namespace
