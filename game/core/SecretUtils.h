#pragma once

#include "engine/core/Routine.h"

#include <string>
#include <string_view>

namespace Utils {

// A preference that only this installation can read; "" if it can't be decrypted. Saving returns false and changes nothing if the
// disk is too full even for the key: no later run could read the value.
bool SaveToLocal(const std::string& key, std::string_view data);
std::string ReadFromLocal(const std::string& key);
// co_await PreferencesStored() waits until all changed preferences are on the disk, but no longer than 5 seconds.
Routine PreferencesStored();

}  // namespace Utils
