#include "game/lobby/SetController.h"

#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/Text.h"
#include "game/core/TextUtils.h"
#include "game/downloads/VersionManager.h"
#include "game/net/AccountManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/ui/SetModel.h"
#include "game/ui/windows/UIManager.h"
#include "platform/LocalNotifications.h"
#include "platform/SocialAccess.h"

WINDOW(SetController, "Common/Set")

void SetController::PrivateAwake() {
    SetModel& settings = SetModel::Instance();
    view.MusicToggle->SetQuietly(!settings.MusicClose());
    view.SoundToggle->SetQuietly(!settings.SoundClose());
    Keep(view.MusicToggle->Changed.Add([&settings](bool on) { settings.SetMusicClose(!on); }));
    Keep(view.SoundToggle->Changed.Add([&settings](bool on) { settings.SetSoundClose(!on); }));
    LocalNotifications& notifications = LocalNotifications::Instance();
    view.NotifyRowTransform->SetActive(notifications.HasAnswered());
    if (notifications.HasAnswered()) Panel()->SetHeight(Panel()->Size().y + view.NotifyRowTransform->Size().y + 10);
    view.NotifyToggle->SetQuietly(notifications.Enabled());
    Keep(view.NotifyToggle->Changed.Add([&notifications](bool on) { notifications.SetEnabled(on); }));
    view.LanguageButtonButton->OnClick([] { UIManager::Instance().OpenWindow("Common/ChooseLanguage", UIWindowType::Normal); });
    view.AccountButtonButton->OnClick([this] {
        ConnectUIController::Prompt();
        Close();
    });

    static constexpr const char* letters = "Common/ContactUs";
    view.ContactButtonButton->OnClick([] {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventContactUs, "settings");
        UIManager::Instance().OpenWindow(letters, UIWindowType::Normal);
    });

    if (const auto* cook = RoleManager::Instance().mainRole()) DollManager::GenerateDoll(*view.FigureFigure, cook->Data());
    const std::string& name = PlayerSave().RoleData.RoleName;
    view.NameText->SetPlainText(name.empty() ? Text("Plot_NPC_Name_Chef") : name);
    uint64_t player = CurrentPlayerId();
    view.UserIDText->SetText(fmt::format("{} {}", Text("UI_setting_user_id"), Utils::PlayerIdToString(player)));
    view.VersionText->SetText(VersionManager::Instance().GetResDisplayVersion());
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventSettingsOpen);
    ShowAccount();
}

// There is no signing out: the account is the only way to this save from another device.
void SetController::ShowAccount() {
    bool connected = AccountManager::Instance().HasBindFacebook();
    view.AccountButtonTransform->SetActive(SocialAccess::Instance().Supported());
    view.AccountButtonButton->SetInteractable(!connected);
    view.AccountWordTextMesh->SetTerm(connected ? "UI_LinkAccount_FacebookConnected" : "UI_setting_account");
    view.ConnectedTransform->SetActive(connected);
}
