// For players without a guild: a list of guilds to join, and a form to found one.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildJoinCreateView.h"

#include <vector>

class GuildFormController;

class GuildJoinCreateController : public WindowOf<GuildJoinCreateView> {
public:
    static GuildJoinCreateController* Open(std::vector<Protocol::GuildBaseInfo> guilds);

private:
    void PrivateAwake() override;
    Node* BackKeyButton() const override;                    // the filter's while it is open
    void BindFilter();
    void SetGuildList(std::vector<Protocol::GuildBaseInfo> guilds);
    void SearchGuildList(const Protocol::CQueryGuildList& request);
    void SearchByFilter();
    void SetBounds(int from, int to);
    void SetLocation(const std::string& code);
    void JoinGuild(uint64_t gid);
    void OnClickCreate();
    void ShowGuide(int part);

    std::shared_ptr<std::vector<Protocol::GuildBaseInfo>> guildList;
    Ref<GuildFormController> form;
    std::string curLocation;                                 // of the filter
    int least = 1, most = 1;                                 // number of members
};
