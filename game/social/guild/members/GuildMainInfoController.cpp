/*
 * Shows a guild's page from the message given to Init and starts the guide that suits the player's
 * post. Init keeps the message, decides whether the player may manage the guild, and sorts
 * pointers to the members, from which Show later fills each cell by its place. The buttons and
 * guides read the state that Init leaves, so it has to run before they are used. The sorted
 * pointers lead into the kept message, so the two must be replaced together.
 */
#include "game/social/guild/members/GuildMainInfoController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCommon.h"
#include "game/social/PlayerInfoModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/form/GuildChangeUIController.h"
#include "game/social/guild/league/GuildTopUIController.h"
#include "game/social/guild/members/GuildInformationUIController.h"
#include "game/social/guild/members/GuildInviteUIController.h"
#include "game/social/guild/members/PlayerInformationUIController.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/guild_api.pb.h"
#include "views/MemberShowCellView.h"

void GuildMainInfoController::Created() {
    // If the view's nodes aren't found, no button gets a handler.
    if (!view.FindChildren(Owner(), false)) return;
    view.EditButtonButton->OnClick([] { GuildChangeUIController::Open(); });
    view.InviteButtonButton->OnClick([] { GuildInviteUIController::Open(); });
    // `info` is read at the tap, not here, so the window opens with the guild last given to Init.
    view.InformationButtonButton->OnClick([this] { GuildInformationUIController::Open(info); });
    view.TopGuildButtonButton->OnClick([this] { OnClickTopGuild(); });
}

void GuildMainInfoController::Init(std::shared_ptr<Protocol::GuildInfo> guild) {
    info = std::move(guild);
    const Protocol::GuildBaseInfo& about = info->base_info();
    const Protocol::GuildMemberInfo* own = GuildModel::Instance().FindMember(CurrentPlayerId());
    // Any post but NORMAL may manage. A player who isn't found among the members may not, and the
    // buttons to edit and invite are hidden from them.
    canManage = own && own->base_info().type() != Protocol::NORMAL;
    view.EditButtonTransform->SetActive(canManage);
    view.InviteButtonTransform->SetActive(canManage);
    view.MemberCountText->SetText(fmt::format("{}/{}", about.member_count(), GuildDefine::C_MaxGuildMemberCount));
    view.TierIconImage->SetSprite(GuildModel::Instance().LevelSprite(about.level()));
    GuildHelper::Instance().SetBadgeIcon(*view.BadgeTransform, about.badge());

    // These pointers are valid only as long as `info` is held and its list of members is
    // unchanged, so they are collected anew for each guild.
    memberInfos.clear();
    for (const Protocol::GuildMemberInfo& member : info->members()) memberInfos.push_back(&member);
    // Highest first, and equal members keep the order of the message: contributions of 5, 9 and 5
    // give 9, then the first 5, then the second.
    std::ranges::stable_sort(memberInfos, std::greater(), [](const Protocol::GuildMemberInfo* member) { return member->base_info().contribution(); });
    LongList::Show<MemberShowCellView>(*view.MembersScrollRect, memberInfos.size(),
                                       [this](MemberShowCellView& cell, int place) { Show(cell, static_cast<size_t>(place)); });
}

