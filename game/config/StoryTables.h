// The dialogue scenes of the story, and the rewards for story points. StoryModel and PlotConfigManager read them.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

struct PlotDataConfig {                              // one step of a scene
    int plotPartId = 0;                              // the scene
    int plotId = 0, nextPlotId = 0;                  // the step, and the next one; below 0 the scene ends
    int levelId = 0;                                 // the scene's level
    int rolesType = 0;                               // who speaks: 1 the cook, 2 the assistant, else `roles`
    std::string roles;
    std::string rolesName;                           // text key
    std::string rolesInText;                         // the figure, below "Character/"; empty: none
    int rolesNameposition = 0;                       // 0 left, else right
    std::string npcAnimation, standbyAnimation;      // during the step, and after it
    int animationTime = 0;                           // 0: npcAnimation is repeated
    std::string outputText;                          // text key; {0} is the player's character
    int destroyRoles = 0;                            // 1: the figure walks into the dining hall afterwards
    int rolesModelType = 0, reward_ID = 0;           // not used
    std::vector<int> path;                           // waypoints by which `roles` comes in; empty: nobody walks
    ColumnList Columns() const;
};

struct PlotConfigs {                                 // a scene
    int Id = 0;
    std::vector<PlotDataConfig> plotDataConfigs;     // its steps; it begins with the first
    int reward_ID = 0;                               // not used
};

struct PlotTables {
    std::vector<PlotDataConfig> Configs;             // the steps of all worlds; a world that cannot be read is left out
    OrderedMap<int, PlotConfigs> Plots;              // the same steps, by scene
    void Read(TableReader& file);
};

struct StoryDataConfig {
    int Id = 0;
    int Requirement = 0;                             // points
    int RewardType = 0;                              // not 0: the last step of its group
    int Reward1_ID = 0, Reward1_Num = 0, Reward2_ID = 0, Reward2_Num = 0, Reward3_ID = 0, Reward3_Num = 0, Reward4_ID = 0,
        Reward4_Num = 0;                             // 0: no reward
    ColumnList Columns() const;
};

struct StoryConfigs {                                // all steps, or the steps of one group
    std::vector<StoryDataConfig> StoryData;
    ColumnList Columns() const;
    void Read(TableReader& file);
};
