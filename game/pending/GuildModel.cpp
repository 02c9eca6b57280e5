/*
 * Keeps the guild icon hidden and loads no configs.
 */
#include "game/social/GuildModel.h"

void GuildModel::InitConfigs() {}

bool GuildModel::ShouldShowGuildIcon() const { return false; }
