// An overview of pictures with their names, for anybody looking for one.
#pragma once

#include "tools/pack/Painter.h"

Pixels DrawSheet(const std::vector<Picture>& pictures);
