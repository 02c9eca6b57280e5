// The letters that the server holds for the player, and the one place that finds a reward by the name or number which the server,
// tables and mails give it.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/economy/RewardUtils.h"

#include <memory>
#include <string>

namespace Tessaly::Network::API::Protocol {
class Mail;
class SListMail;
}

class MailModel : public Manager<MailModel> {
public:
    using Mail = Tessaly::Network::API::Protocol::Mail;
    using Mails = OrderedMap<std::string, std::shared_ptr<const Mail>>;   // by id, in the server's order

    MailModel();
    ~MailModel() override;

    void RequestMailList();                                  // twice in two seconds is once
    void WhenListed(std::function<void()> then);             // when a list is on its way; the last one who says so has it
    const Mails& GetMails() const { return mails; }
    std::shared_ptr<const Mail> Find(const std::string& id) const { return mails.Get(id); }
    bool HasMails() const { return !mails.Empty(); }
    void Clear();                                            // another player's save has come

    // As soon as the server has said yes the player gets what it brings, and the letter is gone.
    void ClaimMail(const std::string& id);
    bool IsClaiming(const std::string& id) const { return claiming.Find(id); }
    static RewardList RewardsOf(const Mail& mail);
    static bool MayClaim(const Mail& mail);                  // there is something in it, or it comes again until it is claimed

    // In the player's language, or else in English. What others write is shown as it is: Label::SetForeignText.
    static std::string GetSystemMailTitle(const Mail& mail);
    static std::string GetSystemMailMessage(const Mail& mail);   // may have links

    // Read marks, also of friends' presents.
    bool GetIsReadStateById(const std::string& id);
    void SetIsReadStateById(const std::string& id, bool value);
    bool CheckIsHaveNoReadSystemMails();                     // some are unread, which the lobby's red dot shows from now on
    std::string MailToPop();                                 // the one that opens by itself; empty when there is none

    // The Id of the row, which is also its place in the table; -1 when there is none. "coin" and 200 are the coins of the highest
    // unlocked world.
    int ParseRewardId(const std::string& rewardName) const;
    int ParseRewardId(int id) const;
    std::string ParseRewardNumText(int rewardId, int count) const;   // as players read it; empty without a row
    void AddReward(int rewardId, int count, const std::string& title);   // that came with the mail of this title

private:
    void TakeList(const Tessaly::Network::API::Protocol::SListMail& reply);
    void Pay(const std::string& id, const Mail& mail);

    Mails mails, claiming;                                   // claimed, and not yet answered
    double nextRequest = 0;
    bool asking = false;
    std::function<void()> listed;
    std::optional<OrderedMap<std::string, bool>> StateDic;   // the read marks, the newest last; none before they were needed
};

// The list of mails has come anew.
struct RefreshSystemMailEvent {};

struct ClaimedSystemMailRewardEvent {
    std::string MailId;
};

// Whether there are mails has changed.
struct RefreshMailboxVisible {};
