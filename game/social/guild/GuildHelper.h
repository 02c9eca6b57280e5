// Opens the guild, and does what all guild windows share: members' figures and heads, badges, and error messages.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/ErrorCode.h"
#include "game/social/guild/GuildMessages.h"

#include <deque>

class Image;
enum class GuildEventType;
struct Sprite;

class GuildHelper : public Manager<GuildHelper> {
public:
    // Opens the guild's window, or the list of guilds to join. An open window is brought up to date. `ask`: calls for help at once.
    void EnterGuild(int tab = -1, bool ask = false);
    void ReloadGuild();                                      // the open window shows something that is over, like a league: opens it again
    void RefreshGuild();                                     // the guild has changed elsewhere: updates the open window
    void Welcome(const Protocol::GuildInfo& guild);          // when the player has just become a member
    void CreateGuild(const Protocol::GuildBaseInfo& about);  // founds a guild for the player, for diamonds
    // Answers a member's call for help. This counts even if nobody waits for the answer any more; pass OwnedBy(*this, ...).
    using HelpAnswer = std::function<void(ErrorCode code, const Protocol::SGuildHelp* calls)>;   // `calls`: null if unknown
    void Help(uint64_t call, uint64_t member, HelpAnswer answer, bool again = false);
    void GetGuildTipsInfo();                                 // asks the server for news, for the red dots
    void RefreshChatRedPoint();
    // For errors of guild requests. If they show that the player's guild or post has changed elsewhere, updates the open window.
    void ShowErrorTip(ErrorCode code);
    void SendBi(GuildEventType type, uint64_t targetId = 0);
    int64_t GetAssistantEndTime(int64_t start) const;        // when the player can call for help again after `start`; seconds UTC

    // -- These load in the background; the node's latest call wins. Until it has loaded, a picture shows its own sprite.
    void SetRole(Node& parent, const std::string& dress);    // a member's figure, its feet at the node's origin
    void ReleaseRole(Node& parent);
    void SetHead(Image& image, const std::string& dress);
    void SetHead(Image& image, uint64_t uid);
    void SetBadgeIcon(Node& badge, const Protocol::GuildBadgeInfo& info);   // `badge` is a GuildBadge

    void Clear();                                            // when the guild's windows have closed

private:
    struct Task {
        Ref<Node> target;
        std::string look;
        bool figure = false;
    };
    void Step() override;
    void Show(const Task& task);

    bool reloadPending = false;                              // the guild's window is opened again when the window over it closes
    int latestRequest = 0;                                   // counts attempts and time-outs; earlier answers are ignored
    std::deque<Task> tasks;
    std::map<std::string, std::shared_ptr<const Sprite>> heads;   // by look, as long as the guild is open
};
