#include "game/economy/BillModel.h"

#include "game/core/Balance.h"
#include "game/economy/CurrencyEvents.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

static StorageCookBill& Bills() { return PlayerSave().VavorevBill; }

int BillModel::BillNumber() const { return Bills().GetValue(); }

void BillModel::SetBillNumber(int amount) { Bills().SetValue(amount); }

bool BillModel::AddBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    return amount > 0 && Change(amount, reason, raiseEvent);
}

bool BillModel::CostBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    return amount > 0 && amount <= BillNumber() && Change(-amount, reason, raiseEvent);
}

bool BillModel::Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    SetBillNumber(AddClamped(BillNumber(), by));
    if (raiseEvent) EventDispatcher::Raise(BillChangeEvent{BillNumber(), by});
    ZIRA::Instance().SendItemChangeEvent(Item::Bill, by, BillNumber(), reason);
    return true;
}

bool BillModel::ChangeBill(int change) { return change < 0 ? CostBill(-std::max(change, -INT32_MAX), {}) : AddBill(change, {}); }

std::string BillModel::getDillSprite() const { return "UICommon:icon_bill"; }
