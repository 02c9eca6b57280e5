// Puts pictures that were packed separately on one page, if they fit, so that figures made of them are drawn with few calls. The worker
// does it in the background; the sprites stay valid and look the same.
#pragma once

#include "engine/draw/Sprite.h"

// `pictures`: sprites from Sprite::Load, by their paths.
void ShareOnePage(std::map<std::string, SpriteRef> pictures);
