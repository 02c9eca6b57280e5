#include "game/core/SecretUtils.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Preferences.h"
#include "game/core/RijndaelManager.h"

void Utils::SaveToLocal(const std::string& key, std::string_view data) {
    Preferences::Instance().SetText(key, ToBase64(RijndaelManager::Instance().EncryptStringToBytes(data)));
}

std::string Utils::ReadFromLocal(const std::string& key, std::string_view otherwise) {
    std::optional<std::string> data = FromBase64(Preferences::Instance().GetText(key));
    if (data) data = RijndaelManager::Instance().DecryptStringFromBytes(*data);
    return data ? *data : std::string(otherwise);
}
