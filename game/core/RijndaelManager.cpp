/*
 * Loads or generates one secret, splits it into key and vector, and uses both for each encryption
 * and decryption. They must not change while values encrypted with them are still needed.
 */
#include "game/core/RijndaelManager.h"

#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"

#include <unistd.h>

namespace {

constexpr size_t keySize = 32, vectorSize = 16;

std::string Path() { return Files::DataFolder() + "/key"; }

}  // namespace

void RijndaelManager::Created() {
    std::string secret = Files::Read(Path()).value_or("");
    // Any other length means there is no usable key, including the 0 of a file that can't be read.
    stored = secret.size() == keySize + vectorSize;
    if (!stored) {
        secret.resize(keySize + vectorSize);
        if (getentropy(secret.data(), secret.size()) != 0) Log::Error("cannot get a random key from the system");
        // Keep the old file: perhaps only this run can't read it.
        if (Files::Exists(Path())) Files::PutAside(Path());
    }
    RijndaelKey = secret.substr(0, keySize);
    RijndaelIV = secret.substr(keySize);
    StoreKey();
}

bool RijndaelManager::StoreKey() {
    // Once `stored` is true nothing is written again; after a failure the next call tries anew.
    if (!stored) stored = bool(Files::Replace(Path(), RijndaelKey + RijndaelIV, {.secret = true, .sync = true}));
    return stored;
}

std::string RijndaelManager::EncryptStringToBytes(std::string_view text) const {
    return EncryptAes256Cbc(text, RijndaelKey, RijndaelIV).value_or("");
}

std::optional<std::string> RijndaelManager::DecryptStringFromBytes(std::string_view bytes) const {
    return DecryptAes256Cbc(bytes, RijndaelKey, RijndaelIV);
}
