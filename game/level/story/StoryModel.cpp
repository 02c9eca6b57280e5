/*
 * Reads the story tables, cuts their rows into groups that end at a reward, and keeps the
 * collected points directly in the player's save.
 */
#include "game/level/story/StoryModel.h"

#include "game/config/ConfigFile.h"
#include "game/core/FindRow.h"
#include "game/save/StorageCook.h"

void StoryModel::InitConfigs() {
    std::unique_ptr<::StoryConfigs> read = ConfigFile("Configs/CommonConfig/Story").Read<::StoryConfigs>();
    // A failed read leaves the tables from an earlier load as they were.
    if (!read) return;
    StoryConfigs = std::move(*read);
    StoryConfigNews.clear();
    ::StoryConfigs group;
    for (const StoryDataConfig& row : StoryConfigs.StoryData) {
        group.StoryData.push_back(row);
        // RewardTypes 0, 0, 1, 0, 2 give a group of three and one of two. The exchange empties
        // `group` for the next; rows after the last reward join no group.
        if (row.RewardType != 0) StoryConfigNews.push_back(std::exchange(group, {}));
    }
}

const StoryDataConfig* StoryModel::FindStoryDataConfig(int id) const {
    return FindRow(StoryConfigs.StoryData, id, &StoryDataConfig::Id);
}

RewardList StoryModel::RewardsOf(const StoryDataConfig& row) {
    return CommonUtils::RewardsOf({{row.Reward1_ID, row.Reward1_Num},
                                   {row.Reward2_ID, row.Reward2_Num},
                                   {row.Reward3_ID, row.Reward3_Num},
                                   {row.Reward4_ID, row.Reward4_Num}});
}

bool StoryModel::AddStoryPoint(int count) {
    if (count < 1) return false;
    PlayerSave().StoryPoint += count;
    return true;
}

void StoryModel::ResetStoryPoint() { PlayerSave().StoryPoint = 0; }
