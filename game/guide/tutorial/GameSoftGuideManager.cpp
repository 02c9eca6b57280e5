#include "game/guide/tutorial/GameSoftGuideManager.h"

#include "engine/core/Clock.h"
#include "engine/ui/Input.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/guide/tutorial/GGConfigManager.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"

static constexpr float hesitates = 3, nextGuest = 0.7f, followsAlong = 0.3f;   // seconds

// The kitchen's own finger, on money, takes its place.
void GameSoftGuideManager::InitImmediately() {
    Keep(GameEventDispatcher::Listen([this](const StartShowGoldFingerHelpEvent&) { StopShow(); }));
}

void GameSoftGuideManager::OnGameStart(LevelCollection& begun) {
    level.reset();
    if (begun.SceneFsmGame && begun.LevelId <= GameConfigManager::Instance().GlobalConfig.GameSoftGuideLimitLevel)
        level = begun.SceneFsmGame->lvCollection;
    paused = false;
    time = 0;
    led = {};
    isLed = false;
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
    if (!Input::Instance().Touches().empty()) {
        if (hint) led = hint.guest;
        if (hint || Input::Instance().WentDown()) isLed = static_cast<bool>(hint);
        time = 0;
        return StopShow();
    }
    if (paused || GameGuideManager::Instance().IsRunning()) return;
    time += Clock::Instance().Delta();
    if (hint && !Holds(hint)) {
        StopShow();
        time = 0;
    }
    if (hint) return;
    Hint next = Find();
    if (!next) time = 0;                             // who has nothing to do doesn't hesitate
    if (!next || time < (!isLed ? hesitates : next.guest == led ? followsAlong : nextGuest)) return;
    time = 0;
    hint = next;
    if (now->GameUICtr) now->GameUICtr->ShowGuideArrow(hint.area, hint.guest.Get());
}

void GameSoftGuideManager::StopShow() {
    hint = {};
    if (std::shared_ptr<LevelCollection> now = level.lock(); now && now->GameUICtr) now->GameUICtr->StopGuideShow();
}

// ---- What to point at

bool GameSoftGuideManager::Holds(const Hint& found) const {
    const DeskController& desk = *level.lock()->DeskCtr;
    const Customer* guest = found.guest.Get();
    if (!guest || !guest->CanProvideFood() || !guest->OrderController->IsShowFood()) return false;
    auto wanted = guest->OrderController->GetDemandFoods();
    if (std::ranges::find(wanted, found.food, &FoodConfig::Id) == wanted.end()) return false;
    const MasterComponent* chef = MasterComponent::Instance();
    return desk.HaveArea(found.checkedArea) ? desk.IsAreaHaveFood(found.checkedArea, found.checkedFood)
                                            : chef && chef->HandHaveFood(found.checkedArea, found.checkedFood);
}

GameSoftGuideManager::Hint GameSoftGuideManager::Find() const {
    const LevelCollection& now = *level.lock();
    const DeskController& desk = *now.DeskCtr;
    const MasterComponent* chef = MasterComponent::Instance();
    if (desk.IsShowGoldFinger() || !chef || !chef->IsIdle()) return {};
    // While something cooks only what is done already is pointed at. Machines that fill themselves always work.
    bool cooks = std::ranges::any_of(desk.CookComponents, [](const CookComponent* cook) {
        return cook->IsUnlock && cook->IsWork() && cook->IsProcessRawMachine();
    });
    for (const std::shared_ptr<Customer>& guest : now.CustomerMgr->CustomerBornList)
        for (const GameSoftGuideConfig& row : GGConfigManager::Instance().Tables().SoftGuides)
            for (size_t i = 0; i < row.CheckArea.size() && (!cooks || row.CheckFoodId == row.NeedFoodId); ++i)
                if (Hint found{*guest, row.NeedFoodId, row.PointArea[i], row.CheckFoodId, row.CheckArea[i]}; Holds(found)) return found;
    return {};
}
