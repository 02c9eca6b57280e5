// The web pages that the game opens, the pictures that players share, and those of seasons.
#pragma once

#include "server/Answer.h"

struct WebPage {
    std::string content, type;
};
// The decoded query, after the "?". "locale" is the page's language, or a browser's list of languages.
using PageValues = std::map<std::string, std::string>;

// Nullopt if there is nothing at this path. `tapped`: the player pressed a button on the page.
std::optional<WebPage> FindPage(const std::string& path, const PageValues& values, bool tapped, Visit& visit);
