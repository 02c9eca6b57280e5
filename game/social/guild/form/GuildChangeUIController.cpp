#include "game/social/guild/form/GuildChangeUIController.h"

#include "engine/ui/Controls.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/GuildRequest.h"
#include "game/social/guild/form/GuildFormController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"

WINDOW(GuildChangeUIController, "Guild/GuildChangeUI")

void GuildChangeUIController::Open(std::shared_ptr<Protocol::GuildInfo> guild) {
    UIManager::Instance().OpenWindow<GuildChangeUIController>("Guild/GuildChangeUI", UIWindowType::PopupTip, [&](GuildChangeUIController& window) {
        window.Info = guild;
        window.form->Show(guild->base_info());
    });
}

void GuildChangeUIController::PrivateAwake() {
    form = view.FormTransform->Add<GuildFormController>();
    view.SaveButtonButton->OnClick([this] { OnClickSave(); });
}

void GuildChangeUIController::OnClickSave() {
    const Protocol::GuildBaseInfo* about = form->Read();
    if (!about) return;
    AskGuild(*this, GuildFormController::Fill<Protocol::CModifyGuildInfo>(*about), [this](const Protocol::SModifyGuildInfo& reply) {
        if (reply.has_guild_info()) *Info->mutable_base_info() = reply.guild_info();
        GuildMainUIController::Refresh();
        Close();
    });
}
