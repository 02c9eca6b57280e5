// The seven leagues, one above the other. Any tap closes it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GuildDanHelpView.h"

class GuildDanHelpController : public WindowOf<GuildDanHelpView> {
public:
    static void Open();

private:
    void PrivateAwake() override;
};
