/*
 * Reports the activity as closed with no reward, and adds no point to the node.
 */
#include "game/shop/PiggyBankActivityModel.h"

bool PiggyBankActivityModel::IsActivityOpened() const { return false; }

int PiggyBankActivityModel::GetRewardDiamondNumber() const { return 0; }

int PiggyBankActivityModel::GetRewardUp() const { return 0; }

void PiggyBankActivityModel::CreatPoint(Node&) {}

// Skips the filling display but calls done, so what follows it still happens.
void PiggyBankActivityModel::ShowFilling(LevelCollection&, std::function<void()> done) { if (done) done(); }
