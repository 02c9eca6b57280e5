#pragma once

#include "engine/core/Routine.h"

#include <string>
#include <string_view>

namespace Utils {

// A preference that only this installation can read. What cannot be deciphered any more is empty. False when the disk is so full
// that it refuses even the key: then nothing is changed, for no later run could read it.
bool SaveToLocal(const std::string& key, std::string_view data);
std::string ReadFromLocal(const std::string& key);
// co_await it: until the disk has all that was changed. One that refuses is not waited for long.
Routine Stored();

}  // namespace Utils
