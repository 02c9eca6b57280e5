#include "game/social/GuildLeagueModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/config/GuildConfigs.h"
#include "game/config/MapConfigSet.h"
#include "game/core/DebugUtil.h"
#include "game/core/FindRow.h"
#include "game/economy/RewardUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/lobby/RedPointCenter.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/social/GuildHelper.h"
#include "game/social/GuildModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/guild_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

// ---- The league

void GuildLeagueModel::Take(const LeagueInfo& info) {
    mBaseInfo = std::make_shared<LeagueInfo>(info);
    SetRedPoint();
}

void GuildLeagueModel::Clear() {
    mBaseInfo.reset();
    SetAward(0);
    SetRedPoint();
}

void GuildLeagueModel::GetBaseInfo(std::function<void(Info)> done) {
    APIManager::Instance().Send(
        *this, CGetLeagueInfo(),
        [this, done](const SGetLeagueInfo& reply) {
            Take(reply.info());
            constexpr double fresh = 60;   // seconds; a server that says so each time would keep the window loading
            bool old = Clock::Instance().RealTime() - GuildModel::Instance().EnteredAt() > fresh;
            if (reply.info().trigger() && old && UIManager::Instance().GetUIWindow("Guild/GuildMainUI")) GuildHelper::Instance().EnterGuild();
            if (!done) return;
            if (GetID() != 0 && IsOpen() && !reply.info().joined()) JoinLeague(done);
            else done(mBaseInfo);
        },
        [done](ErrorCode code, const std::string& text, const SGetLeagueInfo*) {
            DebugUtil::Log("The league does not answer: {} {}", ToString(code), text);
            if (done) done(nullptr);
        });
}

void GuildLeagueModel::JoinLeague(std::function<void(Info)> done) {
    APIManager::Instance().Send(
        *this, CApplyToJoinLeague(),
        [this, done](const SApplyToJoinLeague& reply) {
            Take(reply.info());
            done(mBaseInfo);
        },
        [done](ErrorCode code, const std::string& text, const SApplyToJoinLeague*) {
            DebugUtil::Log("The guild cannot take part: {} {}", ToString(code), text);
            done(nullptr);
        });
}

void GuildLeagueModel::GetRankInfo(Board board, std::function<void(Ranking)> done) {
    WaitingManager::Instance().OpenWindow(30, 1);
    CGetGuildLeaderBoard request;
    request.set_board_type(board);
    APIManager::Instance().Send(
        *this, request,
        [done](const SGetGuildLeaderBoard& reply) {
            WaitingManager::Instance().CloseWindow();
            done(std::make_shared<SGetGuildLeaderBoard>(reply));
        },
        [done](ErrorCode, const std::string&, const SGetGuildLeaderBoard*) {
            WaitingManager::Instance().CloseWindow();
            done(nullptr);
        });
}

int64_t GuildLeagueModel::GetID() const { return mBaseInfo ? mBaseInfo->league_id() : 0; }
bool GuildLeagueModel::IsOpen() const { return mBaseInfo && mBaseInfo->begin_time() != 0; }

const TaskTypeConfigs& GuildLeagueModel::Task() const {
    constexpr int none = 99;
    return GuildModel::Instance().Task(IsOpen() && GetID() != 0 ? static_cast<int>(mBaseInfo->task_type()) : none);
}

void GuildLeagueModel::SetLeagueTaskIcon(Image& image) const { image.SetSprite("UICommon:" + Task().TaskImage); }

void GuildLeagueModel::SetRedPoint() {
    RedPointCenter::Instance().Set("guild.league_start", GetID() != 0 && PlayerSave().Guild.LastOpenLeagueID != GetID());
}

// ---- Its rewards

void GuildLeagueModel::SetAward(int league) {
    award = league;
    RedPointCenter::Instance().Set("guild.league_reward", award != 0);
}

void GuildLeagueModel::GetReward(int league, OrderedMap<int, int> rewards, std::function<void(bool)> done) { Claim(league, std::move(rewards), std::move(done), 3); }

// An answer that was lost on its way is asked for again: the server gives the same reward once, but agrees again for a minute.
void GuildLeagueModel::Claim(int league, OrderedMap<int, int> rewards, std::function<void(bool)> done, int attempts) {
    CGetGuildLeagueLevelAward request;
    request.set_gid(static_cast<uint64_t>(static_cast<int64_t>(league)));
    APIManager::Instance().Send(
        *this, request,
        [this, rewards, done](const SGetGuildLeagueLevelAward&) {
            SetAward(0);
            for (auto& [id, count] : rewards) CommonUtils::AddReward(id, count, {ItemChangeReason::ItemChangeGuildLegue});
            if (done) done(true);
        },
        [this, league, rewards, done, attempts](ErrorCode code, const std::string&, const SGetGuildLeagueLevelAward* reply) {
            if (!reply && attempts > 1) {
                Tween::After(1, [=, this] { Claim(league, rewards, done, attempts - 1); }).RealTime().On(*this);
                return;
            }
            GuildHelper::Instance().ShowErrorTip(code);
            if (done) done(false);
        });
}

// ---- What a level brings

static int Served(const LevelResult& result, int type) {
    int served = 0;
    for (auto& [name, count] : result.ServeFoodCountMap) {
        const FoodConfig* food = FindRow(result.LevelCollection->MapConfigSet->FoodConfigs, name, &FoodConfig::Name);
        if (food && food->FoodType == type) served += count;
    }
    return served;
}

static int Amount(const LevelResult& result, GuildTaskType task) {
    constexpr int drink = 6, snack = 7;
    int dishes = 0;
    switch (task) {
    case PASS_COUNT: return result.IsSuccess;
    case PASS_WITH_HELP_COUNT: return result.IsSuccess && result.UseGuildHelp;
    case SERVE_DISHES_COUNT:
        for (auto& [name, count] : result.ServeFoodCountMap) dishes += count;
        return dishes;
    case SATISFIED_COUNT: return result.CurrentHappyCount;
    case SNACK_COUNT: return Served(result, snack);
    case DRINK_COUNT: return Served(result, drink);
    case CUSTOMER_COUNT: return result.ServeCustomerCount;
    default: return 0;
    }
}

void GuildLeagueModel::SendInfo(LevelResult& result) {
    if (GuildModel::Instance().Gid() == 0) return;
    if (!mBaseInfo) return GetBaseInfo();
    GuildTaskType task = mBaseInfo->task_type();
    int amount = Amount(result, task), before = std::exchange(result.ToldGuild[task], amount);
    if (amount <= before) return;
    CCommitGuildTask request;
    request.set_task_type(task);
    request.set_value(amount - before);
    APIManager::Instance().Send(
        *this, request, [](const SCommitGuildTask&) {},
        [](ErrorCode code, const std::string&, const SCommitGuildTask*) { DebugUtil::Log("The guild does not hear of the level: {}", ToString(code)); });
}
