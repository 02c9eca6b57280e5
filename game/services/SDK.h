// Services of other companies that the game uses, as far as this device has them.
#pragma once

#include "game/services/AdjustPlugin.h"

class SDK : public Manager<SDK> {
public:
    AdjustPlugin* adjustPlugin = Attribution::Instance().Ready() ? &AdjustPlugin::Instance() : nullptr;

    void TrackSocialLogin() const {
        if (adjustPlugin) adjustPlugin->TrackEvent("social_login", "{}");
    }
};
