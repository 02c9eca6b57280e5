// The guild's settings, for who leads it.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildChangeUIView.h"

#include <memory>

class GuildFormController;

class GuildChangeUIController : public WindowOf<GuildChangeUIView> {
public:
    static void Open(std::shared_ptr<Protocol::GuildInfo> guild);

private:
    void PrivateAwake() override;
    void OnClickSave();

    std::shared_ptr<Protocol::GuildInfo> Info;
    Ref<GuildFormController> form;
};
