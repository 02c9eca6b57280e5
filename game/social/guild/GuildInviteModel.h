// Invitations for players without a guild. Fetched when the lobby appears, and shown when it is their turn there. Also fetched and shown
// while the player stays in the lobby and does nothing.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>

class GuildInviteModel : public Manager<GuildInviteModel> {
public:
    void Fetch(std::function<void()> done = {});
    bool Show();                                             // false if there is none
    void Clear() { name.clear(); }

private:
    void Created() override;
    void Answer(uint64_t guild, bool agree, bool again = false);

    uint64_t gid = 0;
    std::string name;                                        // empty: no invitation
    int idle = 0;                                            // seconds in which nothing has happened in the lobby
};
