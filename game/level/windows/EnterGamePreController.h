// The way from the lobby into a level: the start window, or straight on when there is nothing to choose.
#pragma once

#include <memory>

class LevelCollection;

class EnterGamePreController {
public:
    static void Play(std::shared_ptr<LevelCollection> level, bool withStartGuide = false);
};
