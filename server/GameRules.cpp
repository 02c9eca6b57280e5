#include "server/GameRules.h"

#include "engine/data/Digests.h"
#include "proto/account.pb.h"
#include "proto/error_code.pb.h"
#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"
#include "proto/profile.pb.h"

#include <set>

using namespace Tessaly::Network::API::Protocol;

COLUMNS(SocialAccount, id, name, email, token)

namespace {

constexpr uint64_t TokenLife = 30ull * 24 * 3600 * 1000;

GameReply Reply(const google::protobuf::Message& message, int error = SUCCESS) { return {error, message.SerializeAsString()}; }

bool NeedsLogin(const std::string& route) {
    static const std::set<std::string> open{"GET /client_config", "POST /bi", "GET /announcement", "POST /api/account/login"};
    return !open.contains(route);
}

void Fill(Profile& profile, const StoredProfile& stored) {
    profile.set_json(stored.json);
    profile.set_version(stored.version);
    profile.set_force(stored.force);
}

}  // namespace

template <class Request, class Do>
void GameRules::On(const char* route, Do run) {
    handlers[route] = [run](const std::string& message, Player* player) {
        Request request;
        return request.ParseFromString(message) ? run(request, player) : GameReply{PARAMETER_ERROR, {}};
    };
}

GameRules::GameRules(std::string folder, std::string secret, std::vector<SocialAccount> accounts)
    : players(std::move(folder)), secret(std::move(secret)), accounts(std::move(accounts)) {
    On<CHeartBeat>("GET /api/heart_beat", [this](const CHeartBeat&, Player*) {
        SHeartBeat reply;
        reply.set_timestamp(now());
        return Reply(reply);
    });
    On<CGetConfig>("GET /client_config", [this](const CGetConfig& request, Player*) {
        auto config = configs.find(request.route());
        SGetConfig reply;
        reply.mutable_config()->set_json(config == configs.end() ? "{}" : config->second);
        return Reply(reply);
    });
    On<CGetPersonas>("GET /api/personas", [](const CGetPersonas&, Player*) {
        SGetPersonas reply;
        reply.mutable_personas();   // present, though nothing is known
        return Reply(reply);
    });
    answers["GET /api/guild/getleagueinfo"] = std::string("\x0a\x00", 2);   // a present, empty record here too
    AddAccountRoutes();
    AddProfileRoutes();
}

GameReply GameRules::Answer(const std::string& route, const std::string& message, std::string_view token) {
    Player* player = players.FindByToken(token, 't', oneSession);
    if (!player && NeedsLogin(route)) return {TOKEN_EXPIRE_ERROR, {}};
    if (auto answer = answers.find(route); answer != answers.end()) return {SUCCESS, answer->second};
    auto handler = handlers.find(route);
    return handler == handlers.end() ? GameReply{} : handler->second(message, player);   // an empty reply suits all others
}

void GameRules::AddAccountRoutes() {
    On<CLogin>("POST /api/account/login", [this](const CLogin& request, Player*) {
        const std::string& device = request.device_id();
        if (device.empty()) return GameReply{PARAMETER_ERROR, {}};
        if (!request.refresh_token().empty()) {
            Player* player = players.FindByToken(request.refresh_token(), 'r', oneSession);
            return player ? LogIn(*player, device) : GameReply{REFRESH_TOKEN_EXPIRE_ERROR, {}};
        }
        if (!request.facebook_token().empty()) {
            auto account = Account(&SocialAccount::token, request.facebook_token());
            return account ? LogIn(PlayerOf(*account, &Player::facebookId, device), device) : GameReply{FACEBOOK_AUTH_EXPIRE_ERROR, {}};
        }
        if (!request.apple_identity_token().empty()) {
            auto account = Account(&SocialAccount::token, request.apple_identity_token());
            return account ? LogIn(PlayerOf(*account, &Player::appleId, device), device) : GameReply{APPLE_ID_AUTH_EXPIRE_ERROR, {}};
        }
        if (request.checksum().empty()) return GameReply{PARAMETER_ERROR, {}};
        if (request.checksum() != Sha1Of(device + secret)) return GameReply{CHECKSUM_ERROR, {}};
        Player* player = players.FindByDevice(device);
        return LogIn(player ? *player : players.Add(), device);
    });
    On<CBindFacebook>("POST /api/account/facebook", [this](const CBindFacebook& request, Player* player) {
        auto account = Account(&SocialAccount::token, request.facebook_token());
        if (!account) return GameReply{FACEBOOK_AUTH_EXPIRE_ERROR, {}};
        if (!Link(*player, &Player::facebookId, account->id)) return GameReply{FACEBOOK_ALREADY_BINDED_ERROR, {}};
        SBindFacebook reply;
        reply.set_facebook_id(account->id);
        reply.set_facebook_name(account->name);
        reply.set_facebook_email(account->email);
        return Reply(reply);
    });
    On<CBindApple>("POST /api/account/apple", [this](const CBindApple& request, Player* player) {
        auto account = Account(&SocialAccount::token, request.apple_identity_token());
        if (!account) return GameReply{APPLE_ID_AUTH_EXPIRE_ERROR, {}};
        if (!Link(*player, &Player::appleId, account->id)) return GameReply{APPLE_ID_ALREADY_BINDED_ERROR, {}};
        SBindApple reply;
        reply.set_apple_account_id(account->id);
        return Reply(reply);
    });
    On<CUnbindFacebook>("POST /api/account/facebook/logout", [this](const CUnbindFacebook&, Player* player) {
        Link(*player, &Player::facebookId, "");
        return GameReply{};
    });
    On<CUnbindApple>("POST /api/account/apple/logout", [this](const CUnbindApple&, Player* player) {
        Link(*player, &Player::appleId, "");
        return GameReply{};
    });
}

