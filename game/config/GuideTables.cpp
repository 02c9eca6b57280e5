/*
 * Loads the guides' speech bubbles, which are required, and the help rows, which may be absent.
 */
#include "game/config/GuideTables.h"

#include "game/config/TableReader.h"

COLUMNS(TutorialConfig, Id, Tips, Pos, DialogType, HasTapInfo, HasButton)
COLUMNS(HelpConfig, Id, Key, Type, Title, Text, Sprite)

void GuideTables::Read(TableReader& file) {
    file.Table("tutorial", TutorialConfigs);
    file.TableIfAny("help", HelpConfigs);
}
