#include "game/social/friends/FBModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/ConfigurationController.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/mail/MailModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"
#include "platform/SocialAccess.h"
#include "proto/gift.pb.h"

using namespace Tessaly::Network::API::Protocol;

FBModel::FBModel() = default;
FBModel::~FBModel() = default;

bool FBModel::IsAvailable() { return SocialAccess::Instance().Supported(); }

// ---- Friends, and the presents between them and the player

// Players who have to sign in again are asked to when they look for their friends, not after each level.
CHECK_STEP(TheFirstCheck) {
    if (SocialAccess::Instance().TokenActive()) FBModel::Instance().RequestFacebookFriendsList();
    return false;
}

void FBModel::RequestFacebookFriendsList() {
    double now = Clock::Instance().Time();
    if (now < nextRequest || !AccountManager::Instance().HasBindFacebook()) return;
    nextRequest = now + 10;
    FacebookManager::Instance().GetFBFriendInGame(OwnedBy(*this, [this](const FacebookManager::Friends& friends) { TakeFriends(friends); }));
}

void FBModel::TakeFriends(const FacebookManager::Friends& friends) {
    fbFriends.Clear();
    for (const FacebookFriendInfoModel& each : friends) fbFriends[each.Id] = each;
    RequestGifts();
}

// Each friend can be sent to once and asked once a day; "is_today" marks what was done today.
void FBModel::RequestGifts() {
    APIManager::Instance().Send(
        *this, CListGifts(),
        [this](const SListGifts& reply) {
            loaded = true;
            lastRequestFailed = false;
            sendingTo.clear();
            for (auto& [id, info] : fbFriends) sendingTo.push_back(id);
            askingFor = sendingTo;
            fbGifts.Clear();
            const std::string me = AccountManager::Instance().GetFacebookId();
            for (const Gift& gift : reply.gifts()) {
                bool asked = gift.gift_status() == ASKED || gift.gift_status() == HELPED;
                bool waits = gift.gift_status() == SENT || gift.gift_status() == ASKED;
                if (gift.sender_facebook_id() == me) {
                    if (gift.is_today()) std::erase(asked ? askingFor : sendingTo, gift.receiver_facebook_id());
                } else if (gift.receiver_facebook_id() == me && waits && !Presents::Received(gift.gift_id())) {
                    fbGifts[gift.gift_id()] = {gift.sender_facebook_id(), asked};
                }
            }
            EventDispatcher::Raise(RefreshFriendMailEvent{});
            EventDispatcher::Raise(RefreshFacebookFriendsEvent{});
            EventDispatcher::Raise(RefreshMailboxVisible{});
        },
        [this](ErrorCode code, const std::string& text, const SListGifts*) {
            Log::Info("RequestGifts error {} {}", ToString(code), text);
            lastRequestFailed = true;
            EventDispatcher::Raise(RefreshFacebookFriendsEvent{});   // an open window then says why there are no friends
        });
}

bool FBModel::IsLoadingLists() const { return !loaded && !lastRequestFailed && APIManager::Instance().HasLogin(); }

bool FBModel::CheckIsNoReadHaveFriendGifts() {
    bool unread = HasFriends() && std::ranges::any_of(fbGifts, [](auto& gift) { return !MailModel::Instance().GetIsReadStateById(gift.first); });
    RedPointCenter::Instance().Set("mailbox.friend", unread);
    return unread;
}

void FBModel::ClearFriendListAndGiftList() {
    fbFriends.Clear();
    fbGifts.Clear();
    sendingTo.clear();
    askingFor.clear();
    loaded = lastRequestFailed = false;
    answering.clear();
    nextRequest = 0;
    EventDispatcher::Raise(RefreshMailboxVisible{});
}

// ---- Sending and asking

// The player has tapped a button, so they must hear why nothing happens.
static void ShowFailure(ErrorCode code, const std::string& text) {
    Log::Info("Gifts error : {} {}", ToString(code), text);
    CommonUtils::ShowCommonTip("UI_Common_NoInternet_Tips");
}

template <class Request, class Reply>
static void SendGiftRequest(FBModel& owner, const std::vector<std::string>& friends, std::vector<std::string>& open) {
    if (friends.empty()) return;
    Request request;
    for (const std::string& id : friends) request.add_target_facebook_ids(id);
    request.mutable_gift_info();
    FacebookManager::Instance().SendRequest(friends);
    APIManager::Instance().Send(
        owner, request,
        [friends, &open](const Reply&) {
            for (const std::string& id : friends) std::erase(open, id);
            EventDispatcher::Raise(SentToFriendGiftEvent{});
        },
        [](ErrorCode code, const std::string& text, const Reply*) {
            ShowFailure(code, text);
            EventDispatcher::Raise(SentToFriendGiftEvent{});   // the buttons can be pressed again
        });
}

void FBModel::SendGifts(const std::vector<std::string>& friends) { SendGiftRequest<CSendGifts, SSendGifts>(*this, friends, sendingTo); }
void FBModel::AskGifts(const std::vector<std::string>& friends) { SendGiftRequest<CAskGifts, SAskGifts>(*this, friends, askingFor); }

