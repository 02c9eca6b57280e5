#include "game/economy/DiamondModel.h"

#include "game/core/Balance.h"
#include "game/economy/CurrencyEvents.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

int DiamondModel::DiamondNumber() const { return PlayerSave().Diamonds().GetValue(); }

void DiamondModel::SetDiamondNumber(int amount) { PlayerSave().Diamonds().SetValue(amount); }

bool DiamondModel::AddDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    return amount > 0 && Change(amount, reason, raiseEvent);
}

bool DiamondModel::CostDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    return amount > 0 && amount <= DiamondNumber() && Change(-amount, reason, raiseEvent);
}

bool DiamondModel::Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    SetDiamondNumber(AddClamped(DiamondNumber(), by));
    if (raiseEvent) EventDispatcher::Raise(DiamondChangeEvent{DiamondNumber(), by});
    ZIRA::Instance().SendItemChangeEvent(Item::Diamond, by, DiamondNumber(), reason);
    return true;
}

bool DiamondModel::ChangeDiamond(int change) {
    return change < 0 ? CostDiamond(-std::max(change, -INT32_MAX), {}) : AddDiamond(change, {});
}

std::string DiamondModel::getDiamondSprite() const { return "UICommon:icon_gem"; }
