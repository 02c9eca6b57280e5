// What is reported to analytics about guilds.
#pragma once

#include <string>

enum class GuildEventType {
    GuildMembersJoin, GuildMembersLeave, GuildMembersKickedOut, GuildMembersSetModerators, GuildMembersDownModerators,
    GuildMembersAskForHelp, GuildMembersHelpOthers, GuildCompletesTheRequest, GuildShowOffFashion, GuildLikesFashion,
    GuildPromotion, GuildMaintenance, GuildDrop,
};

struct GuildEvent {
    GuildEventType guildEventType = GuildEventType::GuildMembersJoin;
    std::string guildId, guildNum;                // its id in the analytics, and how many members it has
    std::string guildTaskType;                    // what the league asks for at the moment
    std::string guildPlayerId2;                   // the member helped, appointed, demoted or sent away; "0" for other events
};
