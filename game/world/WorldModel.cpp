#include "game/world/WorldModel.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/RestaurantModel.h"
#include "game/world/RoundModel.h"

template <class List, class Fits>
static auto* First(const List& list, Fits fits) {
    auto found = std::ranges::find_if(list, fits);
    return found == list.end() ? nullptr : found->get();
}

WorldModel::WorldModel(const WorldConfig& config) : StaticData(&config) {
    for (const WorldMapConfig& map : config.MapConfigs) {
        // A restaurant with incomplete tables is left out, so that the others can be played.
        if (auto restaurant = RestaurantModel::Make(map)) {
            Levels.insert(Levels.end(), restaurant->Levels.begin(), restaurant->Levels.end());
            Restaurants.push_back(std::move(restaurant));
        }
    }
    const GameConfigManager& tables = GameConfigManager::Instance();
    for (const RoundConfig& round : tables.RoundConfigs)
        if (round.WorldId == config.WorldId) Rounds.push_back(std::make_shared<RoundModel>(round));
    for (const std::shared_ptr<RestaurantModel>& restaurant : Restaurants) {
        KeyCountToNextWorld += restaurant->ProduceKeyCount;
        restaurant->Init(GetRestaurantModelById(restaurant->StaticData->MapId - 1));
    }
    for (const MapConfig& map : tables.MapConfigs) {
        if (map.WorldId != config.WorldId) continue;
        WorldPartModel& part = WorldParts.emplace_back(&map);
        std::ranges::copy_if(Levels, std::back_inserter(part.Levels),
                             [&](auto& level) { return CommonUtils::StringToInt(level->StaticData()->MapId) == map.Id; });
    }
}

bool WorldModel::Exists(int worldId) {
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    return world && !world->MapConfigs.empty();
}

// The journey costs as many keys as the last restaurant before that world gives.
Fare WorldModel::FareTo(int worldId) {
    const MapConfig* last = GameConfigManager::Instance().GetMapconfig(WorldConfigManager::Instance().GetLastMapID(worldId - 1));
    if (!last) return {};
    bool counts = ClientMgr::Instance().IsUnlock(last->Id);
    return {counts, counts ? KeyModel::Instance().KeyCount() : 0, last->LevelCount};
}

void WorldModel::Track(const std::shared_ptr<LevelModel>& level) {
    RoundModel* round = GetRoundModelByRoundId(CommonUtils::GetRoundIdByLevelId(level->Idx()));
    if (!round || std::ranges::find(round->Levels, level) != round->Levels.end()) return;
    level->FirstLevelIdInThisRound = CommonUtils::GetFirstLevelIdInRound(round->StaticData->Id);
    round->Levels.push_back(level);
}

void WorldModel::UpdateFromStorage() {
    for (const std::shared_ptr<RoundModel>& round : Rounds) round->UpdateFromStorage();
}

LevelModel* WorldModel::GetLevelModel(int levelId) const {
    return First(Levels, [&](auto& level) { return level->Idx() == levelId; });
}

RestaurantModel* WorldModel::GetRestaurantModelById(int mapId) const {
    return First(Restaurants, [&](auto& restaurant) { return restaurant->StaticData->MapId == mapId; });
}

RoundModel* WorldModel::GetRoundModelByLevelIdx(int levelId) const {
    RoundModel* last = nullptr;
    for (const std::shared_ptr<RoundModel>& round : Rounds)
        if (First(round->Levels, [&](auto& level) { return level->Idx() == levelId; })) last = round.get();
    return last;
}

RoundModel* WorldModel::GetRoundModelByRoundId(int roundId) const {
    return First(Rounds, [&](auto& round) { return round->StaticData->Id == roundId; });
}

template <class Fits>
int WorldModel::FirstUnlocked(Fits fits) const {
    for (const std::shared_ptr<RoundModel>& round : Rounds) {
        if (round->ThisRoundState != RoundState::Unlock) continue;
        if (const LevelModel* level = First(round->Levels, fits)) return level->Idx();
    }
    return -1;
}

int WorldModel::GetRecommendedNextLevel() const {
    auto in = [](LevelState state) { return [state](const std::shared_ptr<LevelModel>& level) { return level->LevelState == state; }; };
    int next = FirstUnlocked(in(LevelState::Normal));
    if (next == -1) next = GetFistKeyInCurrWorld();
    for (LevelState state : {LevelState::Star1, LevelState::Star2, LevelState::Reunlock})
        if (next == -1) next = FirstUnlocked(in(state));
    return next;
}

int WorldModel::GetFistKeyInCurrWorld() const {
    return FirstUnlocked([](const std::shared_ptr<LevelModel>& level) { return level->KeyState == KeyState::Normal; });
}

// Offers one level again, from the first block of ten levels that has two with all their stars and none on offer. The level just won
// counts as one with all its stars, and is no longer on offer itself.
void WorldModel::CreateReunlockLevel(int levelId) {
    constexpr size_t block = 10;
    for (size_t from = 0; from + block <= Levels.size(); from += block) {
        std::span levels(Levels.data() + from, block);
        auto offered = [&](auto& level) { return level->LevelState == LevelState::Reunlock && level->Idx() != levelId; };
        if (std::ranges::any_of(levels, offered)) continue;
        std::vector<int> starred;
        bool holdsWon = false, wonIsStarred = false;
        for (const std::shared_ptr<LevelModel>& level : levels) {
            bool full = level->LevelState == LevelState::StarFull;
            if (full) starred.push_back(level->Idx());
            if (level->Idx() == levelId) {
                holdsWon = true;
                wonIsStarred = full;
            }
        }
        size_t count = starred.size() + (holdsWon && !wonIsStarred);
        if (count < 2) continue;
        int chosen = starred[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(starred.size())))];
        Log::Info("Level {} is offered once more", chosen);
        SaveReunlockLevel(chosen, true);
        SaveReunlockLevel(levelId, false);
        return;
    }
}

void WorldModel::SaveReunlockLevel(int levelId, bool offered) {
    auto& list = PlayerSave().ReunlockLevelIds;
    std::string id = std::to_string(levelId);
    if (list.Contains(id) == offered) return;
    if (offered) list.Add(id);
    else list.Remove(id);
}
