/*
 * Keeps preferences encrypted by RijndaelManager and wrapped in Base64, because encrypted bytes
 * are not valid text; reading undoes the two steps in reverse order.
 */
#include "game/core/SecretUtils.h"

#include "engine/core/Clock.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Preferences.h"
#include "game/core/RijndaelManager.h"

bool Utils::SaveToLocal(const std::string& key, std::string_view data) {
    auto& cipher = RijndaelManager::Instance();
    if (!cipher.StoreKey()) return false;
    Preferences::Instance().SetText(key, ToBase64(cipher.EncryptStringToBytes(data)));
    return true;
}

std::string Utils::ReadFromLocal(const std::string& key) {
    std::optional<std::string> data = FromBase64(Preferences::Instance().GetText(key));
    // Broken Base64 skips the decryption, and both kinds of failure end as "" below.
    if (data) data = RijndaelManager::Instance().DecryptStringFromBytes(*data);
    return data.value_or("");
}

Routine Utils::PreferencesStored() {
    constexpr double longest = 5;   // seconds
    auto& preferences = Preferences::Instance();
    preferences.WriteSoon();
    // `change` and `end` are taken once, so changes made during the wait don't prolong it.
    auto over = [change = preferences.Changes(), end = Clock::Instance().RealTime() + longest] {
        return Preferences::Instance().OnDisk(change) || Clock::Instance().RealTime() > end;
    };
    co_await Until(over);
}
