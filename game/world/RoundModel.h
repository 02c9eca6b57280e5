// Levels that are unlocked together, with keys.
#pragma once

#include <memory>
#include <vector>

class LevelModel;
struct RoundConfig;

enum class RoundState { Locked, NextUnlock, Unlock };

class RoundModel {
public:
    explicit RoundModel(const RoundConfig& config);
    void UpdateFromStorage();

    const RoundConfig* StaticData;
    RoundState ThisRoundState = RoundState::Locked;
    std::vector<std::shared_ptr<LevelModel>> Levels;        // those that the map shows
};
