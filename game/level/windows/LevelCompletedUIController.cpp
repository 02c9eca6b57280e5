#include "game/level/windows/LevelCompletedUIController.h"

#include "engine/ui/Controls.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

WINDOW(LevelCompletedUIController, LevelCompletedUIController::Path)

LevelCompletedUIController* LevelCompletedUIController::Open(LevelCollection& level) {
    auto* window = UIManager::Instance().OpenWindow<LevelCompletedUIController>(
        Path, UIWindowType::Normal, [&level](LevelCompletedUIController& opened) {
            opened.Init(level);
            opened.PayDiamonds();
            opened.Owner().FindBelow("MapButton")->Get<Button>()->OnClick([] { ClientMgr::Instance().BeforeEnterWorld({}); });
        });
    if (!window) return nullptr;
    UIManager::Instance().WhenClosed(Path, *level.MapRoot, [&level] {
        if (!UIManager::Instance().IsChangingScene()) level.MapRoot->Leave();
    });
    return window;
}

void LevelCompletedUIController::PayDiamonds() {
    int diamonds = std::exchange(result->RewardDiamond, 0);
    if (diamonds < 1) return;
    DiamondModel::Instance().AddDiamond(diamonds, {ItemChangeReason::PassLevel, std::to_string(level->LevelId)});
    AddReward(DiamondModel::Instance().getDiamondSprite(), 0, diamonds, {});
}
