#include "game/economy/CoinModel.h"

int CoinModel::CoinNumber() const { return 0; }

int CoinModel::CoinNumberByWorldId(int) const { return 0; }

bool CoinModel::AddCoin(int, const ItemChangeReasonArgs&, bool) { return false; }

bool CoinModel::AddCoinByWorldId(int, int, const ItemChangeReasonArgs&, bool) { return false; }

bool CoinModel::CostCoin(int, const ItemChangeReasonArgs&) { return false; }

bool CoinModel::CostCoinByWorldId(int, int, const ItemChangeReasonArgs&) { return false; }

bool CoinModel::SetCoinByWorldId(int, int, bool) { return false; }

std::string CoinModel::GetCoinSprite(int) const { return {}; }

std::string CoinModel::GetComboCoinSprite(int) const { return {}; }
