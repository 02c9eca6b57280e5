#include "game/social/guild/league/GuildLeagueController.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/config/GuildConfigs.h"
#include "game/config/Text.h"
#include "game/core/Capped.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/league/GuildDanHelpController.h"
#include "game/social/guild/league/GuildPromoteUIController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIWindow.h"
#include "proto/guild_api.pb.h"
#include "views/GuildListCellView.h"
#include "views/GuildRewardCellView.h"
#include "views/RewardCellView.h"

static constexpr int farDown = 4;                     // from this place on the list has to scroll

static Protocol::GuildMemberInfo* Own() { return GuildModel::Instance().FindMember(CurrentPlayerId()); }

void GuildLeagueController::Created() {
    if (!view.FindChildren(Owner(), false)) return;
    view.HelpButtonButton->OnClick([] { GuildDanHelpController::Open(); });
    view.GoButtonButton->OnClick([this] { OnClickGoButton(); });
}

void GuildLeagueController::Init(std::shared_ptr<Protocol::GuildInfo> guild) {
    myGuildInfo = std::move(guild);
    canRefresh = true;
    if (Owner().ActiveInTree()) Refresh();
}

void GuildLeagueController::Step() {
    if (view.LoadingTransform->Active()) view.LoadingTransform->SetRotation(view.LoadingTransform->Rotation() - 200 * Clock::Instance().Delta());
}

void GuildLeagueController::Refresh() {
    if (!myGuildInfo || !std::exchange(canRefresh, false)) return;
    baseInfo = GuildLeagueModel::Instance().MembersInfo();   // the last known state, until the server answers
    RefreshBase();
    view.LoadingTransform->SetActive(rows.empty());
    view.SilentTransform->SetActive(false);
    GuildLeagueModel::Instance().GetBaseInfo(OwnedBy(*this, [this](GuildLeagueModel::Info info) {
        baseInfo = info;
        if (!info) canRefresh = true;                        // try again when the page is next shown
        PlayerSave().Guild.LastOpenLeagueID = GuildLeagueModel::Instance().GetID();
        GuildLeagueModel::Instance().SetRedPoint();
        RefreshBase();
        GuildLeagueModel::Instance().GetRankInfo(GuildLeagueModel::OwnLeague, OwnedBy(*this, [this](GuildLeagueModel::Ranking ranking) {
            if (!Owner().ActiveInTree()) {                       // loads again later: the player should see their guild's row move
                canRefresh = true;
                return;
            }
            rankInfo = ranking;
            view.LoadingTransform->SetActive(false);
            view.SilentTransform->SetActive(!ranking);
            RefreshRank();
            if (!ranking) RefreshIn(10);
        }));
    }));
}

void GuildLeagueController::RefreshIn(float seconds) {
    canRefresh = true;
    refreshTimer.Kill();
    refreshTimer = Tween::After(seconds, [this] { if (Owner().ActiveInTree()) Refresh(); }).RealTime().On(*this);
}

void GuildLeagueController::RefreshBase() {
    const GuildModel& guilds = GuildModel::Instance();
    GuildLeagueModel& leagues = GuildLeagueModel::Instance();
    const Protocol::GuildBaseInfo& about = myGuildInfo->base_info();
    bool runs = baseInfo && leagues.GetID() != 0, open = baseInfo && leagues.IsOpen();
    level = runs ? about.level() : static_cast<int64_t>(about.level()) - about.level_change();
    view.TierIconImage->SetSprite(guilds.LevelSprite(about.level()));
    view.TierNameText->SetText(Text(guilds.League(about.level()).LevelDec));
    view.GoButtonTransform->SetActive(runs && open);
    view.TaskNameText->SetText(baseInfo ? Text(leagues.Task().Dec) : "");
    view.TaskIconImage->Owner().SetActive(baseInfo != nullptr);
    leagues.SetLeagueTaskIcon(*view.TaskIconImage);
    const Protocol::GuildMemberInfo* own = Own();
    view.OwnText->SetText(Text("&key.UI_Guild_Txt_MyContribution", Utils::FormatNumber(own ? own->base_info().contribution() : 0)));
    view.TimerTransform->SetActive(baseInfo != nullptr);     // before the server answers, it isn't known whether a league is planned
    int64_t change = !open ? 0 : CappedSeconds(runs ? baseInfo->end_time() : baseInfo->begin_time()) * 1000;
    auto words = [open](int64_t left) { return open ? TimeSpanExtensions::GetTimeStringByHourMinSec(left / 1000) : "??:??:??"; };
    std::function<void()> over;                              // the week ends or begins: ask the server what comes next
    if (change > 0) over = [this] { RefreshIn(3); };
    CommonUtils::CountDown(*view.TimeText, [change] { return change - GameDay::Now(); }, std::move(over), words);
}

