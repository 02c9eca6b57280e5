// What the game opens in a browser, what its players share, and the pictures of seasons.
#pragma once

#include "server/Answer.h"

struct Page {
    std::string content, type;
};
using PageValues = std::multimap<std::string, std::string>;   // what follows the "?", decoded

// None when there is nothing at this path. `tapped`: a button on the page has led here.
std::optional<Page> FindPage(const std::string& path, const PageValues& values, bool tapped, Visit& visit);
