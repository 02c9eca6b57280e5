#include "game/services/BIManager.h"

void BIManager::SendCommonGameEvent(CommonGameEventType, const std::vector<std::string>&) {}

void BIManager::SendErrorEvent(const std::string&, const std::string&) {}

void BIManager::SendException(const std::exception&, const std::string&) {}

void BIManager::SendEvent(const google::protobuf::Message&) {}
