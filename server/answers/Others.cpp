// Answers that belong to none of the other files.
#include "server/Answer.h"

#include "engine/data/Files.h"

#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(HeartBeat) {
    reply.set_timestamp(visit.now);
    return SUCCESS;
}

// The config set for this name, or else the one in its file: see Seasons.h.
static std::string FindConfig(const ServerSettings& settings, const std::string& name) {
    if (auto set = settings.configs.find(name); set != settings.configs.end()) return set->second;
    std::string file = "configs/" + (name.empty() ? "default" : name) + ".json";
    if (settings.seasons.empty() || !IsSafeRelativePath(file)) return "{}";
    std::string json = Files::Read(settings.seasons + "/" + file).value_or("{}");
    for (size_t text = 0; (text = json.find("\"/", text)) != json.npos; text += settings.address.size() + 2) json.insert(text + 1, settings.address);
    return json;
}

ANSWER(GetConfig) {
    reply.mutable_config()->set_json(FindConfig(visit.settings, request.route()));
    return SUCCESS;
}

ANSWER(GetPersonas) {
    Personas& personas = *reply.mutable_personas();
    personas.set_player_id(visit.player->id);
    personas.set_iap_total(visit.player->iapTotal);
    personas.set_last_login_date(visit.player->lastVisit);
    return SUCCESS;
}
