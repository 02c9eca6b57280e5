#include "game/activity/challenge/collect/CollectionRankActivityModel.h"

bool CollectionRankActivityModel::CheckCollectionType(CollectionType) const { return false; }

float CollectionRankActivityModel::CollectionSmileRatio() const { return 0; }

int CollectionRankActivityModel::GetScore() const { return 0; }

void CollectionRankActivityModel::AddScore(int) {}