// ---- The ranking

GuildLeagueController::Zones GuildLeagueController::ReadZones(const Protocol::LeagueInfo* league, int guilds) {
    if (!league || league->level_changes_size() < 3) return {0, guilds, 0};
    auto part = [league](int i) { return std::max(league->level_changes(i), 0); };
    return {part(0), part(1), part(2)};
}

void GuildLeagueController::ShowEntry(GuildListCellView& cell, const Protocol::GuildLeaderBoardEntry& entry, int place, bool own) {
    cell.Image->SetSprite(own ? "UICommon:card_selected" : "UICommon:card");
    cell.MedalImage->SetSprite(place < 3 ? fmt::format("UICommon:medal_{}", place + 1) : "UICommon/Frame:disc");
    cell.PlaceText->SetText(std::to_string(place + 1));
    cell.NameText->SetPlainText(entry.name());
    cell.ScoreText->SetText(Utils::FormatNumber(entry.contribution()));
    GuildLeagueModel::Instance().SetLeagueTaskIcon(*cell.TaskIconImage);
    GuildHelper::Instance().SetBadgeIcon(*cell.BadgeTransform, entry.badge());
}

void GuildLeagueController::AddZone(int change) {
    GuildRewardCellView zone;
    if (!zone.Make(&*view.RanksScrollRectContent)) return;
    zone.RiseGroupTransform->SetActive(change == 1);
    zone.NormalGroupTransform->SetActive(change == 0);
    zone.DeclineGroupTransform->SetActive(change == -1);
    GuildZoneView& shown = change == 1 ? zone.RiseGroupView : change == 0 ? zone.NormalGroupView : zone.DeclineGroupView;
    shown.TierImage->SetSprite(GuildModel::Instance().LevelSprite(level + change));
    for (auto& [id, count] : GuildModel::Instance().League(level).GetRewards(change)) {
        RewardCellView cell;
        if (!cell.Make(&*shown.RewardsTransform)) return;
        cell.transform->SetSize({60, 62});
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, id, count, -1, "");
    }
}

// Where the player last saw their guild, and its points then, if it has moved within this league since. From now on they know `place`.
std::optional<GuildLeagueController::Standing> GuildLeagueController::LastSeen(int place) const {
    StorageGuildRank& seen = PlayerSave().GuildRank;
    Standing before{seen.MyRank, std::max<int>(0, seen.MyContribution)};
    bool sameLeague = baseInfo->league_id() != 0 && seen.LeagueId == baseInfo->league_id();
    seen.LeagueId = baseInfo->league_id();
    seen.MyRank = place;
    seen.MyContribution = static_cast<int>(rankInfo->list(place).contribution());
    bool moved = sameLeague && before.place != place && before.place >= 0 && before.place < rankInfo->list_size();
    return moved ? std::optional(before) : std::nullopt;
}

