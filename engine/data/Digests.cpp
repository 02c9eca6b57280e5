#include "engine/data/Digests.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <memory>

namespace {

std::string Digest(const EVP_MD* kind, std::string_view bytes, std::string_view more = {}) {
    std::string out(static_cast<size_t>(EVP_MD_get_size(kind)), '\0');
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> sum(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(sum.get(), kind, nullptr);
    for (std::string_view part : {bytes, more}) EVP_DigestUpdate(sum.get(), part.data(), part.size());
    EVP_DigestFinal_ex(sum.get(), reinterpret_cast<unsigned char*>(out.data()), nullptr);
    return out;
}

}  // namespace

std::string ToHex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string out;
    out.reserve(bytes.size() * 2);
    for (char each : bytes) {
        auto byte = static_cast<unsigned char>(each);
        out += digits[byte >> 4];
        out += digits[byte & 15];
    }
    return out;
}

std::string Md5Of(std::string_view bytes) { return ToHex(Digest(EVP_md5(), bytes)); }
std::string Sha1Of(std::string_view bytes) { return ToHex(Sha1Bytes(bytes)); }
std::string Sha1Bytes(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }
std::string Sha256Bytes(std::string_view bytes, std::string_view more) { return Digest(EVP_sha256(), bytes, more); }

uint32_t Crc32Of(std::string_view bytes, uint32_t before) {
    return static_cast<uint32_t>(crc32_z(before, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}
