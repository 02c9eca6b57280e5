#include "game/economy/KeyModel.h"

#include "game/economy/Balance.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"

static StorageCook& Cook() { return StorageManager::Instance().GetStorage<StorageCook>(); }

int KeyModel::KeyCount() const { return Cook().FragmentCount; }

int KeyModel::TotalKeyCount() const { return Cook().TotalFragmentCount; }

bool KeyModel::AddKey(int amount, const ItemChangeReasonArgs& reason) {
    if (amount < 1) return false;
    Cook().FragmentCount = Changed(KeyCount(), amount);
    Cook().TotalFragmentCount = Changed(TotalKeyCount(), amount);
    ZIRA::Instance().SendItemChangeEvent(Item::Key, amount, KeyCount(), reason);
    return true;
}

bool KeyModel::CostKey(int amount, const ItemChangeReasonArgs& reason) {
    if (amount < 1 || KeyCount() < amount) return false;
    Cook().FragmentCount -= amount;
    ZIRA::Instance().SendItemChangeEvent(Item::Key, -amount, KeyCount(), reason);
    return true;
}
