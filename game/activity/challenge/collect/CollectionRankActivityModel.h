// Who collects most of one thing in his levels.
#pragma once

#include "engine/core/Manager.h"

enum class CollectionType { None, Smile, Food, Drink };

class CollectionRankActivityModel : public Manager<CollectionRankActivityModel> {
public:
    bool CheckCollectionType(CollectionType type) const;    // it is open and about that
    float CollectionSmileRatio() const;                     // a guest with so much of his patience leaves a smile
    int GetScore() const;
    void AddScore(int count);

    int AddScoreInLevel = 0;                                // what the last level brought
};
