/*
 * Keeps two key counts in the save: a balance that payments lower, and a total that grows with
 * each gain and that payments leave alone.
 */
#include "game/world/KeyModel.h"

#include "game/core/Balance.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"

int KeyModel::KeyCount() const { return PlayerSave().FragmentCount; }

int KeyModel::TotalKeyCount() const { return PlayerSave().TotalFragmentCount; }

bool KeyModel::AddKey(int amount, const ItemChangeReasonArgs& reason) {
    if (amount < 1) return false;
    PlayerSave().FragmentCount = AddClamped(KeyCount(), amount);
    PlayerSave().TotalFragmentCount = AddClamped(TotalKeyCount(), amount);
    ZIRA::Instance().SendItemChangeEvent(Item::Key, amount, KeyCount(), reason);
    return true;
}

bool KeyModel::CostKey(int amount, const ItemChangeReasonArgs& reason) {
    if (amount < 1 || KeyCount() < amount) return false;
    PlayerSave().FragmentCount -= amount;
    // Sent after the change, so the event carries the new balance: paying 3 of 10 keys reports -3
    // and 7.
    ZIRA::Instance().SendItemChangeEvent(Item::Key, -amount, KeyCount(), reason);
    return true;
}
