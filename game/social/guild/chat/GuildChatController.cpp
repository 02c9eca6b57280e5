#include "game/social/guild/chat/GuildChatController.h"

#include "engine/core/Ascii.h"
#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/config/GuildConfigs.h"
#include "game/config/Text.h"
#include "game/core/Capped.h"
#include "game/core/GameDay.h"
#include "game/core/MaskWord.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/services/GuildEvent.h"
#include "game/services/ItemChange.h"
#include "game/social/guild/GuildAssistantModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/GuildRequest.h"
#include "game/social/guild/chat/GuildMainUIChatRequestSpeedUIController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/widgets/ScrollRectTable.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/chat_api.pb.h"
#include "proto/guild_api.pb.h"
#include "views/GuildEmojiCellView.h"

using namespace Tessaly::Network::API::Protocol;

enum { TypeText = 0, TypeEmoji = 1, TypeFlaunt = 4 };        // content_type of a player's message

static StorageGuild& Save() { return PlayerSave().Guild; }
static int64_t Now() { return GameDay::Now() / 1000; }
static int64_t Today() { return GameDay::LocalNumber(GameDay::Now()) * (GameDay::day / 1000); }   // by the player's clock, as FlauntTime

// ---- Set-up

void GuildChatController::Created() {
    if (!view.FindChildren(Owner(), false)) return;
    messageScroll = view.MessageScrollViewTransform->Add<ScrollRectTable>();
    messageScroll->m_Item = *view.CellTransform;
    messageScroll->m_Axis = ScrollRectTable::Vertical;
    messageScroll->m_Elastic = 0.1f;
    messageScroll->m_Anchor = 1;
    messageScroll->m_Spacing = {0, 14};
    messageScroll->onRender = [this](int index, Node& cell) { OnRenderMessage(static_cast<size_t>(index), cell); };
    messageScroll->onDragFront = [this] { GetGuildChats(true); };
    rows.OnLike = [this](const ChatLine& line, Ref<Clip> heart) { LikeChat(line, heart); };
    rows.OnHelp = [this](const HelpCall& call, Ref<Node> row) { HelpOther(call, row); };

    view.FlauntButtonButton->OnClick([this] { OnClickFlaunt(); });
    view.RequestAssistantButtonButton->OnClick([this] { OnClickAssistant(); });
    view.ClickButtonButton->OnClick([this] { OnClickAssistantSpeed(); });
    TipBoxController::ShowOnTap(*view.UnclickButtonButton, Text("UI_Guild_MyHelp"));
    view.EmojiButtonButton->OnClick([this] { OnClickEmoji(!view.StickersTransform->Active()); });
    view.EmojiCloseButtonButton->OnClick([this] { OnClickEmoji(false); });
    // Tapping elsewhere hides the field but keeps the text, so the player can go on writing later.
    InputField& field = *view.ChatInputFieldInputField;
    view.ChatButtonButton->OnClick([&field] {
        field.Owner().SetActive(true);
        field.Focus();
    });
    Keep(field.EndEdit.Add([&field](const std::string&) { field.Owner().SetActive(false); }));
    Keep(field.Submitted.Add([this] { SendTyped(); }));
    OnClickEmoji(false);
}

void GuildChatController::Init(std::shared_ptr<Protocol::GuildInfo> guild) {
    if (!guildInfo || guildInfo->base_info().gid() != guild->base_info().gid()) {
        log.Clear();
        helps = {};
        lastTimestamp = 0;
        messageScroll->SetData(0);
    }
    guildInfo = std::move(guild);
    rows.myUid = CurrentPlayerId();
    const GuildMemberInfo* own = GuildModel::Instance().FindMember(rows.myUid);
    myDress = own ? own->dress() : "";
    GuildHelper::Instance().SetRole(*view.OwnRootTransform, myDress);
    RefreshButtons();
    GetGuildChats(false);
}

void GuildChatController::OnEnabled() {
    if (std::exchange(unseen, false)) {                      // what came while another page was shown
        Rebuild({}, View::End);
        MarkSeen();
    }
    if (lastTimestamp != 0) GetGuildChats(false);            // nobody has asked while another page was shown
    Tween::After(0.25f, [this] { BeginGuide(); }).On(*this);
}

