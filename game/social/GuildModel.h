// The player's guild.
#pragma once

#include "engine/core/Manager.h"

class GuildModel : public Manager<GuildModel> {
public:
    void InitConfigs();
    bool ShouldShowGuildIcon() const;
};
