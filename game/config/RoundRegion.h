// The levels of each round.
#pragma once

#include <map>
#include <vector>

struct RoundConfig;

struct Range {
    int start = 0, end = 0;                          // both included
    bool operator==(const Range&) const = default;
};

struct RoundRegion {
    std::map<int, Range> regions;                    // by round

    void Init(std::vector<RoundConfig>& lst);        // also sorts the rounds

    Range GetRange(int roundId) const;               // 0 to 0 for an unknown round
    int GetRoundIdFromLevel(int lvlId) const;        // the first one with this level, or 0
    // The same, with its range. Level 0 is in the first round. -1 if there is none.
    Range GetRangeAndIdFromLevel(int lvlId, int& roundId) const;
};
