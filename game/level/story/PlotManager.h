// Plays a scene of the story between two levels: the chef and people in the dining hall act, and say their lines in PlotDialogue.
//
//     PlotManager::Instance().StartStory(1);
#pragma once

#include "engine/core/Manager.h"
#include "game/config/StoryTables.h"

#include <map>

class DiningNPC;

class PlotManager : public Manager<PlotManager> {
public:
    // False if it doesn't start: outside a restaurant, during a guide or another scene, or if it has no steps.
    bool StartStory(const PlotConfigs& plot, std::function<void()> done = {});
    bool StartStory(int id);
    bool StartNextStory(std::function<void()> done = {});   // the scene before the next level, if not yet seen; false if none begins
    void StartStoryThen(std::function<void()> then);        // the same on entering a restaurant to play; `then` starts the level
    void StoryEnd(bool finished = true);                    // ends the scene; without `finished` it was interrupted and will come again
    void OnStepEnd();                                       // the player has read the line and tapped
    bool IsRunning() const { return running; }
    int GetCurStoryId() const { return running ? plot.Id : -1; }
    bool IsWalking() const;                                 // the speaker hasn't arrived yet

    bool IsStoryFinished(int id) const;
    void SaveStoryToFinished(int id);
    void SendReward(int storyDataId);                       // gives the rewards of a row of StoryModel, then ends the scene

    bool DebugSkipAll = false;

private:
    void BeginStep(const PlotDataConfig& next);
    void Act(const PlotDataConfig& part);
    void StopActing(bool sendAway);                         // the speaker stands by again, or leaves
    void Say();

    PlotConfigs plot;                                       // copies, because the tables may be reloaded
    PlotDataConfig step;
    std::function<void()> ended;
    bool running = false;
    std::map<std::string, Ref<DiningNPC>> people;           // people who came into the hall for this scene
    Ref<DiningNPC> actor;
};
