// Friends who come by invitation. On this machine nobody else can open the link, so the player opens it and the server plays the friend:
// one of the people without a guild, who has played far enough after a day. Four at most, or it would be an endless source of diamonds.
#include "server/Invitations.h"

#include "proto/account.pb.h"
#include "server/Answer.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr size_t maxMadeUp = 4;
static const uint64_t firstMadeUp = People::Uid(0, 0);    // ids from here on belong to made-up people

static Invited* Find(Player& player, uint64_t friendId) {
    auto found = std::ranges::find(player.invited, friendId, &Invited::id);
    return found == player.invited.end() ? nullptr : &*found;
}

bool AddMadeUpFriend(Visit& visit, uint64_t inviter) {
    Player* player = visit.stores.Of<Player>().Find(inviter);
    const auto& people = visit.settings.people.Of<People::Guilds>().alone;
    auto played = player ? std::ranges::count_if(player->invited, [](const Invited& each) { return each.id >= firstMadeUp; }) : 0;
    size_t next = static_cast<size_t>(played);
    if (!player || next >= std::min(maxMadeUp, people.size())) return false;
    player->invited.push_back({.id = People::Uid(0, people.size() - 1 - next), .since = visit.now});   // guilds are offered the first ones
    return true;
}

void CreditInviter(Visit& visit, const std::string& code, uint64_t friendId, bool finished) {
    Player* inviter = visit.stores.Of<Player>().First([&](const Player& each) { return std::to_string(each.id) == code; });
    if (!inviter || inviter->id == friendId) return;
    if (!Find(*inviter, friendId)) inviter->invited.push_back({.id = friendId, .since = visit.now});
    if (finished) Find(*inviter, friendId)->finished = true;
}

ANSWER(InviteFinished) {
    CreditInviter(visit, request.invite_code(), visit.player->id, true);
    return SUCCESS;
}

ANSWER(ListInvited) {
    for (Invited& each : visit.player->invited) {
        if (each.id >= firstMadeUp && visit.now - each.since >= day) each.finished = true;   // wraps around if the clock was ahead then
        SListInvited::Invited& sent = *reply.add_invited();
        sent.set_player_id(each.id);
        sent.set_finished(each.finished ? 2 : 1);
    }
    return SUCCESS;
}
