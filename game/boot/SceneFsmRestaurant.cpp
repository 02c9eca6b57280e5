#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"

// A restaurant: SceneFsmGame runs its levels, and between them the lobby lies over it.
class SceneFsmRestaurant : public SceneFsmGame {
public:
    void Enter(SceneParm parm) override;
    std::optional<Vec2> Focus() const override;
};

SCENE(Game, SceneFsmRestaurant)

void SceneFsmRestaurant::Enter(SceneParm parm) {
    auto entered = std::get<EnterGameParm>(parm).Callback;
    SceneFsmGame::Enter(std::move(parm));
    CheckChain::EnterRestaurant(*lvCollection);
    if (entered) entered(*lvCollection);
}

// The chef can't be seen under other windows.
std::optional<Vec2> SceneFsmRestaurant::Focus() const {
    return UIManager::Instance().OnlyThisUI({MainUIController::Path, "Common/CommonTextUI"}) ? SceneFsmGame::Focus() : std::nullopt;
}
