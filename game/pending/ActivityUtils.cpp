#include "game/activity/framework/ActivityUtils.h"

namespace ActivityUtils {

bool IsUseActivityTimeline(EActivityType) { return false; }

bool IsGenerateManualConfigFromStorage(EActivityType) { return true; }

std::optional<int> GetUpgradeLevel(int, EActivityType, int) { return {}; }

std::shared_ptr<const TimelineConfig> GetTimelineConfig(EActivityType, int) { return {}; }

std::shared_ptr<const CopyConfig> GetLevelConfig(EActivityType, int, int, const MapConfigSet&) { return {}; }

bool InitMapIdAndMapConfig(LevelCollection&) { return false; }

bool InitWorldIdAndWorldConfig(LevelCollection&) { return false; }

std::vector<std::string> AllRes(int) { return {}; }

bool OnGameEnd(LevelCollection&) { return false; }

bool OnGameFail(LevelCollection&) { return false; }

bool OnClickPause(LevelCollection&) { return false; }

bool OnClickExit(LevelCollection&) { return false; }

bool OnClickCloseInMoreguest(LevelCollection&) { return false; }

ActivityGameUIInterface* CreateGameUI(LevelCollection&, Node&, EActivityType) { return nullptr; }

void PrepareActivity(LevelCollection&) {}

void OnOrderFinished(LevelResult&, Customer&) {}

void SaveResult(LevelCollection&) {}

std::string GetAvailableActivityType() { return {}; }

bool IsActivityAvailableInGameState(EActivityType) { return false; }

void OnInitAvatarAndOrder(const std::string&) {}

void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)>) {}

std::string GetAvatarSkin(const std::string&) { return {}; }

std::string GetOriginalAvatarName(const std::string& avatar) { return avatar; }

}  // namespace ActivityUtils
