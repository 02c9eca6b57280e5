// Tables of events with levels of their own: the guests of each level, and the upgrades of its kitchen.
#pragma once

#include "game/config/MapTables.h"

class TableReader;

struct ChallengeLevels {
    std::vector<TimelineConfig> TimelineConfigs;                          // by the challenge's own level
    // One map for each level: "activityLevelId", and for each upgrade item's id the item's level there.
    std::vector<OrderedMap<std::string, int>> ActivityUpgradeConfigs;
    void ReadLevels(TableReader& file);

    // The row with the level's id, or else the one at its position, from 1; null beyond the last.
    const OrderedMap<std::string, int>* GetUpgradeConfigByActivityLevelId(int activityLevelId) const;
    const TimelineConfig* GetTimeLineConfigByActivityLevelId(int activityLevelId) const;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const;        // 0 if the tables don't say
};

// The row at this position, counted from 1; null if there is none.
template <class Row>
const Row* RowAtPosition(const std::vector<Row>& rows, int place) {
    return place >= 1 && place <= std::ssize(rows) ? &rows[static_cast<size_t>(place - 1)] : nullptr;
}

// The row with this id. Looks at that position first.
template <class Row, class IdOf>
const Row* RowWithId(const std::vector<Row>& rows, int id, IdOf idOf) {
    if (const Row* there = RowAtPosition(rows, id); there && idOf(*there) == id) return there;
    for (const Row& row : rows)
        if (idOf(row) == id) return &row;
    return nullptr;
}
