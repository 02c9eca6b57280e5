#include "game/social/GuildModel.h"

bool GuildModel::ShouldShowGuildIcon() const { return false; }
