/*
 * Guild entry, role and error tip calls do nothing; the assistant end time is 0 for any input.
 */
#include "game/social/GuildHelper.h"

void GuildHelper::EnterGuild(int) {}

void GuildHelper::SetRole(Node&, const std::string&) {}

void GuildHelper::ReleaseRole(Node&) {}

int64_t GuildHelper::GetAssistantEndTime(int64_t) const { return 0; }

void GuildHelper::ShowErrorTip(int) {}
