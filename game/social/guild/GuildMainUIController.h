// The window of the player's guild, with a page each for its chat, its league and its members.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildMainUIView.h"

#include <memory>

class GuildChatController;
class GuildLeagueController;
class GuildMainInfoController;

class GuildMainUIController : public WindowOf<GuildMainUIView> {
public:
    enum Tab { Chat, League, MyGuild };

    // An open window changes to this guild. Without a tab it keeps its page, or begins with the league, or for new members with the chat.
    static GuildMainUIController* Open(std::shared_ptr<Protocol::GuildInfo> guild, int tab = -1, bool ask = false);
    // Updates the window, if it is open, after a change to the guild.
    static void Refresh();

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Show(std::shared_ptr<Protocol::GuildInfo> guild, int tab, bool ask);
    void ShowGuild();
    int GetToggleIndex() const;                              // -1 before the first one is chosen

    std::vector<Toggle*> Toggles() const;
    Ref<GuildChatController> chat;
    Ref<GuildLeagueController> league;
    Ref<GuildMainInfoController> members;
};
