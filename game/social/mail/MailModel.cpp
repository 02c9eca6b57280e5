#include "game/social/mail/MailModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "game/config/LocalizationManager.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "proto/mail.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr const char* readMarks = "MAIL_READ_STATE";

MailModel::MailModel() = default;
MailModel::~MailModel() = default;

// ---- The list

CHECK_STEP(TheFirstCheck) {
    MailModel::Instance().RequestMailList();
    return false;
}

void MailModel::RequestMailList() {
    double now = Clock::Instance().Time();
    if (now < nextRequest || !APIManager::Instance().HasLogin()) return;
    nextRequest = now + 2;
    loading = true;
    APIManager::Instance().Send(
        *this, CListMail(), [this](const SListMail& reply) { SetMails(reply); },
        [this](ErrorCode code, const std::string& text, const SListMail*) {
            loading = false;
            onLoaded = {};
            Log::Info("OnRequestMailsError : {} {}", ToString(code), text);
        });
}

void MailModel::WhenLoaded(std::function<void()> then) {
    if (loading) onLoaded = std::move(then);
}

void MailModel::SetMails(const SListMail& reply) {
    loading = false;
    mails.Clear();
    for (const Mail& mail : reply.mails())                   // the server still lists letters for a while after they were claimed
        if (!mail.mail_id().empty() && !Presents::Received(mail.mail_id())) mails[mail.mail_id()] = std::make_shared<Mail>(mail);
    EventDispatcher::Raise(RefreshSystemMailEvent{});
    EventDispatcher::Raise(RefreshMailboxVisible{});
    if (std::function<void()> then = std::exchange(onLoaded, {})) then();
}

void MailModel::Clear() {
    mails.Clear();
    claiming.Clear();
    onLoaded = {};
    nextRequest = 0;
    EventDispatcher::Raise(RefreshMailboxVisible{});
}

// ---- Claiming

RewardList MailModel::RewardsOf(const Mail& mail) {
    RewardList rewards;
    for (const Mail::Reward& reward : mail.rewards()) Presents::AddTo(rewards, reward.reward_type(), reward.reward_value());
    return rewards;
}

bool MailModel::MayClaim(const Mail& mail) { return mail.mail_type() == Mail::ANNOUNCEMENT || mail.rewards_size() > 0; }

void MailModel::ClaimMail(const std::string& id, Vec2 from) {
    std::shared_ptr<const Mail> mail = Find(id);
    if (!mail || !MayClaim(*mail) || claiming.Find(id)) return;
    if (!Presents::AreAllKnown(mail->rewards())) return CommonUtils::ShowCommonTip("UI_Mail_Later");
    claiming[id] = mail;
    CClaimMail request;
    request.set_mail_id(id);
    auto failed = [this, id](ErrorCode code, const std::string& text, const SClaimMail*) {
        Log::Info("OnClaimError : {} {}", ToString(code), text);
        if (!claiming.Erase(id)) return;
        CommonUtils::ShowCommonTip("UI_Mail_Later");         // the letter is still there
        if (code == ErrorCode::ParameterError) RequestMailList();   // the server no longer knows the letter
    };
    // Meanwhile no other window opens in the lobby: the presents would fly over it.
    APIManager::Instance().Send(
        *this, request,
        [this, id, from, failed, window = CheckChainModel::Instance().ExpectWindow()](const SClaimMail& reply) {
            std::shared_ptr<const Mail> claimed = claiming.Get(id);
            if (claimed && reply.mail_id() != id) return failed(ErrorCode::UnknownError, "the reply is about another letter", nullptr);
            claiming.Erase(id);
            if (claimed) Pay(id, *claimed, from);
        },
        failed);
}

void MailModel::Pay(const std::string& id, const Mail& mail, Vec2 from) {
    const RewardList rewards = RewardsOf(mail);
    if (Presents::Receive(id, rewards, {ItemChangeReason::Mail, mail.mail_info().title()})) Presents::Fly(rewards, from, 0.8f);
    mails.Erase(id);
    EventDispatcher::Raise(ClaimedSystemMailRewardEvent{id});
    EventDispatcher::Raise(RefreshMailboxVisible{});
}

// ---- Texts

static const Mail::MailInfo& TextsOf(const Mail& mail) {
    for (const std::string& locale : {LocalizationManager::Instance().GetCurrentLocale(), std::string("en")})
        if (auto own = mail.locale_mail_infos().find(locale); own != mail.locale_mail_infos().end()) return own->second;
    return mail.mail_info();
}

std::string MailModel::GetSystemMailTitle(const Mail& mail) { return TextsOf(mail).title(); }

std::string MailModel::GetSystemMailMessage(const Mail& mail) { return TextsOf(mail).message(); }

// ---- Read marks

bool MailModel::GetIsReadStateById(const std::string& id) {
    if (!stateDic) {
        stateDic.emplace();
        if (auto marks = JsonDocument::Parse(Preferences::Instance().GetText(readMarks)))
            for (size_t i = 0; i < marks->Root().Size(); ++i) {
                auto [name, value] = marks->Root().At(i);
                (*stateDic)[std::string(name)] = value.Bool();
            }
    }
    return stateDic->Get(id);
}

void MailModel::SetIsReadStateById(const std::string& id, bool value) {
    if (GetIsReadStateById(id) == value) return;
    constexpr size_t most = 500;                             // letters and presents lie there for some days only
    while (stateDic->Size() >= most) stateDic->Erase(std::string(stateDic->begin()->first));
    (*stateDic)[id] = value;
    JsonWriter marks;
    marks.Object();
    for (auto& [name, read] : *stateDic) marks.Key(name).Value(read);
    Preferences::Instance().SetText(readMarks, marks.End().Text());
}

bool MailModel::CheckIsHaveNoReadSystemMails() {
    bool unread = std::ranges::any_of(mails, [this](auto& mail) { return !GetIsReadStateById(mail.first); });
    RedPointCenter::Instance().Set("mailbox.system", unread);
    return unread;
}

std::string MailModel::MailToPop() {
    std::string found;
    for (auto& [id, mail] : mails) {
        bool can = !claiming.Find(id) && Presents::AreAllKnown(mail->rewards());
        if (can && (mail->mail_type() == Mail::ANNOUNCEMENT || (mail->is_pop() && !GetIsReadStateById(id)))) found = id;
    }
    return found;
}