// ---- Taking and answering

// Claims that are under way count too, or quick taps could exceed the daily limit.
bool FBModel::MayClaim() {
    StorageCook& save = PlayerSave();
    if (!GameDay::IsToday(save.LastAcceptEnergyTime)) save.LastAcceptEnergyCount = 0;
    int most = GameConfigManager::Instance().GlobalConfig.FBFriendEnergyDailyClaimLimitation;
    auto underWay = std::ranges::count_if(answering, [this](const std::string& id) { return !fbGifts.Get(id).asked; });
    if (save.LastAcceptEnergyCount + underWay < most) return true;
    NoticeController::Open(*this, {.DescString = fmt::format("{} {} {}", Text("UI_gift_limit_tips_pre_text"), most,
                                                             Text("UI_gift_limit_tips_after_text"))});
    return false;
}

void FBModel::ClaimGift(const std::string& id, Vec2 from) {
    if (!fbGifts.Find(id) || answering.contains(id) || !MayClaim()) return;
    answering.insert(id);
    CClaimGifts request;
    request.add_gift_ids(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id, from](const SClaimGifts& reply) {
            if (!std::ranges::count(reply.gift_ids(), id)) return Refused(id, ErrorCode::UnknownError, "the reply is about another present");
            if (answering.erase(id)) Claimed(id, from);
        },
        [this, id](ErrorCode code, const std::string& text, const SClaimGifts*) { Refused(id, code, text); });
}

void FBModel::Claimed(const std::string& id, Vec2 from) {
    RewardList energy;
    Presents::AddTo(energy, "energy", 1);
    StorageCook& save = PlayerSave();
    if (!GameDay::IsToday(save.LastAcceptEnergyTime)) save.LastAcceptEnergyCount = 0;
    if (Presents::Receive(id, energy, {ItemChangeReason::Social})) {
        ++save.LastAcceptEnergyCount;
        save.LastAcceptEnergyTime = GameDay::Now();
        Presents::Fly(energy, from, 0.6f);
    }
    std::erase(sendingTo, fbGifts.Get(id).from);             // until the server says whom the player can still send some today
    Drop(id);
}

void FBModel::ReplyGift(const std::string& id) {
    if (!fbGifts.Find(id) || !answering.insert(id).second) return;
    CReplyGifts request;
    request.add_gift_ids(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id](const SReplyGifts& reply) {
            if (!std::ranges::count(reply.gift_ids(), id)) return Refused(id, ErrorCode::UnknownError, "the reply is about another request");
            answering.erase(id);
            Drop(id);
        },
        [this, id](ErrorCode code, const std::string& text, const SReplyGifts*) { Refused(id, code, text); });
}

void FBModel::Refused(const std::string& id, ErrorCode code, const std::string& text) {
    if (!answering.erase(id)) return;                        // another player has signed in since
    ShowFailure(code, text);
    EventDispatcher::Raise(RefreshFriendMailEvent{});
}

void FBModel::Drop(const std::string& id) {
    if (!fbGifts.Erase(id)) return;
    EventDispatcher::Raise(RefreshFriendMailEvent{});
    EventDispatcher::Raise(RefreshMailboxVisible{});
}

// ---- Prompts

bool FBModel::ShouldShowFBBindingIcon() const { return IsAvailable() && !AccountManager::Instance().HasBindFacebook(); }

bool FBModel::HasJustWon() {
    const ClientMgr& client = ClientMgr::Instance();
    return !client.IsInTheWorld() && client.IsLastLevelSuccess;
}

bool FBModel::IsShouldPopFBLoginFirst() {
    const StorageCook& save = PlayerSave();
    if (!ShouldShowFBBindingIcon() || !HasJustWon() || GameDay::IsToday(save.FacebookLoginLastPopTime)) return false;
    if (!CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.FacebookLoginUnlockLevel)) return false;
    if (save.FacebookLoginLastPopTime == 0) {
        IsFirstBindPop = true;
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventFtePopBindFacebook);
    }
    return true;
}

void FBModel::PopFBLoginFirst() {
    if (!ConnectUIController::Prompt()) return;
    PlayerSave().FacebookLoginLastPopTime = GameDay::Now();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookPop, std::to_string(ClientMgr::Instance().LastFightLevelId()), "", "", "",
                                   true);
}

CHECK_STEP(CheckFBLogin) {
    FBModel& friends = FBModel::Instance();
    if (!friends.IsShouldPopFBLoginFirst()) return false;
    friends.PopFBLoginFirst();
    return true;
}

bool FBModel::ShouldPopUpFBLikeUs() {
    const StorageCookLikeUs& liked = PlayerSave().LikeUsData;
    return !ConfigurationController::Instance().SocialPageURL.empty() && HasJustWon() && !liked.IsLiked && !GameDay::IsToday(liked.Dt) &&
           CommonUtils::IsOpenAfter(GameConfigManager::Instance().GlobalConfig.LikeUsUnlockLevel);
}
