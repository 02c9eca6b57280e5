// Where guests may walk in a restaurant's dining hall, and what they do on the way.
#pragma once

#include "engine/data/Columns.h"

#include <string>
#include <string_view>
#include <vector>

enum class WayPointEventType { OpenDoor = 1, Clip = 2 };

struct NPCmoveHungConfig {                         // a waypoint
    int ID = 0;
    std::string hungName;                          // its node below "NPCMoveSeat"
    int backHung = 0;                              // 1: who comes from elsewhere may begin here
    int modelleading = 0;                          // who stands here looks 1 left or 2 right; else as before
    std::vector<int> AnimationId;                  // actions, of which one is drawn; a negative one is none
    int eventType = 0;                             // a WayPointEventType, or nothing
    std::string eventParameter1;                   // Clip: the node whose picture covers him
    std::string eventParameter2, eventParameter3;  // not used
    ColumnList Columns() const;
};

struct NPCMoveConfig {                             // a path
    int ID = 0;                                    // 1 or more
    std::vector<int> moveSet;                      // its waypoints
    std::vector<int> playerMoveSet;                // those of them that do something with who walks here
    std::string SpeciallyNPC;                      // the one figure that has it; empty = anybody
    ColumnList Columns() const;
};

struct NPCplayerConfig {                           // an action
    int ID = 0;
    int startPosition = 0, overPosition = 0;       // the waypoints where it begins and ends
    std::string animation;
    int playtime = 0;                              // seconds, looping; 0 = once
    int nextAnimationId = 0;                       // what follows, if there is one with this id
    std::string foodHungPath, foodHungName;        // the food that is shown meanwhile: names with "&" between them
    ColumnList Columns() const;
};

struct DiningNavConfig {
    std::vector<NPCmoveHungConfig> npcmovehungconfig;
    std::vector<NPCplayerConfig> npcplayerconfig;
    std::vector<NPCMoveConfig> npcmoveconfig;

    // Null when there is none. Of several with one id or name it is the last.
    const NPCmoveHungConfig* GetHungCfg(int id) const;
    const NPCmoveHungConfig* GetHungCfgByName(std::string_view name) const;
    const NPCplayerConfig* GetPlayerCfg(int id) const;
};
