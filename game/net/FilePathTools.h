// Where downloads lie.
#pragma once

#include <string>

namespace FilePathTools {

bool IsFileExists(const std::string& bundle);

}  // namespace FilePathTools
