// The guild's chat: messages, calls for help, and what the player writes, shows and asks for.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildMessages.h"
#include "game/social/guild/chat/GuildChatRows.h"
#include "views/GuildChatView.h"

#include <memory>

class ScrollRectTable;

class GuildChatController : public Component {
public:
    // If it is the same guild again, its messages stay.
    void Init(std::shared_ptr<Protocol::GuildInfo> guild);
    void OnClickAssistant();                                 // calls for help

private:
    enum class View { Stay, End };
    struct HelpCalls {
        std::vector<HelpCall> open;                          // those that still need helpers and that the player hasn't answered
        HelpCall own;                                        // the player's own one, even if enough have helped; id 0: none
    };

    void Created() override;
    void OnEnabled() override;
    void Step() override;
    void RefreshButtons();

    // -- Requests. Answers wait while a row fades out or a heart flies.
    void GetGuildChats(bool older);
    void SendChat(int contentType, const std::string& content, std::function<void(bool)> done = {});
    template <class Reply>
    void RefreshChats(const Reply& reply, uint64_t minAtRequest, View where);
    template <class List>
    HelpCalls ReadHelps(const List& list) const;
    void Merge(GuildChatLog::Answer answer, HelpCalls calls, View where);

    // -- Rows
    void MarkSeen();                                         // everything loaded counts as read
    void Rebuild(const GuildChatLog::Change& change, View where);
    void OnRenderMessage(size_t index, Node& cell);
    bool IsOwn(uint64_t user) const { return user == rows.myUid; }

    // -- What the player does
    void SendTyped();
    void OnClickEmoji(bool open);
    void OnClickFlaunt();
    void LikeChat(const ChatLine& line, Ref<Clip> heart);
    void HelpOther(const HelpCall& help, Ref<Node> row);
    void OnClickAssistantSpeed();

    bool BeginGuide();
    bool ShowChatGuide();
    bool ShowHelpGuide();
    bool ShowRewardGuide();

    GuildChatView view;
    Ref<ScrollRectTable> messageScroll;
    std::shared_ptr<Protocol::GuildInfo> guildInfo;
    GuildChatRows rows;
    std::string myDress;

    GuildChatLog log;
    HelpCalls helps;
    int64_t lastTimestamp = 0;                               // of the server's last answer; 0: none yet
    int allLikeNumber = 0;

    float tickTime = 0, messageTickTime = 0;                 // seconds since the buttons, and the messages, were updated
    double refreshMessageTime = -1;
    std::vector<std::function<void()>> refreshActionQueue;
    std::string unconfirmed;                                 // the last text that failed or got no answer; it is put back into the field
    bool loadingOlder = false;
    bool unseen = false;                                     // new messages came while the page was hidden
};
