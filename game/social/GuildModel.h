// The player's guild.
#pragma once

#include "engine/core/Manager.h"

class GuildModel : public Manager<GuildModel> {
public:
    bool ShouldShowGuildIcon() const;
};