void GuildLeagueController::RefreshRank() {
    const Protocol::GuildBaseInfo& about = myGuildInfo->base_info();
    Node& content = *view.RanksScrollRectContent;
    CommonUtils::DestroyAllChildren(content);
    rows.clear();
    GuildPromoteUIController::ShowLastResult(*this);

    Protocol::SGetGuildLeaderBoard alone;                    // without an answer the player's guild is shown alone
    Protocol::GuildLeaderBoardEntry& only = *alone.add_list();
    only.set_gid(about.gid());
    only.set_name(about.name());
    *only.mutable_badge() = about.badge();
    bool ranked = rankInfo && rankInfo->list_size() > 0;
    const auto& list = ranked ? rankInfo->list() : alone.list();
    Zones zones = ReadZones(baseInfo.get(), list.size());
    auto isOwn = [&about](const Protocol::GuildLeaderBoardEntry& entry) { return entry.gid() == about.gid(); };
    auto own = std::ranges::find_if(list, isOwn);
    int place = static_cast<int>(own - list.begin());
    std::optional<Standing> before = ranked && baseInfo && own != list.end() ? LastSeen(place) : std::nullopt;

    auto addRow = [&](const Protocol::GuildLeaderBoardEntry& entry, int rank) -> Ref<Node> {
        GuildListCellView cell;
        if (!cell.Make(&content)) return {};
        ShowEntry(cell, entry, rank, isOwn(entry));
        cell.UpTransform->SetActive(ranked && zones.Of(rank) == 1);
        cell.DownTransform->SetActive(ranked && zones.Of(rank) == -1);
        return *cell.transform;
    };
    Ref<Node> stood;
    for (int rank = 0; rank < list.size(); ++rank) {
        if (ranked && (rank == 0 || zones.Of(rank) != zones.Of(rank - 1))) AddZone(zones.Of(rank));
        if (before && rank == before->place) {
            Protocol::GuildLeaderBoardEntry old = *own;
            old.set_contribution(static_cast<uint32_t>(before->points));
            stood = addRow(old, rank);
        }
        rows.push_back(addRow(list[rank], rank));
    }
    if (stood) Run(CheckRankAnimation(stood, *before, place));
}

void GuildLeagueController::ScrollTo(const Node& row) {
    ScrollView& list = *view.RanksScrollRect;
    list.Stop();
    float to = 1 - CommonUtils::CalculateVNormalizedPosition(list, row, 1);
    Tween::Value([this] { return view.RanksScrollRect->Position().y; }, std::clamp(to, 0.0f, 1.0f), 1,
                 [this](float part) { view.RanksScrollRect->SetVertical(part); })
        .Ease(Ease::Linear)
        .On(*this);
}

// The row of the player's guild leaves the place where the player last saw it, grows while its new points are counted, and flies to its
// new place, unless the ranking is loaded again before that. It is held at its upper right corner, so it grows to where there is room.
Routine GuildLeagueController::CheckRankAnimation(Ref<Node> old, Standing before, int to) {
    const int from = before.place;
    BubbleCloseButtonController::Open(*this, {}, from < farDown ? 2.2f : 3.7f, false);
    constexpr size_t upperRight = 2;
    Ref<Node> now = rows[static_cast<size_t>(to)], copy = *view.FlyingTransform;
    Ref<Node> beside = rows[static_cast<size_t>(to < from ? to + 1 : to - 1)];   // in place of `now`, while that is hidden
    Protocol::GuildLeaderBoardEntry entry = rankInfo->list(to);
    now->SetActive(false);
    co_await Seconds(0.3f);
    if (!old) co_return;
    if (from >= farDown) {
        ScrollTo(*old);
        co_await Seconds(1.5f);
        if (!old) co_return;
    }
    ShowEntry(view.FlyingView, entry, from, true);
    view.FlyingView.UpTransform->SetActive(to < from);
    view.FlyingView.DownTransform->SetActive(to > from);
    view.UpEffectsTransform->SetActive(to < from);
    view.DownEffectsTransform->SetActive(to > from);
    copy->SetActive(true);
    copy->SetWorld(old->WorldCorners()[upperRight]);
    old->SetShown(false);
    Tween::Scale(*copy, 1.3f, 1.5f);
    Run(CommonUtils::DoNumberJump(Ref<Label>(*view.FlyingView.ScoreText), before.points, static_cast<int>(entry.contribution()), 1));
    ScrollTo(*beside);
    co_await Seconds(1.5f);
    if (old) {
        old->SetActive(false);
        now->SetActive(true);
        now->SetShown(false);
        Layout::Now();
        Tween::MoveWorld(*copy, now->WorldCorners()[upperRight], 0.2f);
    }
    Tween::Scale(*copy, 1, 0.2f);
    co_await Seconds(0.3f);
    if (now) now->SetShown(true);
    copy->SetActive(false);
}

void GuildLeagueController::OnClickGoButton() {
    Owner().GetAbove<UIWindow>()->Close();
    EventDispatcher::Raise(PlayNextLevelEvent{});
}
