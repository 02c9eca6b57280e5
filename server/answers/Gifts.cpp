// Energy that friends give each other. Players here get what others send; the server plays the friends of server/people.
#include "server/Answer.h"

#include "proto/gift.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr uint64_t giftLifetime = 3 * day;        // from when a gift is made until it expires

static uint64_t MadeAt(const Gift& gift) { return gift.expire() - giftLifetime; }

// Stores the gift with sender and receiver, if they are players here.
static void AddGift(Visit& visit, const std::string& id, const std::string& from, const std::string& to, GiftStatus status, uint64_t time) {
    Gift gift;
    gift.set_gift_id(id);
    gift.set_sender_facebook_id(from);
    gift.set_receiver_facebook_id(to);
    gift.set_gift_status(status);
    gift.set_expire(time + giftLifetime);
    for (const std::string& side : {from, to})
        if (Player* player = visit.stores.Of<Player>().First([&](const Player& each) { return each.facebookId == side; }))
            player->gifts.push_back(gift);
}

static Gift* Find(Player& player, std::string_view id) {
    auto found = std::ranges::find(player.gifts, id, &Gift::gift_id);
    return found == player.gifts.end() ? nullptr : &*found;
}

// Whether the player has sent or received one of these today, where ids begin with `name` and a day begins at the hour `from`.
static bool IsDoneToday(const Visit& visit, const std::string& name, int from = 0) {
    auto dayOf = [&](uint64_t at) { return (visit.LocalTime(at) - static_cast<uint64_t>(from) * hour) / day; };
    auto isDone = [&](const Gift& gift) { return gift.gift_id().starts_with(name) && dayOf(MadeAt(gift)) == dayOf(visit.now); };
    return std::ranges::any_of(visit.player->gifts, isDone);
}

// The friend gives energy once a day, asks for it once a day, and answers each of the player's requests.
static void PlayFriend(Visit& visit, const People::Friend& played) {
    Player& me = *visit.player;
    // From that hour on. Earlier in the day, what came yesterday still waits for a player who hasn't been here since.
    auto daily = [&](const char* what, int from, GiftStatus status) {
        std::string name = fmt::format("{}-{}-", what, played.id);
        if (!IsDoneToday(visit, name, from)) AddGift(visit, name + std::to_string(visit.now), played.id, me.facebookId, status, visit.now);
    };
    daily("gives", played.gives, SENT);
    daily("asks", played.asks, ASKED);
    for (size_t i = 0; i < me.gifts.size(); ++i) {
        Gift& wish = me.gifts[i];
        uint64_t delay = played.answers.empty() ? 0 : static_cast<uint64_t>(played.answers[MadeAt(wish) % played.answers.size()]) * second;
        if (wish.gift_status() != ASKED || wish.receiver_facebook_id() != played.id || visit.now < MadeAt(wish) + delay) continue;
        wish.set_gift_status(HELPED);
        AddGift(visit, "answer-" + std::string(wish.gift_id()), played.id, me.facebookId, SENT, visit.now);
    }
}

ANSWER(ListGifts) {
    Player& me = *visit.player;
    const SocialAccount* account = visit.settings.FindAccount(&SocialAccount::id, me.facebookId);
    if (!account) return SUCCESS;
    std::erase_if(me.gifts, [&](const Gift& gift) { return gift.expire() < visit.now; });
    for (const People::Friend& each : visit.settings.people.Of<People::Friends>().friends) {
        auto playedAccount = visit.settings.FindAccount(&SocialAccount::id, each.id);
        if (playedAccount && playedAccount->token.empty() && std::ranges::count(account->friends, each.id)) PlayFriend(visit, each);
    }
    for (const Gift& gift : me.gifts) {
        Gift& sent = *reply.add_gifts() = gift;
        bool isAnswer = gift.gift_id().starts_with("answer-");
        sent.set_is_today(!isAnswer && visit.LocalDate(MadeAt(gift)) == visit.LocalDate(visit.now));
    }
    return SUCCESS;
}

// To each friend once a day. A game that missed the reply may send the request again.
template <class Request>
static void SendToFriends(Visit& visit, const Request& request, GiftStatus status) {
    const std::string me = visit.player->facebookId;
    const SocialAccount* account = visit.settings.FindAccount(&SocialAccount::id, me);
    if (!account) return;
    for (const std::string& id : request.target_facebook_ids()) {
        std::string name = fmt::format("{}-{}-{}-", status == ASKED ? "wish" : "gift", me, id);
        if (std::ranges::count(account->friends, id) && !IsDoneToday(visit, name))
            AddGift(visit, name + std::to_string(visit.now), me, id, status, visit.now);
    }
}

ANSWER(SendGifts) {
    SendToFriends(visit, request, SENT);
    return SUCCESS;
}

ANSWER(AskGifts) {
    SendToFriends(visit, request, ASKED);
    return SUCCESS;
}

// The gift stays claimable until it expires: a game that missed the reply claims it again, and its save knows what it has received.
ANSWER(ClaimGifts) {
    for (const std::string& id : request.gift_ids())
        if (const Gift* gift = Find(*visit.player, id);
            gift && gift->gift_status() == SENT && gift->receiver_facebook_id() == visit.player->facebookId)
            reply.add_gift_ids(id);
    return SUCCESS;
}

ANSWER(ReplyGifts) {
    for (const std::string& id : request.gift_ids()) {
        Gift* wish = Find(*visit.player, id);
        if (!wish || wish->receiver_facebook_id() != visit.player->facebookId ||
            (wish->gift_status() != ASKED && wish->gift_status() != HELPED))
            continue;
        reply.add_gift_ids(id);
        if (wish->gift_status() == HELPED) continue;
        wish->set_gift_status(HELPED);
        std::string from = wish->sender_facebook_id();
        if (Player* other = visit.stores.Of<Player>().First([&](const Player& each) { return each.facebookId == from; }))
            if (Gift* sent = Find(*other, id)) sent->set_gift_status(HELPED);
        AddGift(visit, "answer-" + id, visit.player->facebookId, from, SENT, visit.now);
    }
    return SUCCESS;
}
