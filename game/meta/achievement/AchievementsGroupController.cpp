/*
 * Shows the achievements window with its tabs for goals and albums. PrivateAwake takes the sorted
 * goals from AchievementModel and lets the list fill its cells through Show, which also decides
 * whether a cell's button claims or leads to the goal. Claim pays and has the list refreshed,
 * while GoTo closes the windows and opens the place where the goal can be pursued. Explain runs
 * once on opening and may point a guide at the first goal; its callback ends in the same Claim as
 * the button.
 */
#include "game/meta/achievement/AchievementsGroupController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ClientMgr.h"
#include "views/AchievementsItemView.h"

WINDOW(AchievementsGroupController, "Common/AchievementsGroup")

void AchievementsGroupController::OpenAlbums() {
    auto* window = UIManager::Instance().OpenWindow<AchievementsGroupController>("Common/AchievementsGroup", UIWindowType::Normal);
    if (window) window->view.AlbumsTabToggle->Set(true);
}

void AchievementsGroupController::PrivateAwake() {
    // Must be filled before the list is built, since `show` looks up its rows by place. The order
    // is taken once, so a goal keeps its place after a claim until the window is made anew.
    rows = AchievementModel::Instance().InOrder();
    auto show = [this](AchievementsItemView& cell, int place) { Show(*rows[static_cast<size_t>(place)], cell); };
    goals = &LongList::Show<AchievementsItemView>(*view.GoalsScrollRect, rows.size(), show);
    Keep(view.AlbumsTabToggle->Changed.Add([this](bool on) {
        view.AlbumsTransform->SetActive(on);
        view.GoalsTransform->SetActive(!on);
        // Sent when the albums tab is switched off, which is when the goals come into view.
        if (!on) ZIRA::Instance().SendGameEvent(GameEventType::GameEventAchievementTapTab, "achievement");
    }));
    Run(Explain());
}

void AchievementsGroupController::OnCloseWindow(bool) {
    EventDispatcher::Raise(RefreshLobbyEvent{});
}

void AchievementsGroupController::Show(const AchievementConfig& row, AchievementsItemView& cell) {
    AchievementModel::Progress now = AchievementModel::Instance().GetProgress(row);
    // Claimable is tested first, then completed. What is set in one case has to be set in the
    // other cases too, because the same cell is filled again after a claim and would otherwise
    // keep its old look.
    cell.Image->SetSprite(now.claimable ? "UICommon:card_green" : now.completed ? "UICommon/Frame:card_done" : "UICommon:card");
    cell.IconImage->SetSprite("UICommon:" + row.AchievementIcon);
    cell.NameText->SetText(Text(row.Desc, Utils::FormatNumber(now.displayNum)));
    cell.ProgressImage->SetFill(Filled(Ratio(now.progress, now.needNum)));
    cell.CountText->SetText(fmt::format("{}/{}", Utils::FormatNumber(now.progress), Utils::FormatNumber(now.needNum)));
    for (int star = 0; Image* image : cell.StarImages()) {
        // `star` is raised in the next line, after its last use for this image. With 3 stars and 1
        // claimed, the images show one full and two empty stars; with 0 stars, which means a
        // repeatable goal, all are hidden.
        image->Owner().SetActive(star < now.stars);
        image->SetSprite(star++ < now.currentStar ? "UICommon:icon_star" : "UICommon:icon_star_empty");
    }
    cell.RewardView.transform->SetActive(!now.completed);
    cell.RewardView.IconImage->SetSprite("UICommon:icon_gem");
    cell.RewardView.AmountText->SetText(std::to_string(now.diamonds));
    cell.ButtonTransform->SetActive(!now.completed);
    cell.ButtonImage->SetSprite(now.claimable ? "UICommon:button_green" : "UICommon:button_blue");
    cell.ButtonWordText->SetText(Text(now.claimable ? "UI_button_claim_text" : "UI_button_go!_text"));
    // `claimable` is copied when the cell is filled, so the button acts as its word says until the
    // next filling. `row` refers to the table's entry, not to a local copy.
    cell.ButtonButton->OnClick([this, &row, &cell, claimable = now.claimable] {
        // The icon's position is read at the tap, because the list may have been scrolled since
        // the cell was filled.
        if (claimable) Claim(row.Id, cell.RewardView.IconTransform->World());
        else GoTo(row);
    });
}

