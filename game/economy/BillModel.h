// The player's banknotes.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class BillModel : public Manager<BillModel> {
public:
    int BillNumber() const;
    // False, and nothing changes, for less than 1 or more than there is. `raiseEvent`: the currency bars show it at once.
    bool AddBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    void SetBillNumber(int amount);
    bool ChangeBill(int change);                             // by hand, for the debug tools; below 0 it is spent

    std::string getDillSprite() const;                       // for Image::SetSprite

private:
    bool Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent);
};
