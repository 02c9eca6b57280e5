// A level on the world map, and how well the player has done there.
#pragma once

#include <vector>

struct CopyConfig;

enum class LevelState { Hide, Locked, KeyBox, Normal, Star1, Star2, StarFull, Reunlock };

class LevelModel {
public:
    explicit LevelModel(std::vector<const CopyConfig*> levels) : SubLevels(std::move(levels)) {}
    const CopyConfig* StaticData() const { return SubLevels.empty() ? nullptr : SubLevels.front(); }

    std::vector<const CopyConfig*> SubLevels;               // one after the other, for one star each
    ::LevelState LevelState = ::LevelState::Hide;
};