void AchievementsGroupController::Claim(int id, Vec2 from) {
    // ClaimReward checks again and returns 0 if nothing can be claimed, so a late tap pays nothing
    // and no gems fly.
    if (int diamonds = AchievementModel::Instance().ClaimReward(id)) EffectManager::Instance().FlyReward(DiamondReward, diamonds, from, 1.2f);
    claimedAt = Clock::Instance().RealTime();
    // The count stays the same. The cells need new numbers and a new button action, as the old
    // action still has the `claimable` from before.
    goals->SetCount(goals->Count());
}

// Leads to where the goal can be reached, but not right after a claim: a second tap was meant for the "Claim" that stood there.
void AchievementsGroupController::GoTo(const AchievementConfig& row) {
    // After a claim at 10.0 seconds, a tap at 10.5 is ignored and one at 10.8 is followed.
    if (Clock::Instance().RealTime() - claimedAt < 0.7) return;
    using Type = EAchievementType;
    // This window is among those that are closed, so the steps below use `row` and the managers
    // but none of the window's own members. Keep it that way.
    UIManager::Instance().CloseAllWindows();
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return;
    bool upgrades = row.Type == Type::UPGRADE_VOZIVER_WARE || row.Type == Type::COMPLETE_ALL_UPGRADE;
    bool guild = row.Type == Type::RECEIVED_GUILD_MEMBER_HELP || row.Type == Type::HELP_GUILD_MEMBER;
    // Takes the restaurant of the first listed upgrade: 3_12_2,4_7_1 gives 3.
    int seller = upgrades ? CommonUtils::StringToInt(std::string_view(row.Arg1).substr(0, row.Arg1.find('_'))) : 0;
    // The order carries the fallbacks. A locked restaurant, or a guild that is not available yet,
    // matches none of the branches and ends at the next level, like the goals without a place of
    // their own.
    if (upgrades && ClientMgr::Instance().IsUnlock(seller)) NewUpGradeUIController::OpenFor(seller);   // locked: play levels first
    else if (row.Type == Type::COST_COIN_ON_UPGRADE) NewUpGradeUIController::Open();
    else if (guild && GuildModel::Instance().ShouldShowGuildIcon()) GuildHelper::Instance().EnterGuild(GuildMainUIController::Chat);
    else EventDispatcher::Raise(PlayNextLevelEvent{});
}

Routine AchievementsGroupController::Explain() {
    // Looking at the first row is enough, because InOrder puts the goal with the highest ratio of
    // progress to need in front.
    bool due = !rows.empty() && AchievementModel::Instance().GetProgress(*rows.front()).claimable &&
               !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GetAchievement);
    if (!due) co_return;
    constexpr float pause = 0.5f;
    WaitingManager::Instance().OpenWindow(pause, 2 * pause);   // only catches taps: its sign would make the window dark, bright and dark
    co_await Seconds(pause);
    Node* first = goals->CellOf(0);
    Node* button = first ? first->Find("Button") : nullptr;
    // The cell is looked up after the pause and may still be missing. Then the guide is left out,
    // and its step is not marked as finished here.
    if (!button) co_return;
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_GetAchievement;
    guide.target = *button;
    guide.isOval = true;                             // a circle would include the next goal's button
    guide.maxWaitTime = 10;
    // The id and position are copied now, so the callback does not depend on the cell. Going
    // through Claim also starts the short time in which GoTo ignores taps.
    guide.callback = [this, id = rows.front()->Id, from = button->World()] { Claim(id, from); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}
