#include "game/level/guide/GameSoftGuideManager.h"

#include "engine/core/Clock.h"
#include "engine/ui/Input.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/guide/GGConfigManager.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"

static constexpr float fingerDelay = 3, darkDelay = 3;   // seconds until any finger but the first shows, and until it gets dark around it

// When the kitchen shows its own finger, which points at money, the hint disappears.
void GameSoftGuideManager::InitImmediately() {
    Keep(GameEventDispatcher::Listen([this](const StartShowGoldFingerHelpEvent&) { StopShow(); }));
}

void GameSoftGuideManager::OnGameStart(LevelCollection& begun) {
    level.reset();
    if (begun.SceneFsmGame && begun.LevelId <= GameConfigManager::Instance().GlobalConfig.GameSoftGuideLimitLevel)
        level = begun.SceneFsmGame->lvCollection;
    paused = false;
    isFirst = true;
    time = 0;
}

void GameSoftGuideManager::OnGameEnd() {
    Pause();
    level.reset();
}

void GameSoftGuideManager::Pause() {
    paused = true;
    StopShow();
}

void GameSoftGuideManager::Step() {
    std::shared_ptr<LevelCollection> now = level.lock();
    if (!now || !now->DeskCtr) return;
    bool guideRuns = GameGuideManager::Instance().IsRunning();   // a guide has a finger and a mask of its own
    bool over = hint.area && (guideRuns || !hint.guest || !hint.guest->CanProvideFood());
    if (over || !Input::Instance().Touches().empty()) return StopShow();
    if (paused || guideRuns) return;
    time += Clock::Instance().Delta();
    if (!hint.area) {
        if (!isFirst && time < fingerDelay) return;
        time = 0;
        hint = Find();
        if (!hint.area) return;
        isFirst = false;
    }
    // In each frame: if the window's shape changes, the kitchen moves below them.
    if (!now->GameUICtr) return;
    now->GameUICtr->ShowGuideArrow(hint.area, hint.guest.Get());
    if (time >= darkDelay) now->GameUICtr->ShowGuideMask(hint.area, hint.guest.Get());
}

void GameSoftGuideManager::StopShow() {
    hint = {};
    time = 0;
    if (std::shared_ptr<LevelCollection> now = level.lock(); now && now->GameUICtr) now->GameUICtr->StopGuideShow();
}

// Looks for something ready that a guest is waiting for. While a stove is working there is no hint: the player is busy.
GameSoftGuideManager::Hint GameSoftGuideManager::Find() const {
    const LevelCollection& now = *level.lock();
    const DeskController& desk = *now.DeskCtr;
    const MasterComponent* chef = MasterComponent::Instance();
    auto cooks = [](const CookComponent* cook) { return cook->IsUnlock && cook->IsWork(); };
    if (desk.IsShowGoldFinger() || !chef || std::ranges::any_of(desk.CookComponents, cooks)) return {};
    for (const std::shared_ptr<Customer>& guest : now.CustomerMgr->CustomerBornList) {
        if (!guest->CanProvideFood() || !guest->OrderController->IsShowFood()) continue;
        auto wanted = guest->OrderController->GetDemandFoods();
        for (const GameSoftGuideConfig& row : GGConfigManager::Instance().Tables().SoftGuides) {
            if (std::ranges::find(wanted, row.NeedFoodId, &FoodConfig::Id) == wanted.end()) continue;
            for (size_t i = 0; i < row.CheckArea.size(); ++i) {
                int area = row.CheckArea[i];
                if (desk.HaveArea(area) ? desk.IsAreaHaveFood(area, row.CheckFoodId) : chef->HandHaveFood(area, row.CheckFoodId))
                    return {*guest, row.PointArea[i]};
            }
        }
    }
    return {};
}
