/*
 * Chooses and builds the guides that follow an upgrade on map 1. Next() looks at the open lobby,
 * the coming level and the guides already done, and returns at most one; Tell() shows it. Praise()
 * makes a guide over the whole lobby, and PraiseAndTry() lets a second one, with an arrow to the
 * play button, follow a tap elsewhere. The callbacks hold on to the lobby, so it must outlive
 * them.
 */
#include "game/restaurant/UpgradePraise.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"
#include "game/boot/SceneFsm.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

using enum GuideStepEnum;

using Way = void (MainUIController::*)();

// Over the whole lobby: any tap goes on, and one on "Play" plays.
static WorldGuideData Praise(MainUIController& lobby, GuideStepEnum step, int words, Way play, std::function<void()> next) {
    auto tapped = [&lobby, step, play, next = std::move(next)] {
        const Node& button = *lobby.StartObj;
        Vec2 finger;
        if (!Screen::Instance().ToNode(button, Input::Instance().Position(), finger) || !button.Rect().Contains(finger)) return next();
        // A tap on the button skips whatever would have come next, so the step that Next() asks
        // about is recorded here.
        WorldGuideManager::Instance().SaveStep(step);
        (lobby.*play)();
    };
    return {.step = step, .subStep = 1, .target = lobby.Owner(), .callback = tapped, .tutorialId = words, .fullClick = true,
            .showMask = false, .showArrow = false};
}

static WorldGuideData PraiseAndTry(MainUIController& lobby, GuideStepEnum step, int words, int start, Way play) {
    auto tried = [&lobby, step, start, play] {
        WorldGuideManager::Instance().TryShowGuide({.step = step,
                                                    .subStep = 2,
                                                    .target = lobby.StartObj,
                                                    .callback = [&lobby, play] { (lobby.*play)(); },
                                                    .tutorialId = start,
                                                    .ArrowType = GuideArrowType::LeftArrow});
    };
    WorldGuideData first = Praise(lobby, step, words, play, tried);
    // The praise is only half of the step, since a second guide may follow. For level 1002, text
    // 5006 comes first and then 5005.
    first.isSave = false;
    return first;
}

std::optional<WorldGuideData> UpgradePraise::Next() {
    auto* lobby = UIManager::Instance().GetUIWindow<MainUIController>("Common/MainUI");
    const ClientMgr& client = ClientMgr::Instance();
    if (!lobby || lobby->isMap99 || client.CurrMapId() != 1 || SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return {};
    auto done = [](GuideStepEnum step) { return WorldGuideManager::Instance().IsFinished(step); };
    int next = client.GetCurrLevelIdInCurMap();
    if (next == 1002 && done(E_NewUpgradeDrink) && !done(E_NewUpgradeDrink_2))
        return PraiseAndTry(*lobby, E_NewUpgradeDrink_2, 5006, 5005, &MainUIController::StartGameWithGuide);
    constexpr int tray = 10;                         // an upgrade that takes a minute to come
    // Level 1003 can be reached before the tray has come, so its own level is checked too; until
    // then nothing is said.
    bool here = next == 1003 && NewUpgradeManager::Instance().GetLevel(tray, 1) > 0;
    if (here && done(E_NewUpgradeTray) && !done(E_NewUpgradeTray_2))
        return PraiseAndTry(*lobby, E_NewUpgradeTray_2, 5015, 5014, &MainUIController::OnClickStart);
    // Due during four levels, from 1006 to 1009, and dropped after that. A tap beside the button
    // starts the soft guide instead of a second step.
    if (next >= 1006 && next <= 1009 && done(E_NewUpgradeCooker) && done(E_NewUpgradeCooker_0) && !done(E_NewUpgradeCooker_2))
        return Praise(*lobby, E_NewUpgradeCooker_2, 5028, &MainUIController::OnClickStart, [lobby] { lobby->StartGameSoftGuide(); });
    return {};
}

void UpgradePraise::Tell() {
    if (std::optional<WorldGuideData> guide = Next()) WorldGuideManager::Instance().TryShowGuide(*guide);
}
