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
    // Coins look as they do in that world, or if `event` is given, as that event shows them.
    static std::string IconOf(const GoaldataConfig& goal, int worldId, const ActivityLevelInterface* event);
    static std::vector<TargetModel> Of(const CopyConfig& level);   // the goal, then the limit if there is one
    // Adds a cell to `row` for each, and returns the cells.
    static std::vector<Ref<Node>> ShowAll(const std::vector<TargetModel>& targets, Node& row, int worldId,
                                          const ActivityLevelInterface* event = nullptr);
};

class LevelStartModel {
public:
    // `event`: the one that the level belongs to; null for an ordinary level.
    explicit LevelStartModel(std::shared_ptr<LevelModel> level, const ActivityLevelInterface* event = nullptr);
    void Refresh();                                  // counts the boosts again
    static std::vector<BoostModel> Offers(bool isActivityLevel = false);   // the boosts offered before a level
    // False for boosts that bring coins, if the event neither asks for coins nor pays them.
    static bool Helps(BoostTypeEnum boost, const CopyConfig& level, const ActivityLevelInterface* event);
    static std::vector<int> SuggestedFor(const CopyConfig& level, const ActivityLevelInterface* event);   // ids of the most helpful boosts

    std::shared_ptr<LevelModel> TheLevelModel;
    int LevelIdx = 0;                                // the level's id; in a feast, its number there
    std::vector<BoostModel> Boosts;                  // in the order of their slots: three, in events up to four, but only those that help
    std::vector<int> Suggested;                      // by boost id
    std::vector<TargetModel> Targets;
    bool TakesFreeBoosts;                            // those from a winning streak
};