void GuildChatController::Step() {
    if (!guildInfo) return;
    tickTime += Clock::Instance().Delta();
    messageTickTime += Clock::Instance().Delta();
    if (tickTime > 0.5f) RefreshButtons();
    if (messageTickTime > 10) GetGuildChats(false);
    if (refreshActionQueue.empty() || Clock::Instance().Time() <= refreshMessageTime) return;
    for (auto& merge : std::exchange(refreshActionQueue, {})) merge();
}

void GuildChatController::RefreshButtons() {
    tickTime = 0;
    bool loaded = lastTimestamp != 0;
    bool flaunts = loaded && Save().FlauntTime != Today();   // once a day
    view.FlauntButtonTransform->SetActive(flaunts);
    view.FlauntGrayButtonTransform->SetActive(loaded && !flaunts);

    int64_t left = std::min(GuildHelper::Instance().GetAssistantEndTime(Save().LastRequestHelpTime / 1000) - Now(), GuildDefine::C_GuildAssistantCD);
    bool waits = left > 0, complete = helps.own.id == 0 || helps.own.helpers >= helps.own.target;   // id 0: lost with an earlier guild
    view.RequestAssistantButtonTransform->SetActive(loaded && !waits);
    view.SpeedGroupTransform->SetActive(loaded && waits);
    view.ClickButtonTransform->SetActive(complete);
    view.UnclickButtonTransform->SetActive(!complete);
    if (!waits) return;
    for (Label* time : {&*view.HelpTimeText, &*view.SpeedTimeText}) time->SetText(CommonUtils::FormatTime(left, "HH:mm:ss"));
}

// ---- Requests

void GuildChatController::GetGuildChats(bool older) {
    if (!guildInfo || (older && std::exchange(loadingOlder, true))) return;
    if (!older) messageTickTime = 0;
    CGetGuildChats request;
    request.set_guild_id(guildInfo->base_info().gid());
    request.set_min_chat_id(log.MinChatId);
    request.set_max_chat_id(log.MaxChatId);
    request.set_last_timestamp(lastTimestamp);
    request.set_load_type(older ? BACKWORD : FORWORD);
    APIManager::Instance().Send(
        *this, request,
        [this, older, min = log.MinChatId](const SGetGuildChats& reply) {
            if (older) loadingOlder = false;
            RefreshChats(reply, min, View::Stay);
        },
        [this, older](ErrorCode code, const std::string&, const SGetGuildChats*) {
            if (older) loadingOlder = false;
            GuildHelper::Instance().ShowErrorTip(code);
        });
}

void GuildChatController::SendChat(int contentType, const std::string& content, std::function<void(bool)> done) {
    if (!guildInfo) return;
    messageTickTime = 0;
    CSendGuildChat request;
    request.set_guild_id(guildInfo->base_info().gid());
    request.set_min_chat_id(log.MinChatId);
    request.set_max_chat_id(log.MaxChatId);
    request.set_last_timestamp(lastTimestamp);
    request.set_content_type(contentType);
    request.mutable_content()->set_user_id(rows.myUid);
    request.mutable_content()->set_content(content);
    APIManager::Instance().Send(
        *this, request,
        [this, done, min = log.MinChatId](const SSendGuildChat& reply) {
            if (done) done(true);
            RefreshChats(reply, min, View::End);
        },
        [this, done, contentType, content, max = log.MaxChatId](ErrorCode code, const std::string&, const SSendGuildChat* reply) {
            if (done) done(false);
            auto isIt = [&](const ChatLine& line) { return line.id > max && IsOwn(line.user) && line.content == content; };
            if (std::ranges::any_of(log.Lines(), isIt)) return;   // another answer has brought it already
            InputField& field = *view.ChatInputFieldInputField;
            if (contentType == TypeText && field.Text().empty()) field.SetText(unconfirmed = content);   // saves typing it again
            GuildHelper::Instance().ShowErrorTip(code);
            if (!reply) GetGuildChats(false);                // the message may have arrived, and only the answer was lost
        });
}

