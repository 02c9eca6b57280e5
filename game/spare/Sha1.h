#pragma once

#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"

class Sha1 {
public:
    static std::string HashEx(std::string_view text) { return Sha1Of(text); }                // 40 hex digits
    static std::string Hash(std::string_view text) { return ToBase64(Sha1Bytes(text)); }
};
