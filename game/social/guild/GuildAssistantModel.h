// Guild members who help in a level.
#pragma once

#include "engine/core/Manager.h"

struct GuildHelperInfo {
    std::string hid, name, dress;                            // hid: "request_member"
};

class GuildAssistantModel : public Manager<GuildAssistantModel> {
public:
    // Who can be asked now; nobody when the server does not answer. `force` asks it in any case.
    void GetInfo(Component& owner, std::function<void(const std::vector<GuildHelperInfo>&)> done, bool force = false);
    // Takes a helper for a level, who comes once. For a level that begins anew the same one stays; none when he cannot come.
    std::optional<GuildHelperInfo> UseHelper(const std::string& hid);
    int MaxCount() const { return 20; }                      // how many can be asked
    void Clear();

private:
    void UseHelperToServer(std::function<void()> done);

    std::vector<GuildHelperInfo> helpers;
    bool known = false;
    std::optional<GuildHelperInfo> taken;                    // the last one
};
