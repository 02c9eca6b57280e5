// The player's letters from the server. Presents (game/economy/Presents.h) books what came with them, and finds rewards by the names that
// the server uses.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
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

    void RequestMailList();                                  // at most once in two seconds
    void WhenLoaded(std::function<void()> then);             // after the list that is being loaded, if any; only the latest `then` is kept
    const Mails& GetMails() const { return mails; }
    std::shared_ptr<const Mail> Find(const std::string& id) const { return mails.Get(id); }
    bool HasMails() const { return !mails.Empty(); }
    void Clear();                                            // when the player has changed, or the save was replaced

    // Once the server agrees, the player gets the rewards and the letter is removed.
    void ClaimMail(const std::string& id, Vec2 from = {});   // its presents fly from there
    bool IsClaiming(const std::string& id) const { return claiming.Find(id); }
    static RewardList RewardsOf(const Mail& mail);
    static bool MayClaim(const Mail& mail);                  // it has rewards, or is an announcement, which comes back until claimed

    // In the player's language, or else in English. They may contain anything, so they are shown with Label::SetPlainText.
    static std::string GetSystemMailTitle(const Mail& mail);
    static std::string GetSystemMailMessage(const Mail& mail);   // may have links

    // Read marks, also of friends' presents.
    bool GetIsReadStateById(const std::string& id);
    void SetIsReadStateById(const std::string& id, bool value);
    bool CheckIsHaveNoReadSystemMails();                     // whether some are unread; also sets the lobby's red dot
    std::string MailToPop();                                 // id of the letter that opens by itself; empty if there is none

private:
    void SetMails(const Tessaly::Network::API::Protocol::SListMail& reply);
    void Pay(const std::string& id, const Mail& mail, Vec2 from);

    Mails mails, claiming;                                   // claiming: until the server has answered
    double nextRequest = 0;
    bool loading = false;
    std::function<void()> onLoaded;
    std::optional<OrderedMap<std::string, bool>> stateDic;   // the read marks, the newest last; loaded when first needed
};

// The list of letters has been loaded again.
struct RefreshSystemMailEvent {};

struct ClaimedSystemMailRewardEvent {
    std::string MailId;
};

// Whether there are letters or friends' presents may have changed.
struct RefreshMailboxVisible {};
