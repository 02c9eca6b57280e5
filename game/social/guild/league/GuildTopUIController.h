// The best guilds of all, with the player's own below them if it is among them.
#pragma once

#include "game/social/guild/GuildLeagueModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildTopUIView.h"

class GuildTopUIController : public WindowOf<GuildTopUIView> {
public:
    static void Open(GuildLeagueModel::Ranking ranking, uint64_t ownGuild);

private:
    void Show(uint64_t ownGuild);
    void ShowCell(GuildTopCellView& cell, int place, bool own) const;

    GuildLeagueModel::Ranking ranking;
};
