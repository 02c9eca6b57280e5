#include "game/social/guild/form/GuildChangeUIController.h"

#include "engine/ui/Controls.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/GuildRequest.h"
#include "game/social/guild/form/GuildFormController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"

WINDOW(GuildChangeUIController, "Guild/GuildChangeUI")

void GuildChangeUIController::Open() {
    UIManager::Instance().OpenWindow<GuildChangeUIController>("Guild/GuildChangeUI", UIWindowType::PopupTip, [](GuildChangeUIController& window) {
        window.form->Show(GuildModel::Instance().GuildInfo()->base_info());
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
        const auto& guild = GuildModel::Instance().GuildInfo();   // may be another record than before, if somebody has joined or left
        if (guild && reply.has_guild_info()) *guild->mutable_base_info() = reply.guild_info();
        GuildMainUIController::Refresh();
        Close();
    });
}
