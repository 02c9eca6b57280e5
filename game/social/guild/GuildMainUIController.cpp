#include "game/social/guild/GuildMainUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/social/PlayerInfoModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/chat/GuildChatController.h"
#include "game/social/guild/league/GuildLeagueController.h"
#include "game/social/guild/members/GuildMainInfoController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_common.pb.h"

WINDOW(GuildMainUIController, "Guild/GuildMainUI")

GuildMainUIController* GuildMainUIController::Open(std::shared_ptr<Protocol::GuildInfo> guild, int tab, bool ask) {
    return UIManager::Instance().OpenWindow<GuildMainUIController>(
        "Guild/GuildMainUI", UIWindowType::PopupTip, [&](GuildMainUIController& window) { window.Show(guild, tab, ask); });
}

void GuildMainUIController::Refresh() {
    if (auto* window = UIManager::Instance().GetUIWindow<GuildMainUIController>("Guild/GuildMainUI")) window->ShowGuild();
}

std::vector<Toggle*> GuildMainUIController::Toggles() const {
    return {&*view.ChatToggleToggle, &*view.LeagueToggleToggle, &*view.MyGuildToggleToggle};
}

int GuildMainUIController::GetToggleIndex() const {
    std::vector<Toggle*> toggles = Toggles();
    auto on = std::ranges::find_if(toggles, &Toggle::On);
    return on == toggles.end() ? -1 : static_cast<int>(on - toggles.begin());
}

void GuildMainUIController::PrivateAwake() {
    CommonUtils::PlayWindowMusic("bgm_guild");
    chat = view.ChatGroupTransform->Add<GuildChatController>();
    league = view.LeagueGroupTransform->Add<GuildLeagueController>();
    members = view.MyGuildGroupTransform->Add<GuildMainInfoController>();
    Node* pages[] = {&*view.ChatGroupTransform, &*view.LeagueGroupTransform, &*view.MyGuildGroupTransform};
    std::vector<Toggle*> toggles = Toggles();
    for (size_t i = 0; i < toggles.size(); ++i) {
        pages[i]->SetActive(false);
        Keep(toggles[i]->Changed.Add([page = pages[i]](bool on) { page->SetActive(on); }));
    }
}

void GuildMainUIController::Show(std::shared_ptr<Protocol::GuildInfo> guild, int tab, bool ask) {
    GuildModel::Instance().Enter(std::move(guild));
    GuildLeagueModel& leagues = GuildLeagueModel::Instance();
    PlayerSave().Guild.LastOpenLeagueID = leagues.GetID();
    leagues.SetRedPoint();
    if (tab < 0) tab = GetToggleIndex();
    if (tab < 0) tab = WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildFirstReward) ? League : Chat;
    ShowGuild();
    Toggles()[static_cast<size_t>(std::min(tab, +MyGuild))]->Set(true);
    if (ask) chat->OnClickAssistant();
    // Players who have just joined don't know this week's task yet.
    if (leagues.GetID() == 0) leagues.GetBaseInfo(OwnedBy(*this, [this](GuildLeagueModel::Info info) {
        if (info) members->Init(GuildModel::Instance().GuildInfo());
    }));
}

void GuildMainUIController::ShowGuild() {
    const std::shared_ptr<Protocol::GuildInfo>& guild = GuildModel::Instance().GuildInfo();
    view.TitleTextText->SetPlainText(guild->base_info().name());
    uint32_t tier = 0;
    for (Node* piece : view.TierTransforms()) piece->SetActive(++tier <= guild->base_info().level());
    members->Init(guild);
    league->Init(guild);
    chat->Init(guild);
}

void GuildMainUIController::OnCloseWindow(bool) {
    GuildHelper::Instance().Clear();
    PlayerInfoModel::Instance().Clear();
    CommonUtils::PlayPlaceMusic();
}
