#include "game/economy/BillModel.h"

int BillModel::BillNumber() const { return 0; }

bool BillModel::AddBill(int, const ItemChangeReasonArgs&, bool) { return false; }

bool BillModel::CostBill(int, const ItemChangeReasonArgs&, bool) { return false; }

void BillModel::SetBillNumber(int) {}
