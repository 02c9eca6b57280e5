/*
 * Keeps play free of charge: energy counts as unlimited, so CostEnergy succeeds for whatever
 * amount and deducts nothing, while adding or buying energy reports failure.
 */
#include "game/level/windows/EnergyModel.h"

int EnergyModel::EnergyNumber() const { return 0; }

int EnergyModel::MaxEnergy() const { return 5; }

// False even with unlimited energy, in line with a count of 0 against a maximum of 5.
bool EnergyModel::IsEnergyFull() const { return false; }

bool EnergyModel::IsEnergyUnlimited() const { return true; }

// Zero although IsEnergyUnlimited is true, so the time left cannot tell a caller whether unlimited
// energy is on.
int64_t EnergyModel::EnergyUnlimitedLeftTime() const { return 0; }

int64_t EnergyModel::LeftAutoAddEnergyTime() const { return 0; }

int64_t EnergyModel::MilisecondsBeforeEnergyFull() const { return 0; }

bool EnergyModel::AddEnergy(int, const ItemChangeReasonArgs&) { return false; }

bool EnergyModel::CostEnergy(int, const ItemChangeReasonArgs&) { return true; }

void EnergyModel::SetEnergyUnlimitedTime(int64_t, const ItemChangeReasonArgs&) {}

bool EnergyModel::BuyEnergyWithDiamond() { return false; }
