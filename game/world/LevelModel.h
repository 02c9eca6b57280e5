// A level on the world map, and how well the player has done there.
#pragma once

#include <memory>
#include <vector>

struct CopyConfig;
enum class RoundState;

enum class LevelState { Hide, Locked, KeyBox, Normal, Star1, Star2, StarFull, Reunlock };   // Star1 and Star2 are never set
enum class KeyState { Hide, Normal, Get };

class LevelModel {
public:
    using Level = std::shared_ptr<const CopyConfig>;

    explicit LevelModel(std::vector<Level> levels) : SubLevels(std::move(levels)) {}
    const CopyConfig* StaticData() const { return SubLevels.empty() ? nullptr : SubLevels.front().get(); }
    int Idx() const;                                        // its id; 0 without a row
    void UpdateFromStorage(RoundState round);

    std::vector<Level> SubLevels;                           // always one now: the level itself
    ::LevelState LevelState = ::LevelState::Hide;
    ::KeyState KeyState = ::KeyState::Hide;
    int FirstLevelIdInThisRound = 0;
};
