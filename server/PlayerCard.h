// What others see of somebody who lives here: a player, as his save tells it, or somebody made up.
#pragma once

#include "proto/zq9_api.pb.h"
#include "server/Guild.h"

// The name on the card of who has not named his cook.
inline constexpr const char* nameless = "Chef";

// None when nobody has this number.
std::optional<Tessaly::Network::API::Protocol::SQueryUserInfo> FindCard(Visit& visit, uint64_t uid);
// For every restaurant together.
uint32_t SmilesOf(const Tessaly::Network::API::Protocol::SQueryUserInfo& card);
uint32_t LevelsOf(const Tessaly::Network::API::Protocol::SQueryUserInfo& card);

const Player* FindPlayer(const Visit& visit, uint64_t uid);
std::string LocaleOf(const Player& player);   // "de", or "en" for all others
