#pragma once

#include <string>
#include <vector>

std::vector<std::string> AllWindows();               // the paths that have a controller, in order: for the developers' menu