GameReply GameRules::LogIn(Player& player, const std::string& device) {
    ++player.logins;
    players.GiveDevice(player, device);
    players.Save(player);

    SLogin reply;
    reply.set_player_id(player.id);
    reply.set_token(fmt::format("t-{}-{}", player.id, player.logins));
    reply.set_refresh_token(fmt::format("r-{}-{}", player.id, player.logins));
    reply.set_timestamp(now());
    reply.set_expire(TokenLife);
    reply.set_facebook_id(player.facebookId);
    if (auto account = Account(&SocialAccount::id, player.facebookId)) {
        reply.set_facebook_name(account->name);
        reply.set_facebook_email(account->email);
    }
    reply.set_apple_account_id(player.appleId);
    return Reply(reply);
}

const SocialAccount* GameRules::Account(std::string SocialAccount::*key, std::string_view value) const {
    for (const SocialAccount& account : accounts)
        if (!value.empty() && account.*key == value) return &account;
    return nullptr;
}

// Who has no player yet gets the device's one, unless that belongs to somebody else's account.
Player& GameRules::PlayerOf(const SocialAccount& account, std::string Player::*link, const std::string& device) {
    if (Player* linked = players.Find(link, account.id)) return *linked;
    Player* player = players.FindByDevice(device);
    if (!player || !(player->*link).empty()) player = &players.Add();
    player->*link = account.id;
    return *player;
}

bool GameRules::Link(Player& player, std::string Player::*link, const std::string& id) {
    Player* owner = id.empty() ? nullptr : players.Find(link, id);
    if (owner && owner != &player) return false;
    player.*link = id;
    players.Save(player);
    return true;
}

void GameRules::AddProfileRoutes() {
    auto store = [this](Player& player, const Profile& sent) {
        player.profile = StoredProfile{.version = sent.version(), .force = false, .json = sent.json()};
        players.Save(player);
    };
    On<CGetProfile>("GET /api/profile", [](const CGetProfile& request, Player* player) {
        if (!player->profile) return GameReply{PROFILE_NOT_EXISTS_ERROR, {}};
        if (request.old_version() == player->profile->version) return GameReply{};
        SGetProfile reply;
        Fill(*reply.mutable_profile(), *player->profile);
        return Reply(reply, PROFILE_VERSION_CONFLICTION_ERROR);
    });
    On<CCreateProfile>("POST /api/profile", [store](const CCreateProfile& request, Player* player) {
        if (player->profile) return GameReply{PROFILE_EXISTS_ERROR, {}};   // of another device that was quicker
        store(*player, request.profile());
        return GameReply{};
    });
    On<CUpdateProfile>("PUT /api/profile", [store](const CUpdateProfile& request, Player* player) {
        if (!player->profile) return GameReply{PROFILE_NOT_EXISTS_ERROR, {}};
        SUpdateProfile reply;
        if (request.old_version() != player->profile->version) {
            Fill(*reply.mutable_profile(), *player->profile);
            return Reply(reply, PROFILE_VERSION_CONFLICTION_ERROR);
        }
        store(*player, request.profile());
        reply.mutable_profile()->set_version(request.profile().version());
        return Reply(reply);
    });
}
