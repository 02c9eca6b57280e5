/*
 * Reports that it cannot open, and puts no red point on nodes.
 */
#include "game/shop/prompts/NewRovaModel.h"

bool NewRovaModel::CheckIfCanOpen() const { return false; }

void NewRovaModel::TryAddRedPoint(Node&) {}

void NewRovaModel::UpdateRedPointData() {}
