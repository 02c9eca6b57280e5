// What Pip says when the first upgrades have come: a word about each, and that it wants to be tried out.
#pragma once

#include <optional>

struct WorldGuideData;

class UpgradePraise {
public:
    static std::optional<WorldGuideData> Next();     // the guide that is due, if any
    static void Tell();                              // shows it
};
