#pragma once

#include <optional>
#include <string>

namespace AssetUtils {

std::optional<std::string> BuildFileMd5(const std::string& path);   // none when there is no such file

}  // namespace AssetUtils
