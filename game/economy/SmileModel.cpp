#include "game/economy/SmileModel.h"

#include "game/core/Balance.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"

static auto& Smiles() { return PlayerSave().UpgradeData.VavorevSmile; }

int SmileModel::SmileNumber() const { return Smiles().Get(ClientMgr::Instance().CurrMapId()); }

void SmileModel::SetSmileNumber(int count) { Smiles().Set(ClientMgr::Instance().CurrMapId(), count); }

int64_t SmileModel::GetAllSmileNumber() const {
    int64_t sum = 0;
    for (auto& [map, count] : Smiles()) sum += count;
    return sum;
}

bool SmileModel::AddSmile(int count) {
    if (count < 1) return false;
    SetSmileNumber(AddClamped(SmileNumber(), count));
    return true;
}

bool SmileModel::CostSmile(int count) {
    if (count < 1 || count > SmileNumber()) return false;
    SetSmileNumber(SmileNumber() - count);
    return true;
}
