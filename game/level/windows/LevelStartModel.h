// What the player learns and chooses before a level.
#pragma once

#include "engine/core/Ref.h"
#include "game/level/windows/BoostModel.h"

#include <memory>
#include <string>
#include <vector>

class ActivityLevelInterface;
class LevelModel;
class Node;
struct CopyConfig;
struct GoaldataConfig;

// A goal or limit of the level, and its amount.
struct TargetModel {
    const GoaldataConfig* StaticData;
    int Count;

    static std::string NameOf(const GoaldataConfig& goal, bool broken);   // "No burnt food", or what has happened: "Burnt food"
    bool HasNumber() const;                          // false if the text says it all: "Nothing burns"
    bool IsForbidden() const;                        // what its icon shows must not happen
    // Coins look as they do in that world, or as the levels' event shows them.
    static std::string IconOf(const GoaldataConfig& goal, int worldId, const ActivityLevelInterface& levels);
    static std::vector<TargetModel> Of(const CopyConfig& level);   // the goal, then the limit if there is one
};

class LevelStartModel {
public:
    LevelStartModel(std::shared_ptr<LevelModel> level, const ActivityLevelInterface& levels);   // `levels`: ActivityUtils::LevelsOf
    void Refresh();                                  // counts the boosts again
    std::vector<Ref<Node>> ShowTargets(Node& row, int worldId) const;   // adds a cell to `row` for each, and returns the cells
    static std::vector<BoostModel> Offers();         // the boosts offered before a level
    // False for boosts that bring coins, if the levels neither ask for coins nor pay them.
    static bool Helps(BoostTypeEnum boost, const CopyConfig& level, const ActivityLevelInterface& levels);

    std::shared_ptr<LevelModel> TheLevelModel;
    int LevelIdx = 0;                                // the level's id; in a feast, its number there
    std::vector<BoostModel> Boosts;                  // in the order of their slots, but only those that help
    std::vector<int> Suggested;                      // by boost id
    std::vector<TargetModel> Targets;

private:
    const ActivityLevelInterface& levels;
};
