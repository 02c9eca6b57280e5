// The home of a guild's member: its talk, its league and its people, a page each.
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

    // One that is open shows this guild from now on. Without a tab it stays on its own, or begins where there is most to see.
    static GuildMainUIController* Open(std::shared_ptr<Protocol::GuildInfo> guild, int tab = -1, bool ask = false);
    // The guild was changed by another window; it is shown anew where it is open.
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
