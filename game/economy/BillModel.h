// The player's banknotes.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class BillModel : public Manager<BillModel> {
public:
    int BillNumber() const;
    // False, and no change, if `amount` is below 1, or there is too little to pay it. `raiseEvent`: windows learn of it.
    bool AddBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostBill(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    void SetBillNumber(int amount);
    bool ChangeBill(int change);                             // for the debug tools; a negative change is spent

    std::string getDillSprite() const;                       // for Image::SetSprite

private:
    bool Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent);
};
