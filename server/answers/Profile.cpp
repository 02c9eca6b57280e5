// The player's save. The server stores one, and only checks whether the game knows its latest version.
#include "server/Answer.h"

#include "proto/profile.pb.h"

using namespace Tessaly::Network::API::Protocol;

static void Fill(Profile& profile, const StoredProfile& stored) {
    profile.set_json(stored.json);
    profile.set_version(stored.version);
    profile.set_force(stored.force);
}

static StoredProfile Stored(const Profile& sent) { return {.version = sent.version(), .force = false, .json = sent.json()}; }

ANSWER(GetProfile) {
    auto& profile = visit.player->profile;
    if (!profile) return PROFILE_NOT_EXISTS_ERROR;
    if (request.old_version() == profile->version) return SUCCESS;
    Fill(*reply.mutable_profile(), *profile);
    return PROFILE_VERSION_CONFLICTION_ERROR;
}

ANSWER(CreateProfile) {
    auto& profile = visit.player->profile;
    if (profile) return PROFILE_EXISTS_ERROR;   // another device was faster, or the first reply was lost
    profile = Stored(request.profile());
    return SUCCESS;
}

ANSWER(UpdateProfile) {
    auto& profile = visit.player->profile;
    if (!profile) return PROFILE_NOT_EXISTS_ERROR;
    if (request.old_version() != profile->version) {
        Fill(*reply.mutable_profile(), *profile);
        return PROFILE_VERSION_CONFLICTION_ERROR;
    }
    profile = Stored(request.profile());
    reply.mutable_profile()->set_version(profile->version);
    return SUCCESS;
}
