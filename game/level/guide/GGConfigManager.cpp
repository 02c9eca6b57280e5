/*
 * Loads the guide tables when they are first needed and looks up hint offsets in them.
 */
#include "game/level/guide/GGConfigManager.h"

#include "game/config/ConfigFile.h"
#include "game/config/GameGuideTables.h"
#include "game/core/FindRow.h"

void GGConfigManager::ReadData() {
    if (std::unique_ptr<GameGuideTables> read = ConfigFile("Configs/GuideConfig/gameguide").Read<GameGuideTables>()) tables = std::move(read);
}

const GameGuideTables& GGConfigManager::Tables() {
    if (!tables) ReadData();
    // After a failed first read an empty set stands in, so the reference is valid and later calls
    // don't try the file again.
    if (!tables) tables = std::make_shared<GameGuideTables>();
    return *tables;
}

Vec2 GGConfigManager::GetSoftGuidePointOffset(int areaId) {
    const GameSoftGuideOffsetConfig* row = FindRow(Tables().SoftGuideOffsets, areaId, &GameSoftGuideOffsetConfig::AreaId);
    return row ? Vec2{static_cast<float>(row->PointOffset[0]), static_cast<float>(row->PointOffset[1])} : Vec2{};
}
