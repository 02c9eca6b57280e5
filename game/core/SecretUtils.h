#pragma once

#include <string>
#include <string_view>

namespace Utils {

// A preference that only this installation can read. What cannot be deciphered any more is the default.
void SaveToLocal(const std::string& key, std::string_view data);
std::string ReadFromLocal(const std::string& key, std::string_view otherwise = {});

}  // namespace Utils
