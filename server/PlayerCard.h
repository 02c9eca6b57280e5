// What others see of a person: of a player, from their save, or of somebody made up.
#pragma once

#include "proto/zq9_api.pb.h"
#include "server/Guild.h"

// Shown for a player who hasn't named their chef.
inline constexpr const char* defaultChefName = "Chef";

// Nullopt if nobody has this id.
std::optional<Tessaly::Network::API::Protocol::SQueryUserInfo> FindCard(Visit& visit, uint64_t uid);
std::string NameOf(Visit& visit, uint64_t uid);      // empty if nobody has this id
// Totals of all restaurants.
uint32_t SmilesOf(const Tessaly::Network::API::Protocol::SQueryUserInfo& card);
uint32_t LevelsOf(const Tessaly::Network::API::Protocol::SQueryUserInfo& card);

const Player* FindPlayer(const Visit& visit, uint64_t uid);
std::string LocaleOf(const Player& player);   // "de", or "en" for all others
