// Pictures that players share. Each is stored under its digest: sharing the same one again takes no more space, but makes it the newest.
// The oldest are deleted to make room for new ones.
#include "server/Answer.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "proto/helpers.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr size_t largest = 5 << 20;

static void MakeRoom(const std::string& folder) {
    constexpr int64_t room = 200 << 20;
    std::vector<FileEntry> pictures = Files::List(folder);
    std::ranges::sort(pictures, std::greater(), &FileEntry::time);
    int64_t taken = 0;
    for (const FileEntry& picture : pictures)
        if ((taken += picture.size) > room) Files::Delete(folder + "/" + picture.name);
}

ANSWER(UploadFile) {
    const std::string& picture = request.file().file_data();
    if (!picture.starts_with("\xff\xd8") || picture.size() > largest || visit.settings.shares.empty()) return PARAMETER_ERROR;
    std::string name = Sha1Of(picture) + ".jpg", path = visit.settings.shares + "/" + name;
    if (!Files::MakeFolders(visit.settings.shares) || !Files::Replace(path, picture)) return UNKNOWN_ERROR;
    MakeRoom(visit.settings.shares);
    reply.set_file_rul(visit.settings.address + "/shares/" + name);
    return SUCCESS;
}
