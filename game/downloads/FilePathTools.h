// Where bundles lie on this machine and on the server.
#pragma once

#include <string>

namespace FilePathTools {

std::string persistentDataPath_Platform();                  // the download folder
std::string streamingAssetsPath_Platform();                 // the bundles that came with the game
std::string AssetBundleDownloadPath();                      // the URL of the server's folder
std::string GetBundleLoadPath(const std::string& bundle);   // "ui/map2.ab" in the download folder

bool IsFileExists(const std::string& bundle);               // in the download folder
bool IsAvailable(const std::string& bundle);                // in the download folder, or installed with the game
std::string NormalizePath(std::string path);                // with "/" for each "\"

}  // namespace FilePathTools
