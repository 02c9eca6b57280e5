// Where guests may walk in a restaurant's dining hall, and what they do on the way.
#pragma once

#include "engine/core/Columns.h"

#include <string>
#include <string_view>
#include <vector>

enum class WayPointEventType { OpenDoor = 1, Clip = 2 };

struct NPCmoveHungConfig {                         // a waypoint
    int ID = 0;
    std::string hungName;                          // its node below "NPCMoveSeat"
    int backHung = 0;                              // 1: guests who come from another place may start here
    int modelleading = 0;                          // guests who stand here look 1 left, 2 right; otherwise as before
    std::vector<int> AnimationId;                  // actions, one at random; a negative one is none
    int eventType = 0;                             // a WayPointEventType, or nothing
    std::string eventParameter1;                   // Clip: the node whose picture covers the guest
    std::string eventParameter2, eventParameter3;  // not used
    ColumnList Columns() const;
};

struct NPCMoveConfig {                             // a path
    int ID = 0;                                    // 1 or more
    std::vector<int> moveSet;                      // its waypoints
    std::vector<int> playerMoveSet;                // the waypoints at which the guest acts
    std::string SpeciallyNPC;                      // the only figure that uses this path; empty: all others
    ColumnList Columns() const;
};

struct NPCplayerConfig {                           // an action
    int ID = 0;
    int startPosition = 0, overPosition = 0;       // the waypoints where it begins and ends
    std::string animation;
    int playtime = 0;                              // seconds, looping; 0 = once
    int nextAnimationId = 0;                       // the next action, if one has this id
    std::string foodHungPath, foodHungName;        // food shown during it: parent node, and children separated by "&"
    ColumnList Columns() const;
};

struct DiningNavConfig {
    std::vector<NPCmoveHungConfig> npcmovehungconfig;
    std::vector<NPCplayerConfig> npcplayerconfig;
    std::vector<NPCMoveConfig> npcmoveconfig;

    // Null if there is none. If several have the same id or name, the last one counts.
    const NPCmoveHungConfig* GetHungCfg(int id) const;
    const NPCmoveHungConfig* GetHungCfgByName(std::string_view name) const;
    const NPCplayerConfig* GetPlayerCfg(int id) const;
};
