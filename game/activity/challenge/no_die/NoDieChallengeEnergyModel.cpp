#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"

#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/core/GameDay.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/Refill.h"
#include "game/save/StorageChallenges.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

static NoDieChallengeConfig Rules() { return Ladder().GetActivityConfig() ? *Ladder().GetActivityConfig() : NoDieChallengeConfig(); }

int NoDieChallengeEnergyModel::MaxEnergy() const { return Rules().MaxUserEnergy; }
int64_t NoDieChallengeEnergyModel::RefillPeriod() const { return Rules().EnergyRefillTime * int64_t{1000}; }

int NoDieChallengeEnergyModel::EnergyNumber() {
    const StorageCookNoDieChallengeActivity* known = Ladder().FindStorageActivityData();
    if (!known) return MaxEnergy();
    int count = std::clamp(known->Energy.Get(), 0, MaxEnergy());
    if (count == MaxEnergy()) return count;
    Refill refill = Refill::After(known->LastAddEnergyTime, RefillPeriod(), GameDay::Now(), MaxEnergy() - count, Rules().EnergyRefillAmount);
    Ladder().GetStorageActivityData().LastAddEnergyTime = refill.since;
    if (refill.amount < 1) return count;
    Set(count + refill.amount);
    ZIRA::Instance().SendItemChangeEvent(Item::EventEnergy, refill.amount, count + refill.amount, {ItemChangeReason::TimeEnergy});
    return count + refill.amount;
}

int64_t NoDieChallengeEnergyModel::LeftAutoAddEnergyTime() {
    if (IsEnergyFull()) return 0;
    return std::max<int64_t>(Ladder().GetStorageActivityData().LastAddEnergyTime + RefillPeriod() - GameDay::Now(), 0);
}

// The wait for the next cherry begins when the first one is missing.
void NoDieChallengeEnergyModel::Set(int count) {
    StorageCookNoDieChallengeActivity& save = Ladder().GetStorageActivityData();
    if (save.Energy >= MaxEnergy() && count < MaxEnergy()) save.LastAddEnergyTime = GameDay::Now();
    save.Energy = count;
    EventDispatcher::Raise(NoDieChallengeEnergyChangedEvent{});
}

bool NoDieChallengeEnergyModel::AddEnergy(int count, const ItemChangeReasonArgs& reason) {
    if (count < 1) return false;
    Set(std::min(EnergyNumber() + count, MaxEnergy()));
    ZIRA::Instance().SendItemChangeEvent(Item::EventEnergy, count, EnergyNumber(), reason);
    return true;
}

bool NoDieChallengeEnergyModel::CostEnergy(int count, const ItemChangeReasonArgs& reason) {
    if (EnergyUnlimitedLeftTime() > 0) return true;
    int left = EnergyNumber() - count;
    if (count < 1 || left < 0) return false;
    Set(left);
    ZIRA::Instance().SendItemChangeEvent(Item::EventEnergy, -count, left, reason);
    return true;
}

bool NoDieChallengeEnergyModel::BuyEnergyWithDiamond() {
    if (IsEnergyFull() || !DiamondModel::Instance().CostDiamond(Rules().EnergyGemPrice, {ItemChangeReason::BuyEventEnergy})) return false;
    return AddEnergy(MaxEnergy() - EnergyNumber(), {ItemChangeReason::BuyEventEnergy});
}

int64_t NoDieChallengeEnergyModel::EnergyUnlimitedLeftTime() const {
    const StorageCookNoDieChallengeActivity* save = Ladder().FindStorageActivityData();
    if (!save) return 0;
    int64_t end = std::clamp<int64_t>(save->UnlimitedEnergyEndUTCTimeInSeconds, 0, INT64_MAX / 2000) * 1000;
    return std::max<int64_t>(end - GameDay::Now(), 0);
}

void NoDieChallengeEnergyModel::SetEnergyUnlimitedTime(int64_t time) {
    if (time > 0) Ladder().GetStorageActivityData().UnlimitedEnergyEndUTCTimeInSeconds = (GameDay::Now() + EnergyUnlimitedLeftTime() + time) / 1000;
}
