#include "engine/data/Ciphers.h"

#include <openssl/evp.h>

#include <climits>
#include <numeric>

namespace {

const unsigned char* Raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::optional<std::string> Aes(const EVP_CIPHER* cipher, bool encrypt, std::string_view bytes, std::string_view key,
                               std::string_view iv) {
    if (key.size() != static_cast<size_t>(EVP_CIPHER_get_key_length(cipher))) return {};
    if (iv.size() != static_cast<size_t>(EVP_CIPHER_get_iv_length(cipher)) || bytes.size() > INT_MAX - 16) return {};
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string out(bytes.size() + 16, '\0');
    int length = 0, rest = 0;
    bool done = EVP_CipherInit_ex(context.get(), cipher, nullptr, Raw(key), Raw(iv), encrypt) &&
                EVP_CipherUpdate(context.get(), Raw(out), &length, Raw(bytes), static_cast<int>(bytes.size())) &&
                EVP_CipherFinal_ex(context.get(), Raw(out) + length, &rest);
    if (!done) return {};
    out.resize(static_cast<size_t>(length + rest));
    return out;
}

// A key whose length fits none of them gets the last one, and Aes then rejects it.
const EVP_CIPHER* CfbFor(std::string_view key) {
    return key.size() == 16 ? EVP_aes_128_cfb128() : key.size() == 24 ? EVP_aes_192_cfb128() : EVP_aes_256_cfb128();
}

}  // namespace

std::optional<std::string> EncryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(EVP_aes_256_cbc(), true, bytes, key, iv);
}
std::optional<std::string> DecryptAes256Cbc(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(EVP_aes_256_cbc(), false, bytes, key, iv);
}
std::optional<std::string> EncryptAes128Ecb(std::string_view bytes, std::string_view key) {
    return Aes(EVP_aes_128_ecb(), true, bytes, key, {});
}
std::optional<std::string> DecryptAes128Ecb(std::string_view bytes, std::string_view key) {
    return Aes(EVP_aes_128_ecb(), false, bytes, key, {});
}

std::optional<std::string> EncryptAesCfb(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(CfbFor(key), true, bytes, key, iv);
}
std::optional<std::string> DecryptAesCfb(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(CfbFor(key), false, bytes, key, iv);
}

std::optional<std::string> ApplyRc4(std::string_view bytes, std::string_view key) {
    if (key.empty()) return {};
    std::array<uint8_t, 256> box;
    std::iota(box.begin(), box.end(), uint8_t(0));
    for (uint8_t i = 0, j = 0;; ++i) {
        j = static_cast<uint8_t>(j + box[i] + Raw(key)[i % key.size()]);
        std::swap(box[i], box[j]);
        if (i == 255) break;
    }
    std::string out(bytes);
    uint8_t i = 0, j = 0;
    for (char& each : out) {
        j = static_cast<uint8_t>(j + box[++i]);
        std::swap(box[i], box[j]);
        each = static_cast<char>(each ^ box[static_cast<uint8_t>(box[i] + box[j])]);
    }
    return out;
}

std::string ToBase64(std::string_view bytes) {
    std::string out((bytes.size() + 2) / 3 * 4 + 1, '\0');   // the library adds a zero at the end
    int length = EVP_EncodeBlock(Raw(out), Raw(bytes), static_cast<int>(bytes.size()));
    out.resize(static_cast<size_t>(length));
    return out;
}

std::optional<std::string> FromBase64(std::string_view spaced) {
    std::string text(spaced);
    std::erase_if(text, [](char each) { return each == ' ' || (each >= '\t' && each <= '\r'); });
    std::string_view padding = std::string_view(text).substr(std::min(text.find('='), text.size()));
    if (text.size() % 4 != 0 || text.size() > INT_MAX || !std::string_view("==").starts_with(padding)) return {};
    std::string out(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Raw(out), Raw(text), static_cast<int>(text.size())) != static_cast<int>(out.size())) return {};
    out.resize(out.size() - padding.size());
    return out;
}
