// Balances. Each is stored as two numbers, so that the amount cannot simply be found and changed in the save.
#pragma once

#include "game/save/Saved.h"

class SplitBalance : public StorageBase {
public:
    int GetValue() const;
    void SetValue(int value);   // below 0 is 0

    ColumnList Columns() const override;
    void Clear() override {
        SetValue(0);
        UnknownMembers.clear();
    }

private:
    float _vc0 = 0;   // an eighth of what _vc1 lacks
    int _vc1 = 0;     // a random part of the balance
};

class StorageCookCoin : public SplitBalance {};      // of one world
class StorageCookDiamond : public SplitBalance {};
class StorageCookBill : public SplitBalance {};
