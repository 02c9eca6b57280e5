// What others show of guilds.
#pragma once

#include "engine/core/Manager.h"

class GuildHelper : public Manager<GuildHelper> {
public:
    void EnterGuild(int tab = -1);                           // opens it, or the list of those to join
    void SetRole(Node& parent, const std::string& dress);    // a member's figure, as soon as it can be made
    void ReleaseRole(Node& parent);
    int64_t GetAssistantEndTime(int64_t start) const;        // seconds; until then a helper who came at `start` rests
    void ShowErrorTip(int code);                             // of a call to the guild's server
};
