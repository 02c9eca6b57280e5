// Enciphers what stays on this device, such as the save. The key is drawn at the first start and lies in a file of its own,
// apart from what it protects; without that file the old values cannot be read any more.
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <string_view>

class RijndaelManager : public Manager<RijndaelManager> {
public:
    std::string EncryptStringToBytes(std::string_view text) const;
    // None when the bytes were damaged, or enciphered with another key.
    std::optional<std::string> DecryptStringFromBytes(std::string_view bytes) const;

    // Whether the next start will have the same key. While the disk has refused it, this tries again.
    bool KeepKey();

    std::string RijndaelKey, RijndaelIV;   // 32 and 16 bytes

private:
    void Created() override;

    bool kept = false;
};
