// Boosts that were chosen for a game of the tournament. They leave the stock when it begins, or in its pause, and are given back at the
// next start if the program ends during the game.
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/config/ItemTables.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"

namespace {

class BoostsAtStake : public Manager<BoostsAtStake>, public LevelPartInterface {
public:
    static void GiveBack() {
        if (Taken().Empty()) return;
        for (int boost : Taken()) StoreUIModel::Instance().AddBoost(static_cast<BoostTypeEnum>(boost), 1, {ItemChangeReason::PlayLevel});
        Taken().Clear();
        StorageManager::Instance().SaveToLocal();
    }

    bool AlsoInEvents() const override { return true; }
    bool TakesPart(const LevelCollection& level) const override {
        return !level.IsOrdinary() && level.ActivityType == Tournament().ActivityType();
    }
    void OnBoostsTaken(LevelCollection& level) override {
        Taken().Clear();
        for (BoostTypeEnum boost : level.LevelResult->BoostsInUse()) Taken().Add(static_cast<int>(boost));
    }
    void SaveResult(LevelCollection&) override { Taken().Clear(); }
    void OnLevelLost(LevelCollection&, bool) override { Taken().Clear(); }

private:
    static SavedList<int>& Taken() { return PlayerSave().ActivityDataNew.BoostsAtStake; }
};
LEVEL_PART(BoostsAtStake, 1)

}  // namespace

CHECK_STEP(TheFirstCheck) {
    BoostsAtStake::GiveBack();
    return false;
}
