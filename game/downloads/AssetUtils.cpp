/*
 * Computes a file's MD5 digest from its whole content, read into memory at once.
 */
#include "game/downloads/AssetUtils.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"

std::optional<std::string> AssetUtils::BuildFileMd5(const std::string& path) {
    std::optional<std::string> bytes = Files::Read(path);
    if (!bytes) return std::nullopt;
    return Md5Of(*bytes);
}
