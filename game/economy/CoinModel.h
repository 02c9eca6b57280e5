// The player's coins; each world has its own.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class CoinModel : public Manager<CoinModel> {
public:
    int CoinNumber() const;                                 // of the world that he is in
    int CoinNumberByWorldId(int worldId) const;
    // False, and nothing changes, for less than 1 or more than there is. `raiseEvent`: the currency bars show it at once.
    bool AddCoin(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool AddCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostCoin(int amount, const ItemChangeReasonArgs& reason);
    bool CostCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason);
    bool SetCoinByWorldId(int worldId, int amount, bool raiseEvent = true);

    // Pictures, for Image::SetSprite. World 0 is the one that he is in.
    std::string GetCoinSprite(int worldId = 0) const;
    std::string GetComboCoinSprite(int worldId = 0) const;
};
