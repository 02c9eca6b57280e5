#include "game/social/guild/GuildLeagueModel.h"

#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "game/config/GuildConfigs.h"
#include "game/core/Capped.h"
#include "game/core/GameDay.h"
#include "game/economy/Presents.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/social/PendingRecords.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "proto/guild_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

// ---- The league

void GuildLeagueModel::SetBaseInfo(const LeagueInfo& info) {
    baseInfo = std::make_shared<LeagueInfo>(info);
    askedAsMember = GuildModel::Instance().Gid() != 0;
    SetRedPoint();
}

void GuildLeagueModel::Clear() {
    baseInfo.reset();
    rewards.clear();
    RefreshRewards();
    SetRedPoint();
}

void GuildLeagueModel::GetBaseInfo(std::function<void(Info)> done) {
    APIManager::Instance().Send(
        *this, CGetLeagueInfo(),
        [this, done](const SGetLeagueInfo& reply) {
            int64_t entered = GuildModel::Instance().EnteredAt();
            bool over = GetID() != reply.info().league_id() && entered < NextChange() * 1000;   // the guild may have risen, with a reward
            SetBaseInfo(reply.info());
            SelectReports();                                 // also among reports left from an earlier run
            constexpr int64_t fresh = 60'000;                // a server that always sets `trigger` would keep the window loading
            if (over || (reply.info().trigger() && GameDay::Now() - entered > fresh)) GuildHelper::Instance().ReloadGuild();
            if (!done) return;
            if (GetID() != 0 && IsOpen() && !reply.info().joined()) JoinLeague(done);
            else done(baseInfo);
        },
        [done](ErrorCode code, const std::string& text, const SGetLeagueInfo*) {
            Log::Info("No guild league: {} {}", ToString(code), text);
            if (done) done(nullptr);
        });
}

void GuildLeagueModel::JoinLeague(std::function<void(Info)> done) {
    APIManager::Instance().Send(
        *this, CApplyToJoinLeague(),
        [this, done](const SApplyToJoinLeague& reply) {
            SetBaseInfo(reply.info());
            done(baseInfo);
        },
        [done](ErrorCode code, const std::string& text, const SApplyToJoinLeague*) {
            Log::Info("The guild has not joined the league: {} {}", ToString(code), text);
            done(nullptr);
        });
}

void GuildLeagueModel::GetRankInfo(Board board, std::function<void(Ranking)> done) {
    CGetGuildLeaderBoard request;
    request.set_board_type(board);
    APIManager::Instance().Send(
        *this, request,
        [done](const SGetGuildLeaderBoard& reply) { done(std::make_shared<SGetGuildLeaderBoard>(reply)); },
        [done, board](ErrorCode code, const std::string&, const SGetGuildLeaderBoard*) {
            done(nullptr);
            // The league's page shows by itself that there is no answer.
            if (board == BestGuilds || code == ErrorCode::GuildNoGuildError) GuildHelper::Instance().ShowErrorTip(code);
        });
}

int64_t GuildLeagueModel::GetID() const { return baseInfo ? baseInfo->league_id() : 0; }
bool GuildLeagueModel::IsOpen() const { return baseInfo && baseInfo->begin_time() != 0; }

const TaskTypeConfigs& GuildLeagueModel::Task() const {
    constexpr int none = 99;
    return GuildModel::Instance().Task(IsOpen() && GetID() != 0 ? static_cast<int>(baseInfo->task_type()) : none);
}

void GuildLeagueModel::SetLeagueTaskIcon(Image& image) const { image.SetSprite("UICommon:" + Task().TaskImage); }

void GuildLeagueModel::SetRedPoint() {
    RedPointCenter::Instance().Set("guild.league_start", GetID() != 0 && PlayerSave().Guild.LastOpenLeagueID != GetID());
}

// ---- Rewards

static std::string NameOf(int league) { return fmt::format("league/{}", league); }

OrderedMap<int, int> GuildLeagueModel::Reward::Goods() const { return GuildModel::Instance().League(tier).GetRewards(change); }

// The server still lists rewards for a while after the player has received them.
void GuildLeagueModel::SetRewards(const google::protobuf::RepeatedPtrField<LeagueRewardInfo>& listed) {
    rewards.clear();
    for (const LeagueRewardInfo& each : listed)
        rewards.push_back({each.league_id(), static_cast<int64_t>(each.level()), std::clamp(each.level_change(), -1, 1)});
    RefreshRewards();
}

void GuildLeagueModel::RefreshRewards() {
    std::erase_if(rewards, [](const Reward& each) { return Presents::Received(NameOf(each.league)); });
    RedPointCenter::Instance().Set("guild.league_reward", !rewards.empty());
}

void GuildLeagueModel::GetReward(const Reward& reward, std::function<void(bool)> done) {
    auto token = std::make_shared<int>();
    claim = token;
    done = [done = std::move(done), token, present = CheckChainModel::Instance().ExpectWindow()](bool came) { if (done) done(came); };
    Claim(reward, done, CurrentPlayerId(), 3);
}

