#include "game/economy/BillModel.h"

#include "game/core/Balance.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"

static StorageCookBill& Bills() { return PlayerSave().VavorevBill; }

int BillModel::BillNumber() const { return Bills().GetValue(); }

void BillModel::SetBillNumber(int amount) { Bills().SetValue(amount); }

bool BillModel::AddBill(int amount, const ItemChangeReasonArgs& reason) {
    return amount > 0 && Change(amount, reason);
}

bool BillModel::CostBill(int amount, const ItemChangeReasonArgs& reason) {
    return amount > 0 && amount <= BillNumber() && Change(-amount, reason);
}

bool BillModel::Change(int by, const ItemChangeReasonArgs& reason) {
    SetBillNumber(AddClamped(BillNumber(), by));
    ZIRA::Instance().SendItemChangeEvent(Item::Bill, by, BillNumber(), reason);
    return true;
}

bool BillModel::ChangeBill(int change) { return change < 0 ? CostBill(-std::max(change, -INT32_MAX), {}) : AddBill(change, {}); }

std::string BillModel::getDillSprite() const { return "UICommon:icon_bill"; }
