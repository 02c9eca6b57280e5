#include "game/social/guild/league/GuildLeagueController.h"

#include "engine/core/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/config/GuildConfigs.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/lobby/MainUIController.h"
#include "game/net/GameDay.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/league/GuildDanHelpController.h"
#include "game/social/guild/league/GuildPromoteUIController.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"
#include "views/GuildListCellView.h"
#include "views/GuildRewardCellView.h"
#include "views/RewardCellView.h"

static constexpr int farDown = 4;                     // from this place on he has to scroll

static Protocol::GuildMemberInfo* Own() { return GuildModel::Instance().FindMember(PlayerNumber()); }

void GuildLeagueController::Created() {
    if (!view.FindChildren(Owner(), false)) return;
    view.HelpButtonButton->OnClick([] { GuildDanHelpController::Open(); });
    view.GoButtonButton->OnClick([this] { OnClickGoButton(); });
}

void GuildLeagueController::Init(std::shared_ptr<Protocol::GuildInfo> guild) {
    mMyGuildInfo = std::move(guild);
    CanRefresh = true;
    if (Owner().ActiveInTree()) Refresh();
}

void GuildLeagueController::Step() {
    if (view.LoadingTransform->Active()) view.LoadingTransform->SetRotation(view.LoadingTransform->Rotation() - 200 * Clock::Instance().Delta());
}

void GuildLeagueController::Refresh() {
    if (!mMyGuildInfo || !std::exchange(CanRefresh, false)) return;
    mBaseInfo = GuildLeagueModel::Instance().BaseInfo();     // as far as it is known
    RefreshBase();
    view.LoadingTransform->SetActive(mDic.empty());
    view.SilentTransform->SetActive(false);
    GuildLeagueModel::Instance().GetBaseInfo(OwnedBy(*this, [this](GuildLeagueModel::Info info) {
        mBaseInfo = info;
        if (!info) CanRefresh = true;                        // the next look tries again
        PlayerSave().Guild.LastOpenLeagueID = GuildLeagueModel::Instance().GetID();
        GuildLeagueModel::Instance().SetRedPoint();
        RefreshBase();
        GuildLeagueModel::Instance().GetRankInfo(GuildLeagueModel::OwnLeague, OwnedBy(*this, [this](GuildLeagueModel::Ranking ranking) {
            if (!Owner().ActiveInTree()) {                       // he is to see how his guild's row moves
                CanRefresh = true;
                return;
            }
            mRankInfo = ranking;
            view.LoadingTransform->SetActive(false);
            view.SilentTransform->SetActive(!ranking);
            RefreshRank();
            if (ranking) return;
            constexpr float later = 10;
            CanRefresh = true;
            Tween::After(later, [this] { if (Owner().ActiveInTree()) Refresh(); }).RealTime().On(*this);
        }));
    }));
}

void GuildLeagueController::RefreshBase() {
    const GuildModel& guilds = GuildModel::Instance();
    GuildLeagueModel& leagues = GuildLeagueModel::Instance();
    const Protocol::GuildBaseInfo& about = mMyGuildInfo->base_info();
    bool runs = mBaseInfo && leagues.GetID() != 0, open = mBaseInfo && leagues.IsOpen();
    mLevel = runs ? about.level() : static_cast<int64_t>(about.level()) - about.level_change();
    view.TierIconImage->SetSprite(guilds.LevelSprite(about.level()));
    view.TierNameText->SetText(Text(guilds.League(about.level()).LevelDec));
    view.GoButtonTransform->SetActive(runs && open);
    view.TaskNameText->SetText(mBaseInfo ? Text(leagues.Task().Dec) : "");
    leagues.SetLeagueTaskIcon(*view.TaskIconImage);
    const Protocol::GuildMemberInfo* own = Own();
    view.OwnText->SetText(Text("&key.UI_Guild_Txt_MyContribution", own ? own->base_info().contribution() : 0));
    view.TimerTransform->SetActive(mBaseInfo != nullptr);    // until the server has answered nobody knows whether one is planned
    int64_t change = !open ? 0 : static_cast<int64_t>(runs ? mBaseInfo->end_time() : mBaseInfo->begin_time()) * 1000;
    auto words = [open](int64_t left) { return open ? TimeSpanExtensions::GetTimeStringByHourMinSec(left / 1000) : "??:??:??"; };
    CommonUtils::CountDown(*view.TimeText, [change] { return change - GameDay::Now(); }, {}, words);
}

// ---- The ranking

GuildLeagueController::Zones GuildLeagueController::ReadZones(const Protocol::LeagueInfo* league, int guilds) {
    if (!league || league->level_changes_size() < 3) return {0, guilds, 0};
    auto part = [league](int i) { return std::max(league->level_changes(i), 0); };
    return {part(0), part(1), part(2)};
}

OrderedMap<int, int> GuildLeagueController::Rewards(int64_t tier, int change) { return GuildModel::Instance().League(tier).GetRewards(change); }

void GuildLeagueController::ShowEntry(GuildListCellView& cell, const Protocol::GuildLeaderBoardEntry& entry, int place, bool own) {
    cell.Image->SetSprite(own ? "UICommon:card_selected" : "UICommon:card");
    cell.MedalImage->SetSprite(place < 3 ? fmt::format("UICommon:medal_{}", place + 1) : "UICommon/Frame:disc");
    cell.PlaceText->SetText(std::to_string(place + 1));
    cell.NameText->SetForeignText(entry.name());
    cell.ScoreText->SetText(Utils::FormatNumber(entry.contribution()));
    GuildLeagueModel::Instance().SetLeagueTaskIcon(*cell.TaskIconImage);
    GuildHelper::Instance().SetBadgeIcon(*cell.BadgeTransform, entry.badge());
}

