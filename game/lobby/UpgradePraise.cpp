#include "game/lobby/UpgradePraise.h"

#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/world/ClientMgr.h"

using enum GuideStepEnum;

// Covers the whole lobby: any tap continues, and brings back the buttons that Show has hidden.
static WorldGuideData Praise(MainUIController& lobby, GuideStepEnum step, int words, std::function<void()> next) {
    auto goOn = [buttons = Ref<Node>(lobby.StartObj->Parent()), next = std::move(next)] {
        buttons->SetShown(true);
        next();
    };
    return {.step = step, .subStep = 1, .target = lobby.Owner(), .callback = goOn, .tutorialId = words, .fullClick = true,
            .showMask = false, .showArrow = false};
}

static WorldGuideData PraiseAndTry(MainUIController& lobby, GuideStepEnum step, int words, int start) {
    WorldGuideData first = Praise(lobby, step, words, [&lobby, step, start] {
        WorldGuideManager::Instance().TryShowGuide({.step = step,
                                                    .subStep = 2,
                                                    .target = lobby.StartObj,
                                                    .callback = [&lobby] { lobby.OnClickStart(); },
                                                    .tutorialId = start,
                                                    .ArrowType = GuideArrowType::LeftArrow});
    });
    first.isSave = false;
    return first;
}

std::optional<WorldGuideData> UpgradePraise::Next() {
    auto* lobby = MainUIController::Instance();
    const ClientMgr& client = ClientMgr::Instance();
    if (!lobby || lobby->isMap99() || client.CurrMapId() != 1 || SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return {};
    auto done = [](GuideStepEnum step) { return WorldGuideManager::Instance().IsFinished(step); };
    int next = client.GetCurrLevelIdInCurMap();
    auto here = [](int upgrade) { return NewUpgradeManager::Instance().GetLevel(upgrade, 1) > 0; };   // it may still be on its way
    constexpr int drink = 22, tray = 10;
    if (next == 1002 && here(drink) && done(E_NewUpgradeDrink) && !done(E_NewUpgradeDrink_2))
        return PraiseAndTry(*lobby, E_NewUpgradeDrink_2, 5006, 5005);
    if (next == 1003 && here(tray) && (done(E_NewUpgradeTray) || done(E_NewUpgradeTray_0)) && !done(E_NewUpgradeTray_2))
        return PraiseAndTry(*lobby, E_NewUpgradeTray_2, 5015, 5014);
    if (next == 1006 && done(E_NewUpgradeCooker) && done(E_NewUpgradeCooker_0) && !done(E_NewUpgradeCooker_2))
        return Praise(*lobby, E_NewUpgradeCooker_2, 5028, [lobby] { lobby->StartGameSoftGuide(); });
    return {};
}

bool UpgradePraise::AreLessonsOver() {
    const ClientMgr& client = ClientMgr::Instance();
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Game || client.CurrMapId() != 1 || client.GetCurrLevelIdInCurMap() != 1010) return false;
    const WorldGuideManager& guides = WorldGuideManager::Instance();
    bool taught = guides.IsFinished(E_NewUpgradeDecoration) && guides.IsFinished(E_NewUpgradeDecoration_0);
    return taught && !guides.IsFinished(E_NewUpgradeDecoration_2);
}

bool UpgradePraise::EndLessons() {
    if (!AreLessonsOver()) return false;
    WorldGuideManager::Instance().SaveStep(E_NewUpgradeDecoration_2);
    return true;
}

// Hides the buttons in the corner meanwhile, as they would cover what is praised.
void UpgradePraise::Show() {
    if (MainUIController::Instance() && EndLessons()) return MainUIController::Instance()->StartGameSoftGuide();
    std::optional<WorldGuideData> guide = Next();
    if (!guide || !WorldGuideManager::Instance().TryShowGuide(*guide)) return;
    auto* lobby = MainUIController::Instance();
    lobby->Run([buttons = Ref<Node>(lobby->StartObj->Parent())]() -> Routine {
        buttons->SetShown(false);
        co_await Until([] { return !WorldGuideManager::Instance().IsRunning(); });   // also if it ends without a tap
        buttons->SetShown(true);
    });
}
