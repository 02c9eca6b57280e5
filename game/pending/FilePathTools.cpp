/*
 * Reports every path as existing, without looking at the disk.
 */
#include "game/net/FilePathTools.h"

namespace FilePathTools {

bool IsFileExists(const std::string&) { return true; }

}  // namespace FilePathTools
