#include "game/spare/AESUtils.h"

#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "game/core/ConfigurationController.h"

#include <unistd.h>

static constexpr size_t blockSize = 16;

std::optional<std::string> AESUtils::AESEncrypt(std::string_view bytes) {
    char vector[blockSize];
    if (getentropy(vector, sizeof vector) != 0) return std::nullopt;
    // The reader uses the first block of the result as the initialisation vector for the rest, so it needs nothing else.
    std::string text(vector, blockSize);
    text += bytes;
    size_t padding = blockSize - text.size() % blockSize;
    text.append(padding, static_cast<char>(padding));
    auto result = EncryptAesCfb(text, ConfigurationController::Instance().AesKey, {vector, blockSize});
    if (!result) Log::Error("AESUtils: the key must have 16, 24 or 32 bytes");
    return result;
}

std::optional<std::string> AESUtils::AESDecrypt(std::string_view bytes) {
    std::optional<std::string> text;
    if (bytes.size() >= 2 * blockSize)
        text = DecryptAesCfb(bytes.substr(blockSize), ConfigurationController::Instance().AesKey, bytes.substr(0, blockSize));
    size_t padding = text ? static_cast<unsigned char>(text->back()) : 0;
    if (padding < 1 || padding > blockSize) {
        Log::Error("AESUtils: {} bytes cannot be decrypted", bytes.size());
        return std::nullopt;
    }
    return text->substr(0, text->size() - padding);
}
