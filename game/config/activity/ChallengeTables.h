// What the two challenges with levels of their own have in common: their guests, and how good the kitchen is.
#pragma once

#include "game/config/MapTables.h"

class TableReader;

struct ChallengeLevels {
    std::vector<TimelineConfig> TimelineConfigs;                          // by the challenge's own level
    // Of each level "activityLevelId", and under the id of an upgrade item the level that it has there.
    std::vector<OrderedMap<std::string, int>> ActivityUpgradeConfigs;
    void ReadLevels(TableReader& file);

    // Rows stand in the order of their levels, from 1 on. For a level without one it is the row in its place; null beyond the last.
    const OrderedMap<std::string, int>* GetUpgradeConfigByActivityLevelId(int activityLevelId) const;
    const TimelineConfig* GetTimeLineConfigByActivityLevelId(int activityLevelId) const;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const;        // 0 where nothing is said
};

// The row in this place, from 1 on; null when there is none.
template <class Row>
const Row* RowInPlace(const std::vector<Row>& rows, int place) {
    return place >= 1 && place <= std::ssize(rows) ? &rows[static_cast<size_t>(place - 1)] : nullptr;
}

// The row with this id, which is looked for in its place first.
template <class Row, class IdOf>
const Row* RowWithId(const std::vector<Row>& rows, int id, IdOf idOf) {
    if (const Row* there = RowInPlace(rows, id); there && idOf(*there) == id) return there;
    for (const Row& row : rows)
        if (idOf(row) == id) return &row;
    return nullptr;
}
