// Lays the pictures of an atlas on pages, as engine/draw/Sprite.h reads them.
#pragma once

#include "tools/pack/Painter.h"

// Parts of an atlas asset: "json" and the pages "0", "1", ...
std::vector<std::pair<std::string, std::string>> PackPages(const std::vector<Picture>& pictures);
// Parts of an image asset: "png", and "json" with its place as if it were an atlas of its own.
std::vector<std::pair<std::string, std::string>> PackAlone(const Picture& picture);
