// Pictures on the colour of the scene, each with its name: for those who look for one.
#pragma once

#include "tools/pack/Painter.h"

Pixels DrawSheet(const std::vector<Picture>& pictures);
