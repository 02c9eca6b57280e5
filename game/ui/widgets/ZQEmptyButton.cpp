#include "game/ui/widgets/ZQEmptyButton.h"

COMPONENT(ZQEmptyRaycast)
COMPONENT(ZQEmptyButton)
COLUMNS(ZQEmptyRaycast, taps)
