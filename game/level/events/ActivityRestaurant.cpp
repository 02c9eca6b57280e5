/*
 * Loads the tables of an event's own restaurant on demand and answers questions about its levels
 * from them. The getters all go through Read, which keeps one Files per object and replaces it
 * once InitConfigs has raised the shared revision. A file that can't be read leaves a null
 * pointer, which the getters turn into null, an empty list or 0.
 */
#include "game/level/events/ActivityRestaurant.h"

#include "engine/core/PerRun.h"
#include "game/config/ConfigFile.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/config/activity/ChallengeTables.h"
#include "game/config/activity/HolidayTables.h"
#include "game/core/FindRow.h"

static PerRun<int> revision;

namespace {

struct EventLevels : ChallengeLevels {
    std::vector<ActivityLevelConfig> rows;
    void Read(TableReader& file) {
        file.Table("level", rows);
        file.Unique("level", rows, &ActivityLevelConfig::ActivityLevelId);
        ReadLevels(file);
    }
};

}  // namespace

struct ActivityRestaurant::Files {
    std::shared_ptr<const MapConfigSet> map;
    std::unique_ptr<const EventLevels> levels;
    std::unique_ptr<const WorldTables> worlds;
    // Points into `worlds` above, so the two must be replaced together.
    const WorldMapConfig* world = nullptr;
    int revision = 0;
};

void ActivityRestaurant::InitConfigs() { ++*revision; }

ActivityRestaurant::ActivityRestaurant(int mapId) : MapId(mapId) {}
// Defined here because unique_ptr needs the complete type Files to destroy it.
ActivityRestaurant::~ActivityRestaurant() = default;

const ActivityRestaurant::Files& ActivityRestaurant::Read() const {
    if (files && files->revision == *revision) return *files;
    // Ends the life of the old rows and of pointers to them; a map from Tables lives on while
    // somebody holds it.
    files = std::make_unique<Files>();
    // Set even if a file fails below, so a failed read isn't repeated before the next InitConfigs.
    files->revision = *revision;
    files->map = MapConfigSet::FileOf(MapId).Read<MapConfigSet>();
    files->levels = ConfigFile(fmt::format("Configs/Map{}ActivityConfig/mapconfigs", MapId)).Read<EventLevels>();
    files->worlds = ConfigFile(fmt::format("Configs/World{}Config/world", WorldId)).Read<WorldTables>();
    if (files->worlds)
        for (const WorldConfig& world : files->worlds->WorldConfigs)
            if (!files->world) files->world = world.GetMap(MapId);
    return *files;
}

std::shared_ptr<const MapConfigSet> ActivityRestaurant::Tables() const { return Read().map; }

const WorldMapConfig* ActivityRestaurant::World() const { return Read().world; }

const std::vector<ActivityLevelConfig>& ActivityRestaurant::Levels() const {
    // Levels returns a reference, so the empty list has to outlive the call.
    static const std::vector<ActivityLevelConfig> none;
    return Read().levels ? Read().levels->rows : none;
}

const ActivityLevelConfig* ActivityRestaurant::Level(int activityLevelId) const {
    return FindRow(Levels(), activityLevelId, &ActivityLevelConfig::ActivityLevelId);
}

int ActivityRestaurant::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    return Read().levels ? Read().levels->GetUpgradeLevel(upgradeId, activityLevelId) : 0;
}