// Asks again if an answer was lost: the server agrees again for two weeks. Stops if it is no longer `player` who plays.
void GuildLeagueModel::Claim(const Reward& reward, std::function<void(bool)> done, uint64_t player, int attempts) {
    if (player != CurrentPlayerId()) return;
    CGetGuildLeagueLevelAward request;
    request.set_gid(static_cast<uint64_t>(reward.league));
    APIManager::Instance().Send(
        *this, request,
        [this, reward, done](const SGetGuildLeagueLevelAward&) {
            bool first = Presents::Receive(NameOf(reward.league), reward.Goods(), {ItemChangeReason::ItemChangeGuildLegue});
            RefreshRewards();
            done(first);
        },
        [this, reward, done, player, attempts](ErrorCode code, const std::string&, const SGetGuildLeagueLevelAward* reply) {
            if (reply || attempts < 2) {
                GuildHelper::Instance().ShowErrorTip(code);
                return done(false);
            }
            Tween::After(1, [=, this] { Claim(reward, done, player, attempts - 1); }).RealTime().On(*this);
        });
}

// ---- Reports of levels

// Kept until the server has received it, even over a restart.
namespace {
struct LevelReport {
    uint64_t Number = 0;
    int Task = 0, Value = 0;
    ColumnList Columns() const;
};
}  // namespace
COLUMNS(LevelReport, Number, Task, Value)

static std::string ReportsOf(uint64_t player) { return fmt::format("GuildLeagueReports{}", player); }
static std::vector<LevelReport> ReadReports() { return PendingRecords::Read<LevelReport>(ReportsOf(CurrentPlayerId())); }
static void WriteReports(const std::vector<LevelReport>& reports) { PendingRecords::Write(ReportsOf(CurrentPlayerId()), reports); }

// Writes the amounts to the disk before asking which task counts; until that is known, their number is 0.
void GuildLeagueModel::SendInfo(const std::map<int, int>& amounts) {
    std::vector<LevelReport> reports = ReadReports();
    for (auto [task, amount] : amounts) reports.push_back({0, task, amount});
    constexpr std::ptrdiff_t most = 2000;                    // a week of levels; the player may be without a server for months
    if (std::ssize(reports) > most) reports.erase(reports.begin(), reports.end() - most);
    WriteReports(reports);
    if (IsTaskKnown()) return SelectReports();
    GetBaseInfo([this](Info) {
        if (!IsTaskKnown()) RetryLater();
    });
}

// One timer for all waiting reports, or each level played without a server would add more requests.
void GuildLeagueModel::RetryLater() {
    constexpr float later = 10;                              // seconds
    retry.Kill();
    retry = Tween::After(later, [this] { SendInfo({}); }).RealTime().On(*this);
}

int64_t GuildLeagueModel::NextChange() const {
    return !baseInfo ? 0 : CappedSeconds(GetID() != 0 ? baseInfo->end_time() : baseInfo->begin_time());
}

// A week may have ended or begun since the server was asked. And players without a guild aren't told about weeks.
bool GuildLeagueModel::IsTaskKnown() const {
    if (!baseInfo) return false;
    return NextChange() == 0 ? askedAsMember || !GuildModel::Instance().MayBeMember() : GameDay::Now() / 1000 < NextChange();
}

void GuildLeagueModel::SelectReports() {
    if (!IsTaskKnown()) return;
    std::vector<LevelReport> reports = ReadReports();
    std::erase_if(reports, [this](const LevelReport& each) { return each.Number == 0 && each.Task != baseInfo->task_type(); });
    for (LevelReport& each : reports)
        if (each.Number == 0) each.Number = lastNumber = std::max(lastNumber + 1, static_cast<uint64_t>(GameDay::Now()));
    WriteReports(reports);
    SendNextReport();
}

// Sends one report at a time, as the server requires. Drops those that it will never count, and sends the others again after any failure.
void GuildLeagueModel::SendNextReport() {
    std::vector<LevelReport> reports = ReadReports();
    auto known = std::ranges::find_if(reports, &LevelReport::Number);
    if (reporting || known == reports.end()) return;
    reporting = true;
    const LevelReport& next = *known;
    CCommitGuildTask request;
    request.set_task_type(static_cast<GuildTaskType>(next.Task));
    request.set_value(next.Value);
    request.set_number(next.Number);
    auto finish = [this, number = next.Number, name = ReportsOf(CurrentPlayerId())] {
        reporting = false;
        auto left = PendingRecords::Read<LevelReport>(name);
        std::erase_if(left, [number](const LevelReport& each) { return each.Number == number; });
        PendingRecords::Write(name, left);
        SendNextReport();
    };
    APIManager::Instance().Send(
        *this, request, [finish](const SCommitGuildTask&) { finish(); },
        [this, finish](ErrorCode code, const std::string&, const SCommitGuildTask*) {
            Log::Info("The guild was not told of a level: {}", ToString(code));
            constexpr ErrorCode forGood[] = {ErrorCode::GuildNoGuildError, ErrorCode::GuildInvalidTaskTypeError,
                                             ErrorCode::GuildInvalidTaskValueError};
            if (std::ranges::find(forGood, code) != std::end(forGood)) return finish();
            reporting = false;
            RetryLater();
        });
}
