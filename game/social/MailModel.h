// The mails of the system, and the one place that finds a reward by the name or number which the server, tables and mails give it.
#pragma once

#include "engine/core/Manager.h"

#include <string>

class MailModel : public Manager<MailModel> {
public:
    bool HasMails() const;
    bool CheckIsHaveNoReadSystemMails();                     // some are unread

    // The Id of the row, which is also its place in the table; -1 when there is none. "coin" and 200 are the coins of the highest
    // unlocked world.
    int ParseRewardId(const std::string& rewardName) const;
    int ParseRewardId(int id) const;
    std::string ParseRewardNumText(int rewardId, int count) const;   // as players read it; empty without a row
    void AddReward(int rewardId, int count, const std::string& title);   // that came with the mail of this title
};

// An announcement has come by mail.
struct PopAnnouncementEvent {
    std::string MailId;
};

// Whether there are mails has changed.
struct RefreshMailboxVisible {};
