#include "game/activity/challenge/collect/CollectionRankActivityModel.h"

bool CollectionRankActivityModel::CheckCollectionType(CollectionType) const { return false; }

int CollectionRankActivityModel::GetScore() const { return 0; }

void CollectionRankActivityModel::AddScore(int) {}
