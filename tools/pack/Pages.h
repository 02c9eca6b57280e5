// Lays the pictures of an atlas on pages, as engine/draw/Sprite.h reads them.
#pragma once

#include "engine/data/Assets.h"
#include "tools/pack/Painter.h"

// Parts of an atlas asset: "json" and the pages "0", "1", ...
std::vector<std::pair<std::string, std::string>> PackPages(const std::vector<Picture>& pictures);
