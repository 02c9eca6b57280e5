#include "game/services/AdjustPlugin.h"

std::string AdjustPlugin::GetTrackeeID() const { return {}; }

std::string AdjustPlugin::GetIdfa() const { return {}; }

void AdjustPlugin::SetSessionParameter(const std::string&, const std::string&) {}

void AdjustPlugin::SetPartnerParameter(const std::string&, const std::string&) {}

void AdjustPlugin::SetPushToken(const std::string&) {}
