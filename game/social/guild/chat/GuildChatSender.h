// What the player says in his guild goes out in his order, one line after the other, also when the chat has closed by then. Each is
// told until the server has answered, which takes it once.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/ErrorCode.h"

#include <deque>
#include <functional>
#include <memory>

namespace Tessaly::Network::API::Protocol {
class CSendGuildChat;
class SSendGuildChat;
}

class GuildChatSender : public Manager<GuildChatSender> {
public:
    using Request = Tessaly::Network::API::Protocol::CSendGuildChat;
    using Reply = Tessaly::Network::API::Protocol::SSendGuildChat;
    // `reply` is null when the server stays silent: nobody knows whether the line was said. Say OwnedBy(*this, ...).
    using Answer = std::function<void(ErrorCode code, const Reply* reply)>;

    void Say(const Request& line, Answer answer);

private:
    struct Line {
        std::shared_ptr<const Request> request;
        Answer answer;
    };
    void Next(int attempts);
    void Done(ErrorCode code, const Reply* reply);

    std::deque<Line> lines;                                  // the first one is on its way
};
