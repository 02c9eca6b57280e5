// Rankings of the seasons in server/seasons/activities, by the number of the current run. They list players and the "rivals" of the
// season's file (server/Rivals.h).
#include "proto/leaderboard.pb.h"
#include "server/PlayerCard.h"
#include "server/Rivals.h"
#include "server/Seasons.h"

#include <charconv>

using namespace Tessaly::Network::API::Protocol;

struct BoardScore {
    uint64_t uid = 0, score = 0;
    ColumnList Columns() const;
};
struct Leaderboard {
    static constexpr const char* Folder = "leaderboards";
    uint64_t id = 0;
    std::string name;                 // the number of the season's run
    std::vector<BoardScore> scores;   // each player's best score
    ColumnList Columns() const;
};
COLUMNS(BoardScore, uid, score)
COLUMNS(Leaderboard, id, name, scores)

static std::optional<RunningSeason> FindSeason(Visit& visit, const std::string& id) {
    for (RunningSeason& season : FindSeasons(visit, "activities"))
        if (season.id == id) return std::move(season);
    return std::nullopt;
}

static const Leaderboard* FindBoard(Visit& visit, const std::string& name) {
    for (const Leaderboard& each : visit.stores.Of<Leaderboard>())
        if (each.name == name) return &each;
    return nullptr;
}

static std::vector<LeaderboardEntry> Rank(Visit& visit, const RunningSeason& season) {
    std::vector<LeaderboardEntry> entries;
    auto add = [&](uint64_t uid, uint64_t score) -> LeaderboardEntry& {
        LeaderboardEntry& entry = entries.emplace_back();
        entry.set_player_id(uid);
        entry.set_score(score);
        return entry;
    };
    if (const Leaderboard* board = FindBoard(visit, season.id))
        for (const BoardScore& each : board->scores) {
            const Player* player = FindPlayer(visit, each.uid);
            if (player && player->IsAbandoned()) continue;
            LeaderboardEntry& entry = add(each.uid, each.score);
            if (!player) continue;
            entry.set_facebook_id(player->facebookId);
            auto account = visit.settings.FindAccount(&SocialAccount::id, player->facebookId);
            std::string name = NameOf(visit, each.uid);
            entry.set_facebook_name(account && name == defaultChefName ? account->name : name);
        }
    std::vector<Rival> rivals;
    ReadContext context;
    if (Json table = season.file["rivals"]) ColumnValue<std::vector<Rival>>::Read(rivals, table, context);
    const uint64_t until = std::min(visit.now, season.end);
    for (const Rival& rival : rivals) {
        int best = rival.BestScore(std::stoull(season.id), season.start - season.midnight, until - season.midnight);
        if (best <= 0) continue;
        LeaderboardEntry& entry = add(rival.uid, static_cast<uint64_t>(best));
        entry.set_facebook_name(rival.name);
        entry.set_facebook_id(rival.account);
        entry.set_is_robot(true);
    }
    std::ranges::stable_sort(entries, std::greater(), &LeaderboardEntry::score);
    for (size_t i = 0; i < entries.size(); ++i) entries[i].set_rank(i + 1);
    return entries;
}

template <class Request>
static void FillPage(google::protobuf::RepeatedPtrField<LeaderboardEntry>& page, const std::vector<LeaderboardEntry>& entries,
                     const Request& request) {
    constexpr uint32_t most = 100;
    size_t first = std::min<size_t>(request.offset(), entries.size()), count = std::min(request.count(), most);
    for (size_t i = first; i < std::min(entries.size(), first + count); ++i) *page.Add() = entries[i];
}

static const LeaderboardEntry* FindPlace(const std::vector<LeaderboardEntry>& entries, uint64_t uid) {
    auto found = std::ranges::find(entries, uid, &LeaderboardEntry::player_id);
    return found == entries.end() ? nullptr : &*found;
}

ANSWER(ListLeaderboard) {
    auto season = FindSeason(visit, request.leaderboard_id());
    if (!season) return PARAMETER_ERROR;
    std::vector<LeaderboardEntry> entries = Rank(visit, *season);
    FillPage(*reply.mutable_leaderboard_entries(), entries, request);
    if (auto me = FindPlace(entries, visit.player->id)) *reply.mutable_me() = *me;
    return SUCCESS;
}

// The player and their friends, with their ranks among all.
ANSWER(ListLeaderboardFriends) {
    auto season = FindSeason(visit, request.leaderboard_id());
    if (!season) return PARAMETER_ERROR;
    auto account = visit.settings.FindAccount(&SocialAccount::id, visit.player->facebookId);
    std::vector<LeaderboardEntry> entries = Rank(visit, *season);
    std::erase_if(entries, [&](const LeaderboardEntry& each) {
        return each.player_id() != visit.player->id && (!account || !std::ranges::count(account->friends, each.facebook_id()));
    });
    FillPage(*reply.mutable_leaderboard_entries(), entries, request);
    return SUCCESS;
}

// Only a higher score counts, as the game may send earlier ones again. Accepts scores until the rewards end, from players who were offline.
ANSWER(UpdateLeaderboard) {
    uint32_t score = 0;
    const char* end = request.score().data() + request.score().size();
    auto [rest, error] = std::from_chars(request.score().data(), end, score);
    auto season = FindSeason(visit, request.leaderboard_id());
    if (!season || error != std::errc() || rest != end || score > INT32_MAX || visit.now >= season->rewardEnd) return PARAMETER_ERROR;
    auto& boards = visit.stores.Of<Leaderboard>();
    Leaderboard* board = boards.First([&](const Leaderboard& each) { return each.name == season->id; });
    if (!board) {
        board = &boards.Add();
        board->name = season->id;
    }
    auto mine = std::ranges::find(board->scores, visit.player->id, &BoardScore::uid);
    if (mine != board->scores.end()) {
        if (score <= mine->score) return SUCCESS;
        board->scores.erase(mine);                           // among equal scores, the earlier one ranks higher
    }
    board->scores.push_back({.uid = visit.player->id, .score = score});
    return SUCCESS;
}
