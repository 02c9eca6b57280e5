#include "server/GameRules.h"

#include "server/Answer.h"

GameRules::GameRules(std::string folder, ServerSettings settings) : stores(std::move(folder)), settings(std::move(settings)) {
    stores.Of<Player>();   // read now, so that unreadable records of players are reported at the start
}

GameReply GameRules::Answer(const APIEntry& route, const std::string& message, std::string_view token, uint64_t now) {
    Player* player = FindByToken(stores.Of<Player>(), token, 't', settings.oneSession);
    if (!player && !route.ignoreAuth) return {Answers::Error::TOKEN_EXPIRE_ERROR, {}};
    if (player) player->NoteRequest(now);
    if (auto reply = fixedReplies.find(&route); reply != fixedReplies.end()) return {0, reply->second};
    Answers::Run answer = Answers::Find(route.request);
    if (!answer) return {};
    GameReply reply;
    Visit visit{player, stores, settings, now};
    reply.error = answer(message, reply.message, visit);
    if (!stores.Save()) return {Answers::Error::UNKNOWN_ERROR, {}};
    return reply;
}
