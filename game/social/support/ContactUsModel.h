// The player's conversation with support.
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

    // Each calls `done` once; pass OwnedBy(*this, ...).
    void GetMessageList(std::function<void(bool success)> done);
    void SenMyMessage(const std::string& email, const std::string& text, std::function<void(bool success)> done);
    std::string GetSubscribeEmailAddress() const;            // where the player can be reached; empty if unknown
    void Clear();                                            // when the player has changed, or the save was replaced

    std::shared_ptr<const Messages> MessageList;             // the whole conversation; null until the server has answered once
    std::string Draft;                                       // what the player has written and not sent yet
    bool NeedCheckContactUs = false;                         // the player has written and not looked since: asks for answers regularly
    bool NeedRefreshMsgList = false;                         // there are new answers
};
