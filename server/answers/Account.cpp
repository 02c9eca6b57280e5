// Sessions and linked accounts.
#include "server/Answer.h"

#include "engine/data/Digests.h"
#include "proto/account.pb.h"
#include "server/Invitations.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr uint64_t tokenLife = 30 * day;

using Link = std::string Player::*;

static Player* FindByDevice(Visit& visit, const std::string& device) {
    return visit.stores.Of<Player>().First([&](const Player& each) { return std::ranges::count(each.devices, device) > 0; });
}

static Player* FindByLink(Visit& visit, Link link, const std::string& id) {
    return visit.stores.Of<Player>().First([&](const Player& each) { return each.*link == id; });
}

// An account without a player gets the device's player, or a new one if there is none or it is linked to another account of this kind.
static Player& PlayerOf(const SocialAccount& account, Link link, const std::string& device, Visit& visit) {
    if (Player* linked = FindByLink(visit, link, account.id)) return *linked;
    Player* player = FindByDevice(visit, device);
    if (!player || !(player->*link).empty()) player = &visit.stores.Of<Player>().Add();
    player->*link = account.id;
    return *player;
}

// Returns false if the account belongs to another player.
static bool Bind(const SocialAccount& account, Link link, Visit& visit) {
    Player* owner = FindByLink(visit, link, account.id);
    if (owner && owner != visit.player) return false;
    visit.player->*link = account.id;
    return true;
}

ANSWER(Login) {
    const std::string& device = request.device_id();
    if (device.empty()) return PARAMETER_ERROR;
    auto& players = visit.stores.Of<Player>();
    Player* player = nullptr;
    if (!request.refresh_token().empty()) {
        player = FindByToken(players, request.refresh_token(), 'r', visit.settings.oneSession);
        if (!player) return REFRESH_TOKEN_EXPIRE_ERROR;
    } else if (!request.facebook_token().empty()) {
        auto account = visit.settings.FindAccount(&SocialAccount::token, request.facebook_token());
        if (!account) return FACEBOOK_AUTH_EXPIRE_ERROR;
        player = &PlayerOf(*account, &Player::facebookId, device, visit);
    } else if (!request.apple_identity_token().empty()) {
        auto account = visit.settings.FindAccount(&SocialAccount::token, request.apple_identity_token());
        if (!account) return APPLE_ID_AUTH_EXPIRE_ERROR;
        player = &PlayerOf(*account, &Player::appleId, device, visit);
    } else {
        if (request.checksum().empty()) return PARAMETER_ERROR;
        if (request.checksum() != Sha1Of(device + visit.settings.secret)) return CHECKSUM_ERROR;
        player = FindByDevice(visit, device);
        if (!player) player = &players.Add();
    }

    if (Player* before = FindByDevice(visit, device)) std::erase(before->devices, device);
    player->devices.push_back(device);
    ++player->logins;

    if (!request.invite_code().empty()) CreditInviter(visit, request.invite_code(), player->id, false);

    reply.set_player_id(player->id);
    reply.set_token(TokenOf(*player, 't'));
    reply.set_refresh_token(TokenOf(*player, 'r'));
    reply.set_timestamp(visit.now);
    reply.set_expire(tokenLife);
    reply.set_facebook_id(player->facebookId);
    if (auto account = visit.settings.FindAccount(&SocialAccount::id, player->facebookId)) {
        reply.set_facebook_name(account->name);
        reply.set_facebook_email(account->email);
    }
    reply.set_apple_account_id(player->appleId);
    if (!player->groups.empty()) reply.set_group_id(player->groups.front());
    return SUCCESS;
}

ANSWER(GetTestGroups) {
    for (const std::string& group : visit.player->groups) reply.add_group_ids(group);
    return SUCCESS;
}

ANSWER(BindFacebook) {
    auto account = visit.settings.FindAccount(&SocialAccount::token, request.facebook_token());
    if (!account) return FACEBOOK_AUTH_EXPIRE_ERROR;
    if (!Bind(*account, &Player::facebookId, visit)) return FACEBOOK_ALREADY_BINDED_ERROR;
    reply.set_facebook_id(account->id);
    reply.set_facebook_name(account->name);
    reply.set_facebook_email(account->email);
    return SUCCESS;
}

ANSWER(BindApple) {
    auto account = visit.settings.FindAccount(&SocialAccount::token, request.apple_identity_token());
    if (!account) return APPLE_ID_AUTH_EXPIRE_ERROR;
    if (!Bind(*account, &Player::appleId, visit)) return APPLE_ID_ALREADY_BINDED_ERROR;
    reply.set_apple_account_id(account->id);
    return SUCCESS;
}

ANSWER(UnbindFacebook) {
    visit.player->facebookId.clear();
    return SUCCESS;
}

ANSWER(UnbindApple) {
    visit.player->appleId.clear();
    return SUCCESS;
}
