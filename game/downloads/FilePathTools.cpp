/*
 * Builds the paths and URLs under which bundles are found, from the folders that Files gives and
 * the server address in the configuration, and tells whether a bundle is on disk.
 */
#include "game/downloads/FilePathTools.h"

#include "engine/data/Files.h"
#include "game/core/ConfigurationController.h"

namespace FilePathTools {

std::string persistentDataPath_Platform() { return Files::DataFolder() + "/DownLoad/android"; }

std::string streamingAssetsPath_Platform() { return Files::ContentFolder() + "/streaming/android"; }

// No slash is put before "android", so the configured URL must end with one.
std::string AssetBundleDownloadPath() { return ConfigurationController::Instance().ResServerURL() + "android"; }

std::string GetBundleLoadPath(const std::string& bundle) { return persistentDataPath_Platform() + "/" + bundle; }

bool IsFileExists(const std::string& bundle) { return IsSafeRelativePath(bundle) && Files::Exists(GetBundleLoadPath(bundle)); }

bool IsAvailable(const std::string& bundle) {
    return IsFileExists(bundle) || (IsSafeRelativePath(bundle) && Files::Exists(streamingAssetsPath_Platform() + "/" + bundle));
}

std::string NormalizePath(std::string path) {
    std::ranges::replace(path, '\\', '/');
    return path;
}

}  // namespace FilePathTools
