#include "game/world/RoundModel.h"

#include "game/config/LevelTables.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"

RoundModel::RoundModel(const RoundConfig& config) : StaticData(&config) { UpdateFromStorage(); }

void RoundModel::UpdateFromStorage() {
    int highest = ClientMgr::Instance().MaxRoundId();
    ThisRoundState = StaticData->Id <= highest ? RoundState::Unlock : StaticData->Id == highest + 1 ? RoundState::NextUnlock : RoundState::Locked;
    for (const std::shared_ptr<LevelModel>& level : Levels) level->UpdateFromStorage(ThisRoundState);
}
