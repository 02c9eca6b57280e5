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
    reply.mutable_personas();   // present, though nothing is known
    return SUCCESS;
}
