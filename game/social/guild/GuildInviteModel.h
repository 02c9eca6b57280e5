// An invitation into a guild, for who has none: asked for when the lobby appears, and shown when it is its turn there. Who stays in the
// lobby and does nothing hears of it there.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>

class GuildInviteModel : public Manager<GuildInviteModel> {
public:
    void Ask(std::function<void()> done = {});
    bool Show();                                             // false: there is none
    void Clear() { name.clear(); }

private:
    void Created() override;
    void Answer(uint64_t guild, bool agree, bool again = false);

    uint64_t gid = 0;
    std::string name;                                        // empty: no invitation
    int idle = 0;                                            // seconds since somebody or something was busy in the lobby
};
