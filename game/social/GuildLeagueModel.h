// How the guilds stand against one another.
#pragma once

#include "engine/core/Manager.h"

class LevelResult;

class GuildLeagueModel : public Manager<GuildLeagueModel> {
public:
    void GetBaseInfo();
    void SendInfo(const LevelResult& result);                // a level counts for the guild's task
};
