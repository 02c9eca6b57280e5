#include "game/config/DiningNavConfig.h"

COLUMNS(NPCmoveHungConfig, ID, hungName, backHung, modelleading, AnimationId, eventType, eventParameter1, eventParameter2,
        eventParameter3)
COLUMNS(NPCMoveConfig, ID, moveSet, playerMoveSet, SpeciallyNPC)
COLUMNS(NPCplayerConfig, ID, startPosition, overPosition, animation, playtime, nextAnimationId, foodHungPath, foodHungName)

template <class Row, class Key>
static const Row* Last(const std::vector<Row>& rows, auto Row::*column, const Key& key) {
    auto found = std::find_if(rows.rbegin(), rows.rend(), [&](const Row& row) { return row.*column == key; });
    return found == rows.rend() ? nullptr : &*found;
}

const NPCmoveHungConfig* DiningNavConfig::GetHungCfg(int id) const { return Last(npcmovehungconfig, &NPCmoveHungConfig::ID, id); }
const NPCmoveHungConfig* DiningNavConfig::GetHungCfgByName(std::string_view name) const {
    return Last(npcmovehungconfig, &NPCmoveHungConfig::hungName, name);
}
const NPCplayerConfig* DiningNavConfig::GetPlayerCfg(int id) const { return Last(npcplayerconfig, &NPCplayerConfig::ID, id); }
const NPCMoveConfig* DiningNavConfig::GetMoveCfg(int id) const { return Last(npcmoveconfig, &NPCMoveConfig::ID, id); }
