// Guild members who help in a level.
#pragma once

#include "engine/core/Manager.h"

struct GuildHelperInfo {
    std::string hid, name, dress;                            // hid: "<request>_<member>"
};

class GuildAssistantModel : public Manager<GuildAssistantModel> {
public:
    // The members who can be asked now; empty if the server doesn't answer. `force`: asks the server even if they are known.
    void GetInfo(Component& owner, std::function<void(const std::vector<GuildHelperInfo>&)> done, bool force = false);
    // Uses up a helper for a level. If the level is started again, the same one stays. Returns none if they aren't available.
    std::optional<GuildHelperInfo> UseHelper(const std::string& hid);
    int MaxCount() const { return 20; }                      // how many helpers can be available at once
    void Clear();

private:
    void UseHelperToServer(std::function<void()> done);

    std::vector<GuildHelperInfo> helpers;
    bool known = false;
    std::optional<GuildHelperInfo> taken;                    // the helper used last
};
