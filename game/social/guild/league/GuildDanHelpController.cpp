#include "game/social/guild/league/GuildDanHelpController.h"

#include "engine/ui/Controls.h"
#include "game/ui/windows/UIManager.h"

WINDOW(GuildDanHelpController, "Guild/GuildDanHelp")

void GuildDanHelpController::Open() { UIManager::Instance().OpenWindow("Guild/GuildDanHelp", UIWindowType::PopupTip); }

void GuildDanHelpController::PrivateAwake() {
    view.Button->OnClick([this] { Close(); });
    view.Button->IgnoreClicks();                     // a double tap doesn't close it again
}
