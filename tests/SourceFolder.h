// The root folder of the project that these tests belong to.
#pragma once

#include <filesystem>

inline std::string SourceFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path().parent_path(); }
