#include "game/lobby/StartUIController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/story/PlotManager.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/schedule/ActivityModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"

WINDOW(StartUIController, StartUIController::Path)

StartUIController* StartUIController::Open(std::shared_ptr<LevelModel> level) {
    if (!level || !level->StaticData()) return nullptr;
    return UIManager::Instance().OpenWindow<StartUIController>(Path, UIWindowType::Normal,
                                                               [&](StartUIController& window) { window.Init(std::move(level)); });
}

void StartUIController::Init(std::shared_ptr<LevelModel> level) {
    const CopyConfig& rules = *level->StaticData();
    int mapId = CommonUtils::GetMapIdByLevelId(rules.LevelId);
    view.TitleTextText->SetText(Text("&key.UI_levelstart_level_empty") + std::to_string(CommonUtils::GetLevelIndex(rules.LevelId)));
    bool again = level->LevelState == LevelState::Reunlock, won = level->LevelState >= LevelState::Star1 && !again;
    view.ExtraTransform->SetActive(again);
    if (const WorldMapConfig* map = WorldConfigManager::Instance().GetWorldMapConfig(mapId))
        view.ExtraJobImage->SetSprite("WorldCommon:" + map->ExtraJobImage);
    view.HatTransform->SetActive(!again);
    view.HatStarImage->SetSprite(won ? "UICommon:icon_star" : "UICommon:icon_star_empty");
    view.KeyTransform->SetActive(!won && rules.UnlockFragment > 0);
    view.TimeLimitTransform->SetActive(rules.TimeOut > 0);
    view.TimeText->SetText(CommonUtils::FormatTime(rules.TimeOut, "m:ss"));
    TipBoxController::ShowOnTap(*view.TimeLimitButton, Text("UI_target_goal_times"));
    view.RemindTransform->SetActive(CommonUtils::GetRecommendCookerId(mapId) > 0);
    ActivityUtils::CreateSigns(rules, {&*view.Sign1Transform, &*view.Sign2Transform, &*view.Sign3Transform, &*view.Sign4Transform});
    levelStartModel = std::make_unique<LevelStartModel>(std::move(level), ActivityUtils::LevelsOf());
    levelStartModel->Suggested = {static_cast<int>(BoostModel::GetRecommendBoost(rules))};
    boosts = std::make_unique<BoostChoice>(*this, *levelStartModel, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View});
    boosts->ShowsTips = true;
    levelStartModel->ShowTargets(*view.TargetsTransform, CommonUtils::GetWorldIdByMapId(mapId));
    Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) { OnReloadWindow(); }));   // free boosts end with their season
    view.StartButtonButton->OnClick([this] { OnBtnPlay(); });
    view.StartButtonButton->IgnoreClicks();          // it appears where the player has tapped the level's dot
    view.UpgradeButtonButton->OnClick([this] { OnBtnUpgrade(); });
}

// The restaurant is entered first, and the level begins there.
void StartUIController::OnBtnPlay() {
    if (!IsOpen() || IsClosing() || !EnterGamePreController::EnsureEnergy()) return;
    int id = levelStartModel->LevelIdx;
    CloseWindowWithinUIMgr();
    ClientMgr::Instance().EnterGameScene(CommonUtils::GetWorldIdByLevelId(id), id, [chosen = boosts->Chosen()](LevelCollection& level) {
        PlotManager::Instance().StartStoryThen(OwnedBy(*level.MapRoot, [&level, chosen] {
            // Endless energy may have run out on the way.
            if (!EnterGamePreController::Begin(level, chosen, "0")) EnterGamePreController::EnsureEnergy();
        }));
    });
}

void StartUIController::OnBtnUpgrade() { NewUpGradeUIController::OpenFor(CommonUtils::GetMapIdByLevelId(levelStartModel->LevelIdx)); }

void StartUIController::OnCloseWindow(bool) { WorldGuideManager::Instance().On_E_CollectFrag = false; }

void StartUIController::OnReloadWindow() {
    if (boosts) boosts->Refresh();
}