void GuildLeagueController::AddZone(int type) {
    GuildRewardCellView zone;
    if (!zone.Make(&*view.RanksScrollRectContent)) return;
    zone.RiseGroupTransform->SetActive(type == 1);
    zone.NormalGroupTransform->SetActive(type == 0);
    zone.DeclineGroupTransform->SetActive(type == -1);
    GuildZoneView& shown = type == 1 ? zone.RiseGroupView : type == 0 ? zone.NormalGroupView : zone.DeclineGroupView;
    shown.TierImage->SetSprite(GuildModel::Instance().LevelSprite(mLevel + type));
    for (auto& [id, count] : Rewards(mLevel, type)) {
        RewardCellView cell;
        if (!cell.Make(&*shown.RewardsTransform)) return;
        cell.transform->SetSize({60, 62});
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, id, count, -1, "");
    }
}

void GuildLeagueController::RefreshRank() {
    const Protocol::GuildBaseInfo& about = mMyGuildInfo->base_info();
    Node& content = *view.RanksScrollRectContent;
    CommonUtils::DestroyAllChildren(content);
    mDic.clear();
    GuildPromoteUIController::Offer(*this);

    Protocol::SGetGuildLeaderBoard alone;                    // without an answer his guild stands there for itself
    Protocol::GuildLeaderBoardEntry& only = *alone.add_list();
    only.set_gid(about.gid());
    only.set_name(about.name());
    *only.mutable_badge() = about.badge();
    bool ranked = mRankInfo && mRankInfo->list_size() > 0;
    const auto& list = ranked ? mRankInfo->list() : alone.list();
    Zones zones = ReadZones(mBaseInfo.get(), list.size());
    int ownPlace = -1;
    for (int place = 0; place < list.size(); ++place) {
        const Protocol::GuildLeaderBoardEntry& entry = list[place];
        bool own = entry.gid() == about.gid();
        if (ranked && (place == 0 || zones.Of(place) != zones.Of(place - 1))) AddZone(zones.Of(place));
        GuildListCellView cell;
        if (!cell.Make(&content)) return;
        ShowEntry(cell, entry, place, own);
        cell.UpTransform->SetActive(ranked && zones.Of(place) == 1);
        cell.DownTransform->SetActive(ranked && zones.Of(place) == -1);
        mDic.push_back(*cell.transform);
        if (own && ownPlace < 0) ownPlace = place;
    }
    if (!ranked || ownPlace < 0 || !mBaseInfo) return;

    StorageGuildRank& seen = PlayerSave().GuildRank;
    int points = static_cast<int>(list[ownPlace].contribution()), before = seen.MyRank, pointsBefore = seen.MyContribution;
    bool moved = mBaseInfo->league_id() != 0 && seen.LeagueId == mBaseInfo->league_id() && before != ownPlace && before >= 0 && before < list.size();
    seen.LeagueId = mBaseInfo->league_id();
    seen.MyRank = ownPlace;
    seen.MyContribution = points;
    if (moved) Run(CheckRankAnimation(before, ownPlace, pointsBefore));
}

void GuildLeagueController::ScrollTo(const Node& row, float seconds) {
    ScrollView& list = *view.RanksScrollRect;
    list.Stop();
    float to = 1 - CommonUtils::CalculateVNormalizedPosition(list, row, 1);
    Tween::Value([this] { return view.RanksScrollRect->Position().y; }, std::clamp(to, 0.0f, 1.0f), seconds,
                 [this](float part) { view.RanksScrollRect->SetVertical(part); })
        .On(*this);
}

// His guild's row flies from where it stood when he looked last to where it stands now, unless the ranking comes anew meanwhile.
Routine GuildLeagueController::CheckRankAnimation(int from, int to, int pointsBefore) {
    BubbleCloseButtonController::Open(*this, {}, from < farDown ? 2.2f : 3.7f, false);
    Layout::Now();
    Ref<Node> old = mDic[static_cast<size_t>(from)], now = mDic[static_cast<size_t>(to)], copy = *view.FlyingTransform;
    Protocol::GuildLeaderBoardEntry entry = mRankInfo->list(to);
    now->SetShown(false);
    co_await Seconds(0.3f);
    if (!old || !now) co_return;
    if (from >= farDown) {
        ScrollTo(*old, 1);
        co_await Seconds(1.2f);
        if (!old || !now) co_return;
    }
    ShowEntry(view.FlyingView, entry, from, true);
    view.FlyingView.UpTransform->SetActive(to < from);
    view.FlyingView.DownTransform->SetActive(to > from);
    copy->SetActive(true);
    copy->SetWorld(old->World());
    Tween::Scale(*copy, 1.05f, 0.3f);
    Run(CommonUtils::DoNumberJump(Ref<Label>(*view.FlyingView.ScoreText), pointsBefore, static_cast<int>(entry.contribution()), 1));
    co_await Seconds(0.5f);
    if (now && std::abs(from - to) > 3) ScrollTo(*now, 0.6f);
    co_await Seconds(0.7f);
    if (now) Tween::MoveWorld(*copy, now->World(), 0.3f);
    Tween::Scale(*copy, 1, 0.3f);
    view.FlyingView.PlaceText->SetText(std::to_string(to + 1));
    co_await Seconds(0.35f);
    if (now) now->SetShown(true);
    copy->SetActive(false);
}

void GuildLeagueController::OnClickGoButton() {
    Owner().GetAbove<UIWindow>()->Close();
    if (auto* lobby = UIManager::Instance().GetUIWindow<MainUIController>("Common/MainUI")) lobby->OnClickStart();
}
