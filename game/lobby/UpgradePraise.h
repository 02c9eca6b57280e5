// What Pip says when the first upgrades have arrived: a word about each, and that the player should try it out.
#pragma once

#include <optional>

struct WorldGuideData;

class UpgradePraise {
public:
    static std::optional<WorldGuideData> Next();     // the guide that is due, if any
    static void Show();                              // shows that guide
    static bool AreLessonsOver();                    // after the last one, until EndLessons
    static bool EndLessons();                        // returns true once, after the last one: a hand then points at the start button
};
