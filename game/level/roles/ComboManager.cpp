#include "game/level/roles/ComboManager.h"

#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/Ratio.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/GameUIController.h"

static int NextCount(int count) { return count % GameCommonConst::C_MaxComboCount + 1; }

void ComboManager::ResetByGame() {
    currentComboCount = 0;
    nextTick = nextFullTick = 0;
}

void ComboManager::AddCombo(Customer& customer) {
    currentComboCount = NextCount(currentComboCount);
    SetNextComboAndTickTime(true);
    GameEventDispatcher::Dispatch(ComboEvent{&customer, currentComboCount});
}

void ComboManager::SetNextComboAndTickTime(bool resetTime) {
    int next = std::max(NextCount(currentComboCount), 2);    // a full combo allows as much time as the first dish
    const ComboConfig* row = FindRow(*LevelCollection->ComboConfigs, next, &ComboConfig::Id);
    nextFullTick = row ? static_cast<float>(row->Time) : 0;
    if (LevelCollection->LevelResult->UseAddComboTimeBoost) nextFullTick *= 2;
    if (resetTime) nextTick = nextFullTick;
    GameUIController* hud = LevelCollection->GameUICtr.Get();
    if (!hud) return;
    if (nextFullTick > 0) hud->SetComboProgressValue(nextTick / nextFullTick);
    hud->SetComboCount(currentComboCount);
}

void ComboManager::Tick(float seconds) {
    if (isPause || nextTick <= 0) return;
    nextTick = std::max(nextTick - seconds, 0.0f);
    GameUIController* hud = LevelCollection->GameUICtr.Get();
    if (nextTick == 0 && currentComboCount > 0) {
        currentComboCount = 0;
        if (hud) hud->SetComboCount(0);
    }
    if (hud) hud->SetComboProgressValue(Ratio(nextTick, nextFullTick));
}
