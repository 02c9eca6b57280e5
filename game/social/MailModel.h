// The mails of the system.
#pragma once

#include "engine/core/Manager.h"

class MailModel : public Manager<MailModel> {
public:
    bool HasMails() const;
    bool CheckIsHaveNoReadSystemMails();                     // some are unread
};

// An announcement has come by mail.
struct PopAnnouncementEvent {
    std::string MailId;
};

// Whether there are mails has changed.
struct RefreshMailboxVisible {};
