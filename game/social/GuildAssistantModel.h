// Guild members who help in a level.
#pragma once

#include "engine/core/Manager.h"

struct GuildHelperInfo {
    std::string hid, name, dress, attr;
};

class GuildAssistantModel : public Manager<GuildAssistantModel> {
public:
    // Who can be asked now. `force` asks the server in any case.
    void GetInfo(Component& owner, std::function<void(const std::vector<GuildHelperInfo>&)> done, bool force = false);
    std::optional<GuildHelperInfo> UseHelper(const std::string& hid);   // none when he cannot come
    int MaxCount() const;                                    // how many can be asked
};
