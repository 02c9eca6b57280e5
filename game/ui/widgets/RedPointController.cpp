#include "game/ui/widgets/RedPointController.h"

#include "engine/core/Node.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"

COMPONENT(RedPointController)
COLUMNS(RedPointController, key)

void RedPointController::SetData(const std::string& key) {
    auto show = [this, key] { Owner().SetActive(RedPointCenter::Instance().Get(key) > 0); };
    changes = EventDispatcher::Listen([show, key](const RedPointEvent& event) {
        if (event.Key.starts_with(key)) show();
    });
    show();
}
