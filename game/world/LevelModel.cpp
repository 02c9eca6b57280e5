/*
 * Works out how a level and its key look on the world map, from the state of its round and the
 * save. FirstLevelIdInThisRound must be set before the update, or a round that comes next shows no
 * key box.
 */
#include "game/world/LevelModel.h"

#include "game/config/MapTables.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "game/world/RoundModel.h"

int LevelModel::Idx() const { return StaticData() ? StaticData()->LevelId : 0; }

void LevelModel::UpdateFromStorage(RoundState round) {
    if (!StaticData()) return;
    int id = Idx();
    auto become = [this](::LevelState level, ::KeyState key) {
        LevelState = level;
        KeyState = key;
    };
    // Checked before the round, so a level that is offered again shows even where its round would
    // hide it.
    if (CommonUtils::IsReunlockLevel(id)) return become(LevelState::Reunlock, KeyState::Get);
    if (round == RoundState::Locked) return become(LevelState::Hide, KeyState::Hide);
    if (round == RoundState::NextUnlock) return become(id == FirstLevelIdInThisRound ? LevelState::KeyBox : LevelState::Hide, KeyState::Hide);

    const std::string& mapId = StaticData()->MapId;
    const auto* map = PlayerSave().UpgradeData.MapUpgradeData.Find(mapId);
    const auto* result = map ? map->LevelResults.Find(std::to_string(id)) : nullptr;
    if (result && result->Success) return become(LevelState::StarFull, KeyState::Get);
    // A saved result without Success keeps the level open, even when it isn't the next one to
    // play.
    bool next = result || id == ClientMgr::Instance().GetCurrLevelIdByMapId(CommonUtils::StringToInt(mapId));
    if (next) become(LevelState::Normal, KeyState::Normal);
    else become(LevelState::Locked, KeyState::Hide);
}
