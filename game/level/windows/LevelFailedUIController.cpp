#include "game/level/windows/LevelFailedUIController.h"

#include "engine/motion/Tween.h"
#include "game/core/OwnedBy.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

WINDOW(LevelFailedUIController, "Common/LevelFailedUI")

LevelFailedUIController* LevelFailedUIController::Open(LevelCollection& level) {
    return UIManager::Instance().OpenWindow<LevelFailedUIController>(
        "Common/LevelFailedUI", UIWindowType::Normal, [&level](LevelFailedUIController& window) {
            window.Init(level);
            Tween::Every(2, [&window] { Tween::ShakeScale(*window.view.RetryButtonTransform, 2); }).Delay(2).On(window);
        });
}

void LevelFailedUIController::Close() {
    if (!IsOpen()) return;
    Leave(GameEventType::GameEventTapFailExitButton);
    ClientMgr::Instance().IsFinishLevelJustNow = true;
    ClientMgr::Instance().BeforeEnterWorld({});
}

void LevelFailedUIController::ClickOnUpdate() {
    Leave(GameEventType::GameEventTapFailUpgradeButton);
    ClientMgr::Instance().IsFinishLevelJustNow = true;
    SceneFsm::Instance().ChangeScene(EnterUpgradeShopParm{.MapId = level->MapId, .LevelId = level->LevelId});
}

// Shown until the player has followed it, but only after they have learnt to upgrade stoves and trays.
void LevelFailedUIController::StartUpgradeGuide() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    if (guides.IsFinished(GuideStepEnum::E_Lost1101) || !guides.IsFinished(GuideStepEnum::E_UpgradeCooker) ||
        !guides.IsFinished(GuideStepEnum::E_UpgradeTray))
        return;
    guides.On_E_Lost1101 = true;
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_Lost1101;
    guide.subStep = 1;
    guide.tutorialId = 9905;
    guide.isSave = false;
    guide.hasCircle = true;
    guide.target = *view.UpgradeButtonTransform;
    guide.callback = OwnedBy(*this, [this] { ClickOnUpdate(); });
    guides.TryShowGuide(guide);
}
