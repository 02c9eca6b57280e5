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

// What wins the level or loses it, and how much of that.
struct TargetModel {
    const GoaldataConfig* StaticData;
    int Count;

    static std::string NameOf(const GoaldataConfig& goal, bool broken);   // "No burnt food", or what has happened: "Burnt food"
    bool HasNumber() const;                          // not where the words say it all: "Nothing burns"
    // Coins look as they do in that world, or as the event shows them whose level it is.
    static std::string IconOf(const GoaldataConfig& goal, int worldId, const ActivityLevelInterface* event);
    static std::vector<TargetModel> Of(const CopyConfig& level);   // the goal, then the limit if there is one
    // A cell for each; returns them.
    static std::vector<Ref<Node>> ShowAll(const std::vector<TargetModel>& targets, Node& row, int worldId,
                                          const ActivityLevelInterface* event = nullptr);
};

class LevelStartModel {
public:
    // `event`: whose level it is; null for an ordinary one.
    explicit LevelStartModel(std::shared_ptr<LevelModel> level, const ActivityLevelInterface* event = nullptr);
    void Refresh();                                  // counts the boosts again
    static std::vector<BoostModel> Offers(bool isActivityLevel = false);   // the boosts that a level is begun with
    // More coins help nobody where an event neither asks for them nor pays them.
    static bool Helps(BoostTypeEnum boost, const CopyConfig& level, const ActivityLevelInterface* event);
    static std::vector<int> SuggestedFor(const CopyConfig& level, const ActivityLevelInterface* event);   // the ids of those that help most

    std::shared_ptr<LevelModel> TheLevelModel;
    int LevelIdx = 0;                                // its id; in a feast its number there
    std::vector<BoostModel> Boosts;                  // in the order of their places: three, in events one more; those that help
    std::vector<int> Suggested;                      // by boost id
    std::vector<TargetModel> Targets;
    bool TakesFreeBoosts;                            // a winning streak brings some
};
