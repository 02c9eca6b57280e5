// The guild's settings, for its leader and managers.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/GuildChangeUIView.h"

class GuildFormController;

class GuildChangeUIController : public WindowOf<GuildChangeUIView> {
public:
    static void Open();

private:
    void PrivateAwake() override;
    void OnClickSave();

    Ref<GuildFormController> form;
};
