// The way into the guild, and what all its windows show alike: figures, heads and badges of others, and what went wrong.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/ErrorCode.h"
#include "game/social/guild/GuildMessages.h"

#include <deque>

class Image;
enum class GuildEventType;
class Sprite;

class GuildHelper : public Manager<GuildHelper> {
public:
    // Opens it, or the list of those to join. A window that is open already shows what is true now. `ask` calls for help at once.
    void EnterGuild(int tab = -1, bool ask = false);
    void EnterAnew();                                        // what its open hall shows is over, like a league
    void RefreshGuild();                                     // somebody has come or gone: its open window shows it
    void Welcome(const Protocol::GuildInfo& guild);          // he has just become a member
    void Found(const Protocol::GuildBaseInfo& about);        // a guild of the player's own, for diamonds
    // He answers a member's call. It counts for him also when nobody hears the answer any more; say OwnedBy(*this, ...).
    using HelpAnswer = std::function<void(ErrorCode code, const Protocol::SGuildHelp* calls)>;   // null: they are not known
    void Help(uint64_t call, uint64_t member, HelpAnswer answer, bool again = false);
    void GetGuildTipsInfo();                                 // whether there is news, for the red dots
    void RefreshChatRedPoint();
    // Of a call to the guild's server. Who has left or was sent away elsewhere sees it then.
    void ShowErrorTip(ErrorCode code);
    void SendBi(GuildEventType type, uint64_t targetId = 0);
    int64_t GetAssistantEndTime(int64_t start) const;        // seconds; until then who called for help at `start` has to wait

    // -- Each shows one thing at a time: what comes late for another one is dropped. Until it comes a picture shows its own sprite.
    void SetRole(Node& parent, const std::string& dress);    // a member's figure, its feet at the node's origin
    void ReleaseRole(Node& parent);
    void SetHead(Image& image, const std::string& dress);
    void SetHead(Image& image, uint64_t uid);
    void SetBadgeIcon(Node& badge, const Protocol::GuildBadgeInfo& info);   // a GuildBadge

    void Clear();                                            // the guild's windows have closed

private:
    struct Task {
        Ref<Node> target;
        std::string look;
        bool figure = false;
    };
    void Step() override;
    void Show(const Task& task);

    bool waitsForHall = false;                               // it is entered anew when the window over it closes
    int entrances = 0;                                       // so often the player wanted in, or waited in vain
    std::deque<Task> tasks;
    std::map<std::string, std::shared_ptr<const Sprite>> heads;   // by look, as long as the guild is open
};
