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
    // False when it does not begin: outside a restaurant, under a guide, while another one is played, or when it has no steps.
    bool StartStory(const PlotConfigs& plot, std::function<void()> done = {});
    bool StartStory(int id);
    bool StartNextStory(std::function<void()> done = {});   // before the level that he is about to play; false: he has heard it, or there is none
    void TellFirst(std::function<void()> then);             // the same for who comes into a restaurant to play, and then he does
    void StoryEnd(bool told = true);                        // the player skips the rest; or the scene was broken off, and comes again
    void OnStepEnd();                                       // he has read the line
    bool IsRunning() const { return running; }
    int GetCurStoryId() const { return running ? plot.Id : -1; }
    bool IsWalking() const;                                 // whose line it is has not arrived yet

    bool IsStoryFinished(int id) const;
    void SaveStoryToFinished(int id);
    void SendReward(int storyDataId);                       // and then the scene is over

    bool DebugSkipAll = false;

private:
    void BeginStep(const PlotDataConfig& next);
    void Act(const PlotDataConfig& part);
    void Rest(bool sendAway);                               // who acted stands by again
    void Say();

    PlotConfigs plot;                                       // copies: the tables may be read anew
    PlotDataConfig step;
    std::function<void()> ended;
    bool running = false;
    std::map<std::string, Ref<DiningNPC>> people;           // who came into the hall for this scene
    Ref<DiningNPC> actor;
};