static ChatLine Read(const RecvContent& sent) {
    ChatLine line{.id = sent.chat_id(),
                  .user = sent.user_id(),
                  .name = sent.user_name(),
                  .content = sent.content(),
                  .time = CappedSeconds(static_cast<uint64_t>(sent.timestamp()))};
    line.likes.assign(sent.ilike_user_ids().begin(), sent.ilike_user_ids().end());
    if (sent.chat_type() == SYSTEM_MESSAGE) {
        line.kind = ChatLineKind::Notice;
        line.notice = sent.content_type();
        line.known = GuildSystemMesaageType_IsValid(line.notice);
    } else if (sent.content_type() == TypeEmoji) {
        line.kind = ChatLineKind::Emoji;
        line.known = !GuildModel::Instance().EmojiSprite(CommonUtils::StringToInt(line.content)).empty();
    } else if (sent.content_type() == TypeFlaunt) {
        line.kind = ChatLineKind::Flaunt;
    } else {
        line.known = sent.chat_type() == USER_MESSAGE && sent.content_type() == TypeText;
    }
    return line;
}

template <class Reply>
void GuildChatController::RefreshChats(const Reply& reply, uint64_t minAtRequest, View where) {
    constexpr int64_t minute = 60;
    if (reply.timestamp() < lastTimestamp - minute) {        // the clock was ahead, and the server has renumbered the messages
        log.Clear();
        lastTimestamp = 0;
        return GetGuildChats(false);
    }
    lastTimestamp = std::max<int64_t>(reply.timestamp(), lastTimestamp);
    allLikeNumber = reply.my_ilike_number();
    GuildChatLog::Answer answer{.minAtRequest = minAtRequest};
    for (const RecvContent& sent : reply.added_contents()) answer.added.push_back(Read(sent));
    for (const RecvContent& sent : reply.updated_contents()) answer.updated.push_back(Read(sent));
    auto hasArrived = [this](const ChatLine& line) { return IsOwn(line.user) && line.id > log.MaxChatId && line.content == unconfirmed; };
    if (!unconfirmed.empty() && std::ranges::any_of(answer.added, hasArrived)) {   // it has arrived, so it needn't be sent again
        InputField& field = *view.ChatInputFieldInputField;
        if (field.Text() == std::exchange(unconfirmed, {})) field.SetText("");
    }
    Merge(std::move(answer), ReadHelps(reply.help_list()), where);
}

template <class List>
GuildChatController::HelpCalls GuildChatController::ReadHelps(const List& list) const {
    HelpCalls calls;
    for (auto at = list.rbegin(); at != list.rend(); ++at) {
        HelpCall help{at->hid(), at->uid(), at->name(), at->helpers_size(), std::max(at->target(), 1)};
        bool complete = help.helpers >= help.target;
        if (IsOwn(help.user)) {
            int64_t asked = CappedSeconds(at->time());
            // A call whose answer never arrived, or from another device: it has used up the time that the player had gained.
            if (asked * 1000 > Save().LastRequestHelpTime) Save().AssistantSpeedTime = 0;
            if (GuildHelper::Instance().GetAssistantEndTime(asked) <= Now()) continue;
            calls.own = help;
            if (Save().LastRequestHelpTime != asked * 1000) Save().LastRequestHelpTime = asked * 1000;
        } else if (std::ranges::find(at->helpers(), rows.myUid) != at->helpers().end()) {
            continue;
        }
        if (!complete) calls.open.push_back(std::move(help));
    }
    return calls;
}

void GuildChatController::Merge(GuildChatLog::Answer answer, HelpCalls calls, View where) {
    if (Clock::Instance().Time() <= refreshMessageTime || !refreshActionQueue.empty()) {
        refreshActionQueue.push_back([this, answer, calls, where] { Merge(answer, calls, where); });
        return;
    }
    // Somebody has joined, left or got a post. Find that out before the log has the notice, or each waiting answer would count as news.
    auto isNews = [newest = log.MaxChatId](const ChatLine& line) {
        return line.kind == ChatLineKind::Notice && newest != 0 && line.id > newest;
    };
    bool news = std::ranges::any_of(answer.added, isNews);
    GuildChatLog::Change change = log.Add(std::move(answer));
    if (news) GuildHelper::Instance().RefreshGuild();
    if (calls.open != helps.open) change.any = true;
    helps = std::move(calls);
    view.LikeCountText->SetText(Utils::FormatNumber(allLikeNumber));
    RefreshButtons();
    if (!Owner().ActiveInTree()) {
        unseen = true;
        return;
    }
    if (!change.any && !log.Lines().empty()) return;         // MarkSeen writes to the save
    Rebuild(change, where);
    MarkSeen();
}

