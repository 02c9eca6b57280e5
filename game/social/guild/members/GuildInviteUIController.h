// Invites others into the guild: players without one, or friends.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildInviteUIView.h"

#include <memory>
#include <set>
#include <vector>

class PlayerListCellView;

class GuildInviteUIController : public WindowOf<GuildInviteUIView> {
public:
    static void Open();

private:
    struct Page {
        std::vector<std::shared_ptr<const Protocol::RecommandPlayerInfo>> players;
        int offset = 0;                                      // how many the server has sent, duplicates included
        bool loading = false;
    };
    void PrivateAwake() override;
    Page& CurrentPage() { return friends ? fbPlayers : normalPlayers; }
    void Switch(bool toFriends);
    void Request(bool ofFriends);                            // the next players
    void Refresh(bool fromTop);
    void ShowPlayer(PlayerListCellView& cell, size_t place);
    void ClickOnInvite();
    void StartGuide(int part);

    Page normalPlayers, fbPlayers;
    bool friends = false;
    std::set<uint64_t> selected;                             // on both pages
};
