#include "game/config/GuideTables.h"

COLUMNS(TutorialConfig, Id, Tips, Pos, DialogType, HasTapInfo, HasButton)
COLUMNS(HelpConfig, Id, Key, Type, Title, Text, Sprite)
