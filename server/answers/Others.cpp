#include "server/Answer.h"

#include "engine/data/Files.h"

#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(HeartBeat) {
    reply.set_timestamp(visit.now);
    return SUCCESS;
}

// Of a file that anybody may change while the server runs: server/seasons/configs/common.json.
static std::string ReadConfigFile(const std::string& seasons, const std::string& route) {
    std::string name = (route.empty() ? "default" : route) + ".json";
    return seasons.empty() || !IsSafeRelativePath(name) ? "{}" : Files::Read(seasons + "/configs/" + name).value_or("{}");
}

ANSWER(GetConfig) {
    auto config = visit.settings.configs.find(request.route());
    reply.mutable_config()->set_json(config == visit.settings.configs.end() ? ReadConfigFile(visit.settings.seasons, request.route()) : config->second);
    return SUCCESS;
}

ANSWER(GetPersonas) {
    Personas& personas = *reply.mutable_personas();
    personas.set_player_id(visit.player->id);
    personas.set_iap_total(visit.player->iapTotal);
    personas.set_last_login_date(visit.player->lastVisit);
    return SUCCESS;
}
