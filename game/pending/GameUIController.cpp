/*
 * Opens no window and returns null, so a level runs without this display. The event, progress,
 * boost and guide methods have no effect, and the position getters give a default Vec2. Two
 * methods still give the caller something to go on: FlySmallFoodEffect calls done at once, and
 * TryWaringBeforeFailing returns false.
 */
#include "game/level/windows/GameUIController.h"

GameUIController* GameUIController::Open(LevelCollection&) { return nullptr; }

void GameUIController::Tick(float) {}

void GameUIController::Pause() {}

void GameUIController::Resume() {}

void GameUIController::ResetByGame() {}

void GameUIController::OnPrivideFood(Customer&) {}

void GameUIController::OnCombo(Customer&, int) {}

void GameUIController::OnOrderFinish(Customer&) {}

void GameUIController::OnCollectGold(Customer&) {}

void GameUIController::SetProgressValue(int) {}

void GameUIController::ActionWhenCustomerWalkIn(int) {}

void GameUIController::SetComboCount(int) {}

void GameUIController::SetComboProgressValue(float) {}

void GameUIController::UseHappyCandy() {}

void GameUIController::FlySmallFoodEffect(Vec2, std::function<void()> done) {
    // Without this call, whatever waits for the effect to end would not go on.
    if (done) done();
}

void GameUIController::UseSkates() {}

void GameUIController::ReturnMysticalFood() {}

void GameUIController::RefreshFoodBoostUI() {}

void GameUIController::RefreshComboBar() {}

void GameUIController::RefreshBoostIconVisible() {}

// The same default as the other position getters, so effects aimed at different groups all get one
// point.
Vec2 GameUIController::GetLimitPos() const { return {}; }

Vec2 GameUIController::GetLimitAchievePos() const { return {}; }

Vec2 GameUIController::GetLimitAchieveIconPos() const { return {}; }

Vec2 GameUIController::GetMainTargetGroupPos() const { return {}; }

Vec2 GameUIController::GetMainTargetGroupIconPos() const { return {}; }

Vec2 GameUIController::GetResidualCustomerGroupPos() const { return {}; }

Vec2 GameUIController::GetTimerGroupPos() const { return {}; }

void GameUIController::ShowGuideArrow(int, Customer*) {}

void GameUIController::ShowGuideMask(int, Customer*) {}

void GameUIController::StopGuideShow() {}

// Neither callback is called, so a caller has to act on the false result and not wait for one of
// them.
bool GameUIController::TryWaringBeforeFailing(LevelCollection&, std::function<void()>, std::function<void()>, bool) {
    return false;
}
