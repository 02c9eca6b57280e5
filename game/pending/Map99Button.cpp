/*
 * RefreshTime leaves whatever time the button shows unchanged.
 */
#include "game/world/Map99Button.h"

void Map99Button::RefreshTime() {}
