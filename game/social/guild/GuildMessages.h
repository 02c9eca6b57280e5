// The guild messages that headers name. Files that use them include proto/guild_api.pb.h and the like.
#pragma once

namespace Tessaly::Network::API::Protocol {
class CQueryGuildList;
class GuildBadgeInfo;
class GuildBaseInfo;
class GuildHelpInfo;
class GuildInfo;
class GuildLeaderBoardEntry;
class GuildMemberInfo;
class LeagueInfo;
class LeagueRewardInfo;
class RecommandPlayerInfo;
class RecvContent;
class SGetGuildLeaderBoard;
class SGuildHelp;
class SQueryUserInfo;
}  // namespace Tessaly::Network::API::Protocol

namespace Protocol = Tessaly::Network::API::Protocol;
