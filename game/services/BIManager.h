// Collects what analytics wants to know and sends it in batches.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/CommonGameEventType.h"

#include <exception>
#include <string>
#include <vector>

namespace google::protobuf {
class Message;
}

class BIManager : public Manager<BIManager> {
public:
    void SendCommonGameEvent(CommonGameEventType type, const std::vector<std::string>& params = {});
    void SendEvent(const google::protobuf::Message& event);
    void SendErrorEvent(const std::string& number, const std::string& message);   // `number` names the kind of fault
    // Reports a fault that was caught; `request` names the message that it happened with.
    void SendException(const std::exception& error, const std::string& request = {});
};
