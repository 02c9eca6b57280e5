#pragma once

#include <optional>
#include <string>

namespace AssetUtils {

std::optional<std::string> BuildFileMd5(const std::string& path);   // none if the file cannot be read

}  // namespace AssetUtils
