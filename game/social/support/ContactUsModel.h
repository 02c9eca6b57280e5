// The player's talk with the support.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <memory>
#include <string>

namespace Tessaly::Network::API::Protocol {
class SListUserComplainMessage;
}

class ContactUsModel : public Manager<ContactUsModel> {
public:
    using Messages = Tessaly::Network::API::Protocol::SListUserComplainMessage;

    ContactUsModel();
    ~ContactUsModel() override;

    // Each is answered once; say OwnedBy(*this, ...).
    void GetMessageList(std::function<void(bool success)> done);
    void SenMyMessage(const std::string& email, const std::string& text, std::function<void(bool success)> done);
    std::string GetSubscribeEmailAddress() const;            // where he can be reached; empty when nobody knows
    void Clear();                                            // another player's save has come

    std::shared_ptr<const Messages> MessageList;             // all of it, and what was sent since; none before the first answer
    std::string Draft;                                       // what he has not sent yet
    bool NeedCheckContactUs = false;                         // he has written, and not looked since: the server is asked again and again
    bool NeedRefreshMsgList = false;                         // there are new answers
};
