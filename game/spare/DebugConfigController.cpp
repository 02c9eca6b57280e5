#include "game/spare/DebugConfigController.h"

#include "game/core/SettingsAsset.h"

COLUMNS(DebugConfigController, _maxEnergy)

void DebugConfigController::Created() { ReadSettings("Settings/DebugConfigController", Columns(), this); }