void GuildChatController::MarkSeen() {
    Save().LastChatId = static_cast<int64_t>(log.MaxChatId);
    Save().LastHelpTime = lastTimestamp;
    GuildHelper::Instance().RefreshChatRedPoint();
}

// ---- Rows

// If the player is reading older messages, these stay in view; if the last one was visible, the new ones are scrolled in.
void GuildChatController::Rebuild(const GuildChatLog::Change& change, View where) {
    int before = messageScroll->Count(), count = static_cast<int>(log.Lines().size() + helps.open.size());
    bool atEnd = before == 0 || messageScroll->CellOf(before - 1) != nullptr;
    float reading = messageScroll->startIndex();
    view.EmptyTransform->SetActive(count == 0);
    messageScroll->SetData(count);
    if (where == View::End || atEnd || change.cleared) messageScroll->SetIndex(static_cast<float>(count));
    else if (change.front > 0) messageScroll->ScrollTo(reading + static_cast<float>(change.front));
}

void GuildChatController::OnRenderMessage(size_t index, Node& cell) {
    cell.SetWidth(view.MessageScrollViewScrollRectContent->Size().x);
    for (Node* row : cell.Children()) row->SetActive(false);
    size_t said = log.Lines().size();
    if (index < said) cell.SetHeight(rows.ShowLine(log.Lines()[index], cell));
    else if (index - said < helps.open.size()) cell.SetHeight(rows.ShowHelp(helps.open[index - said], cell));
}

// ---- What the player says and shows

void GuildChatController::SendTyped() {
    InputField& field = *view.ChatInputFieldInputField;
    std::string text(Trimmed(field.Text()));
    if (text.empty()) return field.SetText("");
    if (!MaskWord::Instance().Check(text)) {
        NoticeController::Open(*this, {.DescString = Text("UI_Guild_BadWord")});
        return;
    }
    field.SetText("");
    SendChat(TypeText, text);
}

void GuildChatController::OnClickEmoji(bool open) {
    view.StickersTransform->SetActive(open);
    view.EmojiCloseButtonTransform->SetActive(open);
    if (!open) return;
    const std::vector<GuildEmojiConfig>& stickers = GuildModel::Instance().GuildConfigs().GuildEmoji;
    LongList::Show<GuildEmojiCellView>(*view.EmojiScrollViewScrollRect, stickers.size(), [this](GuildEmojiCellView& cell, int place) {
        int id = GuildModel::Instance().GuildConfigs().GuildEmoji[static_cast<size_t>(place)].Id;
        cell.IconImage->SetSprite(GuildModel::Instance().EmojiSprite(id));
        cell.Button->OnClick([this, id] {
            if (!view.StickersTransform->Active()) return;
            OnClickEmoji(false);
            SendChat(TypeEmoji, std::to_string(id));
        });
    });
}

void GuildChatController::OnClickFlaunt() {
    WaitingManager::Instance().OpenWindow(30, 1, *this);
    SendChat(TypeFlaunt, myDress, [this](bool sent) {
        WaitingManager::Instance().CloseWindow();
        if (!sent) return;
        Save().FlauntTime = Today();
        GuildHelper::Instance().SendBi(GuildEventType::GuildShowOffFashion);
        RefreshButtons();
    });
}

void GuildChatController::LikeChat(const ChatLine& line, Ref<Clip> heart) {
    if (!heart || heart->Playing()) return;                  // tapped twice
    heart->Play();
    refreshMessageTime = Clock::Instance().Time() + 1;
    CILikeChat request;
    request.set_ilike_type(LIKE);
    request.set_chat_id(line.id);
    request.set_user_id(rows.myUid);
    request.set_to_user_id(line.user);
    APIManager::Instance().Send(
        *this, request,
        [this, id = line.id](const SILikeChat& reply) {
            GuildHelper::Instance().SendBi(GuildEventType::GuildLikesFashion);
            std::vector<uint64_t> likes(reply.ilike_user_ids().begin(), reply.ilike_user_ids().end());
            refreshActionQueue.push_back([this, id, likes] {
                if (log.SetLikes(id, likes)) Rebuild({}, View::Stay);
            });
        },
        [](ErrorCode code, const std::string&, const SILikeChat*) { GuildHelper::Instance().ShowErrorTip(code); });
}

// ---- Help

