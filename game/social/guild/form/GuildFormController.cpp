#include "game/social/guild/form/GuildFormController.h"

#include "engine/core/Ascii.h"
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/MaskWord.h"
#include "game/core/OwnedBy.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/form/GuildEditBadgeUIController.h"
#include "game/social/guild/form/SelectNationController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "proto/guild_common.pb.h"

GuildFormController::GuildFormController() : info(std::make_unique<Protocol::GuildBaseInfo>()) {}
GuildFormController::~GuildFormController() = default;

void GuildFormController::Created() {
    if (!view.FindChildren(Owner(), false)) return;
    constexpr int step = 10;
    view.CountGroupView.SubtractButtonButton->OnClick([this] { SetSmile(static_cast<int>(info->smile()) - step); });
    view.CountGroupView.IncreaseButtonButton->OnClick([this] { SetSmile(static_cast<int>(info->smile()) + step); });
    view.EditButtonButton->OnClick([this] {
        GuildEditBadgeUIController::Open(info->badge(), OwnedBy(*this, [this](const Protocol::GuildBadgeInfo& badge) { SetBadgeInfo(badge); }));
    });
    view.SelectButtonButton->OnClick([this] {
        SelectNationController::Open(info->location(), OwnedBy(*this, [this](const std::string& code) { SetLocation(code); }));
    });
}

void GuildFormController::Show(const Protocol::GuildBaseInfo& about) {
    *info = about;
    view.NameInputField->SetText(about.name());
    view.DescriptionInputField->SetText(about.desc());
    (about.join_type() == Protocol::PUBLIC ? view.PublicToggleToggle : view.CloseToggleToggle)->Set(true);
    SetSmile(static_cast<int>(about.smile()));
    SetLocation(about.location());
    SetBadgeInfo(about.badge());
}

void GuildFormController::SetSmile(int value) {
    constexpr int most = GuildDefine::C_MaxGuildSmileNumber;
    info->set_smile(static_cast<uint32_t>(std::clamp(value, 0, most)));
    view.SmilesText->SetText(std::to_string(info->smile()));
    view.CountGroupView.SubtractButtonButton->SetInteractable(info->smile() > 0);
    view.CountGroupView.IncreaseButtonButton->SetInteractable(info->smile() < most);
}

void GuildFormController::SetLocation(const std::string& code) {
    info->set_location(code);
    view.CountryTextMesh->SetText(GuildModel::CountryName(code));
}

void GuildFormController::SetBadgeInfo(const Protocol::GuildBadgeInfo& badge) {
    if (&badge != &info->badge()) *info->mutable_badge() = badge;
    GuildHelper::Instance().SetBadgeIcon(*view.BadgeTransform, badge);
}

const Protocol::GuildBaseInfo* GuildFormController::Read() {
    info->set_name(std::string(Trimmed(view.NameInputField->Text())));
    info->set_desc(std::string(Trimmed(view.DescriptionInputField->Text())));
    info->set_join_type(view.PublicToggleToggle->On() ? Protocol::PUBLIC : Protocol::PRIVATE);
    if (info->name().empty()) {
        CommonUtils::ShowCommonTip("&key.UI_Guild_Dialog_GuildNameEmpty");
        return nullptr;
    }
    if (MaskWord::Instance().Check(info->name()) && MaskWord::Instance().Check(info->desc())) return info.get();
    NoticeController::Open(*this, {.DescString = Text("UI_Guild_BadWord")});
    return nullptr;
}
