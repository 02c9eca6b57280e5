/*
 * Fetches no league info and sends no level result.
 */
#include "game/social/GuildLeagueModel.h"

void GuildLeagueModel::GetBaseInfo() {}

void GuildLeagueModel::SendInfo(const LevelResult&) {}
