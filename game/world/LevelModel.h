// A level on the world map, and how well the player has done there.
#pragma once

#include <memory>
#include <vector>

struct CopyConfig;
struct MapConfigSet;
enum class RoundState;

enum class LevelState { Hide, Locked, KeyBox, Normal, Star1, Star2, StarFull, Reunlock };
enum class KeyState { Hide, Normal, Get };

class LevelModel {
public:
    // The rows belong to a restaurant's tables, which stay as long as somebody holds them.
    explicit LevelModel(std::vector<const CopyConfig*> levels, std::shared_ptr<const MapConfigSet> tables = {})
        : SubLevels(std::move(levels)), tables(std::move(tables)) {}
    const CopyConfig* StaticData() const { return SubLevels.empty() ? nullptr : SubLevels.front(); }
    int Idx() const;                                        // its id; 0 without a row
    void UpdateFromStorage(RoundState round);

    std::vector<const CopyConfig*> SubLevels;               // one after the other, for one star each
    ::LevelState LevelState = ::LevelState::Hide;
    ::KeyState KeyState = ::KeyState::Hide;
    int FirstLevelIdInThisRound = 0;

private:
    std::shared_ptr<const MapConfigSet> tables;
};
