// Puts pictures that were packed alone on one page, so that what is made of them is drawn with few calls. The worker does it, and
// nobody sees when: the pictures stay the same for all who show them.
#pragma once

#include "engine/draw/Sprite.h"

// As Sprite::Load gives them, by their paths.
void ShareOnePage(std::map<std::string, SpriteRef> pictures);
