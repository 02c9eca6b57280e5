// Pictures that players share. Each is stored under its digest, so the same one again takes no more room.
#include "server/Answer.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "proto/helpers.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr size_t largest = 5 << 20;

ANSWER(UploadFile) {
    const std::string& picture = request.file().file_data();
    if (!picture.starts_with("\xff\xd8") || picture.size() > largest || visit.settings.shares.empty()) return PARAMETER_ERROR;
    std::string name = Sha1Of(picture) + ".jpg", path = visit.settings.shares + "/" + name;
    if (!Files::Exists(path) && (!Files::MakeFolders(visit.settings.shares) || !Files::Replace(path, picture))) return UNKNOWN_ERROR;
    reply.set_file_rul(visit.settings.address + "/shares/" + name);
    return SUCCESS;
}
