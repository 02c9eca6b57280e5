#include "game/core/RijndaelManager.h"

#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"

#include <unistd.h>

namespace {
constexpr size_t keySize = 32, vectorSize = 16;
}

void RijndaelManager::Created() {
    std::string path = Files::DataFolder() + "/key";
    std::string secret = Files::Exists(path) ? Files::Read(path).value_or("") : "";
    if (secret.size() != keySize + vectorSize) {
        secret.resize(keySize + vectorSize);
        if (getentropy(secret.data(), secret.size()) != 0) Log::Error("the system gives no random key");
        // On the disk before anything is enciphered with it.
        Files::Replace(path, secret, {.secret = true, .sync = true});
    }
    RijndaelKey = secret.substr(0, keySize);
    RijndaelIV = secret.substr(keySize);
}

std::string RijndaelManager::EncryptStringToBytes(std::string_view text) const {
    return EncryptAes256Cbc(text, RijndaelKey, RijndaelIV).value_or("");
}

std::optional<std::string> RijndaelManager::DecryptStringFromBytes(std::string_view bytes) const {
    return DecryptAes256Cbc(bytes, RijndaelKey, RijndaelIV);
}