void GuildMainInfoController::Show(MemberShowCellView& cell, size_t place) {
    const Protocol::GuildMemberInfo& member = *memberInfos[place];
    // Each pair is a stage and the root on it that gives the height at which the player stands.
    std::pair<Node*, Node*> stages[] = {{&*cell.FirstTransform, &*cell.FirstRootTransform},
                                        {&*cell.SecondTransform, &*cell.SecondRootTransform},
                                        {&*cell.ThirdTransform, &*cell.ThirdRootTransform},
                                        {&*cell.NormalTransform, &*cell.NormalRootTransform}};
    // Places 0, 1 and 2 have stages of their own, and all later ones share the last: place 7 gives
    // 3. All four stages are then switched, so nothing is left over from what the cell showed
    // before.
    size_t own = std::min<size_t>(place, 3);
    for (size_t i = 0; i < std::size(stages); ++i) stages[i].first->SetActive(i == own);
    // Only the height comes from the stage; the player keeps their own horizontal position.
    cell.PlayerTransform->SetAnchored({cell.PlayerTransform->Anchored().x, stages[own].second->Anchored().y});
    GuildHelper::Instance().SetRole(*cell.PlayerTransform, member.dress());
    cell.NameText->SetPlainText(member.name());
    GuildLeagueModel::Instance().SetLeagueTaskIcon(*cell.TaskIconImage);
    cell.PointsText->SetText(Utils::FormatNumber(member.base_info().contribution()));
    cell.ExplanationTransform->SetActive(false);
    // The bubble is tested both at the tap and when it is to be closed, as its cell may have gone
    // in between.
    cell.ContributionGroupButton->OnClick([this, bubble = Ref<Node>(*cell.ExplanationTransform)] {
        if (!bubble) return;
        bubble->SetActive(true);
        BubbleCloseButtonController::Open(*this, [bubble] { if (bubble) bubble->SetActive(false); }, 5, true);
    });
    cell.PlayerButtonButton->OnClick([this, uid = member.base_info().uid()] { PlayerInformationUIController::Open(uid, *this); });
}

void GuildMainInfoController::OnClickTopGuild() {
    // Opened before the request and closed first thing in the answer, even if there is no ranking,
    // so that a failed request doesn't leave the player waiting.
    WaitingManager::Instance().OpenWindow(30, 1, *this);
    GuildLeagueModel::Instance().GetRankInfo(GuildLeagueModel::BestGuilds, OwnedBy(*this, [this](GuildLeagueModel::Ranking ranking) {
        WaitingManager::Instance().CloseWindow();
        if (ranking) GuildTopUIController::Open(ranking, info->base_info().gid());
    }));
}

// ---- Guides

void GuildMainInfoController::OnEnabled() {
    constexpr float openingTime = 0.4f;
    // `canManage` is read when the time is up, not when the page is enabled, so Init may still set
    // it in between.
    auto show = [this] {
        if (canManage) ShowManagerGuide();
        else ShowMemberGuide(1);
    };
    Tween::After(openingTime, show).On(*this);
}

void GuildMainInfoController::ShowManagerGuide() {
    WorldGuideData guide{.step = GuideStepEnum::E_GuildManager,
                         .subStep = 1,
                         .target = Owner(),
                         .tutorialId = 6007,
                         .isSave = false,
                         .fullClick = true,
                         .showArrow = false,
                         .radiusScale = 0};
    // A full guild has no room to invite anyone, so the step is saved at once and the second part
    // left out. Otherwise the second part points to the invite button, and its callback opens the
    // invite window.
    guide.callback = [this] {
        if (memberInfos.size() >= GuildDefine::C_MaxGuildMemberCount) return WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_GuildManager);
        WorldGuideData invite{.step = GuideStepEnum::E_GuildManager, .subStep = 2, .target = *view.InviteButtonTransform, .tutorialId = 6008};
        invite.callback = [] { GuildInviteUIController::Open(); };
        WorldGuideManager::Instance().TryShowGuide(invite);
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// `step` runs from 1 to 3 and must stay in that range, since it picks the target. Step 2, for
// example, takes targets[1], the information button, with tutorial 6010. Each callback starts the
// next step.
void GuildMainInfoController::ShowMemberGuide(int step) {
    Node* targets[] = {&*view.MembersTransform, &*view.InformationButtonTransform, &*view.TopGuildButtonTransform};
    constexpr int last = std::size(targets);
    WorldGuideData guide{.step = GuideStepEnum::E_GuildMember,
                         .subStep = step,
                         .target = *targets[step - 1],
                         .tutorialId = 6008 + step,
                         .isSave = step == last,
                         .fullClick = true,
                         .showArrow = false};
    if (step == 1) {
        guide.isOval = true;
        guide.radiusScale = 1.1f;
    }
    guide.callback = [this, step] {
        if (step < last) ShowMemberGuide(step + 1);
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}
