#include "game/social/guild/league/GuildPromoteUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/GuildConfigs.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/Presents.h"
#include "game/services/GuildEvent.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(GuildPromoteUIController, "Guild/GuildPromoteUI")

// Gets all that wait, as the player may not have looked for weeks, and shows them together. If one fails, it shows those that have come.
static void GetRewards(RewardList goods) {
    GuildLeagueModel& leagues = GuildLeagueModel::Instance();
    auto show = [arriving = Arriving(goods)] { CommonGetRewardController::Open(arriving); };
    if (leagues.Rewards().empty()) return Presents::Show(show);
    leagues.GetReward(leagues.Rewards().front(), [next = leagues.Rewards().front(), goods, show](bool came) mutable {
        if (!came) return Presents::Show(show);
        for (auto& [id, count] : next.Goods()) goods[id] += count;
        GetRewards(std::move(goods));
    });
}

void GuildPromoteUIController::ShowLastResult(Component& owner) {
    const std::vector<GuildLeagueModel::Reward>& rewards = GuildLeagueModel::Instance().Rewards();
    bool seen = GuildLeagueModel::Instance().IsGettingReward();
    if (rewards.empty() || seen || UIManager::Instance().GetUIWindow("Guild/GuildPromoteUI")) return;
    int change = rewards.back().change;
    GuildHelper::Instance().SendBi(change > 0   ? GuildEventType::GuildPromotion
                                   : change < 0 ? GuildEventType::GuildDrop
                                                : GuildEventType::GuildMaintenance);
    Open(owner, rewards.back().tier + change, change, [] { GetRewards({}); });
}

void GuildPromoteUIController::Open(Component& owner, int64_t tier, int change, std::function<void()> seen) {
    UIManager::Instance().OpenWindow<GuildPromoteUIController>("Guild/GuildPromoteUI", UIWindowType::PopupTip, [&](GuildPromoteUIController& window) {
        window.action = OwnedBy(owner, seen);
        window.Show(tier, change);
    });
}

void GuildPromoteUIController::Show(int64_t tier, int change) {
    static constexpr struct {
        const char *number, *state, *sound;
    } ways[] = {{"3", "GuildPromoteUI_Down", "sfx_ui_GuildDan_Down"},
                {"2", "GuildPromoteUI_keep", "sfx_ui_GuildDan_Keep"},
                {"1", "GuildPromoteUI_Up", "sfx_ui_GuildDan_Up"}};
    const auto& way = ways[std::clamp(change, -1, 1) + 1];
    curLevel = tier;
    const GuildModel& guilds = GuildModel::Instance();
    view.TierImage->SetSprite(guilds.LevelSprite(tier - change));
    view.TitleTextMesh->SetText(Text(std::string("&key.UI_Guild_Promotion_Title") + way.number));
    view.DescribeText->SetText(Text(std::string("&key.UI_Guild_Promotion_Desc") + way.number, Text(guilds.League(tier).LevelDec)));
    Sound::Instance().PlayEffect(way.sound);
    view.Animator->Play(way.state);
    Tween::After(view.Animator->LengthOf(way.state), [this] { canClose = true; }).On(*this);
}

void GuildPromoteUIController::OnClipEvent(const std::string& event) {
    if (event == "close") view.TierImage->SetSprite(GuildModel::Instance().LevelSprite(curLevel));
}

void GuildPromoteUIController::Close() {
    if (!canClose || IsClosing()) return;
    auto seen = std::exchange(action, {});
    UIWindow::Close();
    if (seen) seen();
}
