#include "game/economy/DiamondModel.h"

int DiamondModel::DiamondNumber() const { return 0; }

bool DiamondModel::AddDiamond(int, const ItemChangeReasonArgs&, bool) { return false; }

bool DiamondModel::CostDiamond(int, const ItemChangeReasonArgs&, bool) { return false; }

void DiamondModel::SetDiamondNumber(int) {}
