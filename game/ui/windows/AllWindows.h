#pragma once

#include <string>
#include <vector>

std::vector<std::string> AllWindows();               // all paths that have a controller, sorted; for the developers' menu
