#include "game/spare/WorldParms.h"

COMPONENT(UINextWorldParm)
COMPONENT(UIPreWorldParm)
COMPONENT(UIRoomUpgradeParm)
COMPONENT(UIWorldMapParm)
COLUMNS(UINextWorldParm, WorldId)
COLUMNS(UIPreWorldParm, WorldId)
COLUMNS(UIRoomUpgradeParm, RoomID)
COLUMNS(UIWorldMapParm, ID)
