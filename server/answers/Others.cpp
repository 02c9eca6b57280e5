#include "server/Answer.h"

#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(HeartBeat) {
    reply.set_timestamp(visit.now);
    return SUCCESS;
}

ANSWER(GetConfig) {
    auto config = visit.settings.configs.find(request.route());
    reply.mutable_config()->set_json(config == visit.settings.configs.end() ? "{}" : config->second);
    return SUCCESS;
}

ANSWER(GetPersonas) {
    Personas& personas = *reply.mutable_personas();
    personas.set_player_id(visit.player->id);
    personas.set_iap_total(visit.player->iapTotal);
    personas.set_last_login_date(visit.player->lastVisit);
    return SUCCESS;
}
