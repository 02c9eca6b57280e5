#include "game/level/customers/AvatarConfig.h"

void AvatarConfig::Init() {}

void AvatarConfig::ResetRandomNames() {}

void AvatarConfig::InitActivity(const std::string&, const std::string&) {}

void AvatarConfig::ClearCollectionAvatarNames(const std::string&) {}

bool AvatarConfig::IsCollectionAvatarName(const std::string&, const std::string&) const { return false; }
