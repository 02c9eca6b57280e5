#include "game/config/DiningNavConfig.h"

#include "game/core/FindRow.h"

COLUMNS(NPCmoveHungConfig, ID, hungName, backHung, modelleading, AnimationId, eventType, eventParameter1, eventParameter2,
        eventParameter3)
COLUMNS(NPCMoveConfig, ID, moveSet, playerMoveSet, SpeciallyNPC)
COLUMNS(NPCplayerConfig, ID, startPosition, overPosition, animation, playtime, nextAnimationId, foodHungPath, foodHungName)

const NPCmoveHungConfig* DiningNavConfig::GetHungCfg(int id) const {
    return LastRow(npcmovehungconfig, [id](auto& row) { return row.ID == id; });
}
const NPCmoveHungConfig* DiningNavConfig::GetHungCfgByName(std::string_view name) const {
    return LastRow(npcmovehungconfig, [name](auto& row) { return row.hungName == name; });
}
const NPCplayerConfig* DiningNavConfig::GetPlayerCfg(int id) const {
    return LastRow(npcplayerconfig, [id](auto& row) { return row.ID == id; });
}