void GuildChatController::HelpOther(const HelpCall& help, Ref<Node> row) {
    Node* button = row ? row->FindBelow("HelpButton") : nullptr;
    if (!button || !button->Active()) return;
    button->SetActive(false);                                // one tap is enough, however long the server takes
    GuildHelper::Instance().Help(help.id, help.user, OwnedBy(*this, [this, row](ErrorCode code, const SGuildHelp* calls) {
        constexpr float fading = 0.8f;
        if (code != ErrorCode::Success) {
            GuildHelper::Instance().ShowErrorTip(code);
            Rebuild({}, View::Stay);                         // brings the button back
            return GetGuildChats(false);
        }
        Node* there = row && row->ActiveInTree() ? row->FindBelow("HelpButton") : nullptr;
        if (there && !there->Active()) {                     // the row still shows this call
            refreshMessageTime = Clock::Instance().Time() + fading;   // after that the next call may take this row
            Tween::Fade(*row->Get<CanvasGroup>(), 0, fading);
        }
        if (calls) Merge({}, ReadHelps(calls->list()), View::Stay);
        else GetGuildChats(false);
    }));
}

void GuildChatController::OnClickAssistant() {
    CGuildSendHelp request;
    request.set_gained(static_cast<uint32_t>(std::clamp<int64_t>(Save().AssistantSpeedTime, 0, GuildDefine::C_GuildAssistantCD)));
    AskGuild(*this, request, [this](const SGuildSendHelp& reply) {
        Save().AssistantSpeedTime = 0;
        Save().LastRequestHelpTime = GameDay::Now();
        Merge({}, ReadHelps(reply.list()), View::End);
        GuildHelper::Instance().SendBi(GuildEventType::GuildMembersAskForHelp);
    });
}

// Refuses if the payment would bring no helpers: the player is the only member, or has as many helpers as possible.
void GuildChatController::OnClickAssistantSpeed() {
    if (guildInfo->base_info().member_count() < 2) {
        NoticeController::Open(*this, {.DescString = Text("UI_Guild_help_alone")});
        return;
    }
    auto offer = [this](const auto& helpers) {
        if (static_cast<int>(helpers.size()) < GuildAssistantModel::Instance().MaxCount())
            GuildMainUIChatRequestSpeedUIController::Open(*this, [this] { OnClickAssistant(); });
        else NoticeController::Open(*this, {.DescString = Text("UI_GameStart_AtMaxAssistant")});
    };
    GuildAssistantModel::Instance().GetInfo(*this, offer, true);
}

// ---- The first visit

bool GuildChatController::BeginGuide() {
    if (WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildFirstReward)) return false;
    return ShowChatGuide() || ShowHelpGuide() || ShowRewardGuide();
}

bool GuildChatController::ShowChatGuide() {
    WorldGuideData guide{.step = GuideStepEnum::E_GuildChat,
                         .target = Owner(),
                         .tutorialId = 6004,
                         .fullClick = true,
                         .autoClickTime = 25,
                         .showArrow = false,
                         .radiusScale = 0};
    guide.callback = [this] { ShowHelpGuide(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}

bool GuildChatController::ShowHelpGuide() {
    if (!view.RequestAssistantButtonTransform->ActiveInTree()) return ShowRewardGuide();
    WorldGuideData guide{.step = GuideStepEnum::E_GuildHelp,
                         .target = *view.RequestAssistantButtonTransform,
                         .tutorialId = 6005,
                         .forceGuide = false,
                         .isOval = true};            // a circle would include the button above, which shows the player's outfit
    guide.callback = [this] {
        if (view.RequestAssistantButtonTransform->Active()) OnClickAssistant();
        ShowRewardGuide();
    };
    guide.callbackOutside = [this] { ShowRewardGuide(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}

// The welcome present is booked before it flies.
bool GuildChatController::ShowRewardGuide() {
    WorldGuideData guide{.step = GuideStepEnum::E_GuildFirstReward,
                         .target = Owner(),
                         .tutorialId = 6006,
                         .fullClick = true,
                         .autoClickTime = 25,
                         .showArrow = false,
                         .showAwardTag = true,
                         .radiusScale = 0};
    guide.callback = [this] {
        CommonUtils::AddReward(DiamondReward, GuildDefine::C_JoinGuildReward, {ItemChangeReason::ClaimEventReward});
        EffectManager::Instance().FlyReward(DiamondReward, GuildDefine::C_JoinGuildReward, Owner().World(), 1.2f);
    };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}
