// The player's coins; each world has its own.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

enum class ECurrencyType { DIAMOND, WORLD1_COIN, WORLD2_COIN };

class CoinModel : public Manager<CoinModel> {
public:
    int CoinNumber() const;                                 // of the world where the player is
    int CoinNumberByWorldId(int worldId) const;             // -1 if `worldId` is below 1
    int CoinNumberByCoinId(int rewardId) const;             // 201 is world 1; 200 is the highest unlocked world
    // Adding and paying fail, and change nothing, if `amount` or the world is below 1, and paying also if there is too little.
    // `raiseEvent` becomes the event's DisEvent.
    bool AddCoin(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool AddCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostCoin(int amount, const ItemChangeReasonArgs& reason);
    bool CostCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason);
    bool SetCoin(int amount);
    bool SetCoinByWorldId(int worldId, int amount, bool raiseEvent = true);

    // World 0 is the one that the player is in. Pictures are for Image::SetSprite.
    ECurrencyType GetCurrWorldCoinType(int worldId = 0) const;
    std::string GetCoinSprite(int worldId = 0) const;
    std::string GetComboCoinSprite(int worldId = 0) const;
    std::string GetExchangeCoinSprite() const;       // for exchanging diamonds
};
