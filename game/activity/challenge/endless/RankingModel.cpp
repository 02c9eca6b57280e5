#include "game/activity/challenge/endless/RankingModel.h"

#include "engine/core/Log.h"
#include "game/config/Text.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/ui/EventDispatcher.h"
#include "proto/leaderboard.pb.h"

namespace Protocol = Tessaly::Network::API::Protocol;

static constexpr int maxEntries = 100;

std::string LeaderboardEntry::Name() const {
    return FacebookName.empty() ? Text("UI_rank_nameless", Utils::PlayerIdToString(PlayerId)) : FacebookName;
}

static LeaderboardEntry Read(const Protocol::LeaderboardEntry& sent) {
    auto number = [](uint64_t value) { return static_cast<int>(std::min<uint64_t>(value, INT_MAX)); };
    return {sent.player_id(), number(sent.score()), number(sent.rank()), sent.facebook_name(), sent.facebook_id()};
}

// Sorted by place, without those that have none. Of two at the same place the first counts.
static RankingModel::Entries Read(const google::protobuf::RepeatedPtrField<Protocol::LeaderboardEntry>& sent) {
    std::map<int, LeaderboardEntry> places;
    for (const Protocol::LeaderboardEntry& each : sent)
        if (LeaderboardEntry entry = Read(each); entry.Rank > 0) places.emplace(entry.Rank, std::move(entry));
    RankingModel::Entries entries;
    for (auto& [place, entry] : places) entries.push_back(std::move(entry));
    return entries;
}

template <class Request>
static Request MakeRequest(const std::string& activityId) {
    Request request;
    request.set_leaderboard_id(activityId);
    request.set_count(maxEntries);
    return request;
}

const RankingModel::Ranking* RankingModel::Find(const std::string& activityId) const {
    auto found = rankList.find(activityId);
    return found == rankList.end() ? nullptr : &found->second;
}

void RankingModel::RequestActivityRankingListFromServer(const std::string& activityId, Answered done) {
    APIManager::Instance().Send(
        *this, MakeRequest<Protocol::CListLeaderboard>(activityId),
        [this, activityId, done](const Protocol::SListLeaderboard& reply) {
            Ranking ranking{Read(reply.leaderboard_entries()), {}};
            size_t known = 0;
            while (known < ranking.Best.size() && known < maxEntries && ranking.Best[known].Rank == static_cast<int>(known) + 1) ++known;
            ranking.Best.resize(known);
            if (reply.has_me() && reply.me().rank() > 0) ranking.Me = Read(reply.me());
            rankList[activityId] = std::move(ranking);
            EventDispatcher::Raise(RankingChangedEvent{});
            if (done) done(true);
        },
        [done](ErrorCode code, const std::string& text, const Protocol::SListLeaderboard*) {
            Log::Warning("No ranking: {} {}", ToString(code), text);
            if (done) done(false);
        });
}

void RankingModel::Forget() { rankList.clear(); }

void RankingModel::RequestFriends(const std::string& activityId, std::function<void(const Entries*)> done) {
    APIManager::Instance().Send(
        *this, MakeRequest<Protocol::CListLeaderboardFriends>(activityId),
        [done](const Protocol::SListLeaderboardFriends& reply) {
            Entries friends = Read(reply.leaderboard_entries());
            done(&friends);
        },
        [done](ErrorCode code, const std::string& text, const Protocol::SListLeaderboardFriends*) {
            Log::Warning("No ranking of friends: {} {}", ToString(code), text);
            done(nullptr);
        });
}

void RankingModel::CommitRankScore(const std::string& activityId, int score, Answered done) {
    Protocol::CUpdateLeaderboard request;
    request.set_leaderboard_id(activityId);
    request.set_score(std::to_string(score));
    request.set_facebook_name(StorageManager::Instance().GetStorage<StorageCommon>().FacebookName);
    APIManager::Instance().Send(
        *this, request,
        [done](const Protocol::SUpdateLeaderboard&) {
            if (done) done(true);
        },
        [done](ErrorCode code, const std::string& text, const Protocol::SUpdateLeaderboard*) {
            Log::Warning("A score was not sent to the ranking: {} {}", ToString(code), text);
            if (done) done(false);
        });
}
