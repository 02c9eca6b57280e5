// Packs the pictures of an atlas onto pages, in the format that engine/draw/Sprite.h reads.
#pragma once

#include "tools/pack/Painter.h"

// Parts of an atlas asset: "json" and the pages "0", "1", ...
std::vector<std::pair<std::string, std::string>> PackPages(const std::vector<Picture>& pictures);
// Parts of an image asset: "png", and "json" as for an atlas with this one picture.
std::vector<std::pair<std::string, std::string>> PackPicture(const Picture& picture);
