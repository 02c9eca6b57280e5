// Encrypts what stays on this device, such as the save. The key is generated at the first start and lies in a file of its own,
// apart from what it protects; without that file the old values cannot be read any more.
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <string_view>

class RijndaelManager : public Manager<RijndaelManager> {
public:
    std::string EncryptStringToBytes(std::string_view text) const;
    // None if the end of the bytes is damaged, or if they were encrypted with another key. Damage further ahead goes unnoticed here.
    std::optional<std::string> DecryptStringFromBytes(std::string_view bytes) const;

    // Writes the key to the disk if it isn't there. False if that fails: the next start would have another key.
    bool StoreKey();

    std::string RijndaelKey, RijndaelIV;   // 32 and 16 bytes

private:
    void Created() override;

    bool stored = false;
};
