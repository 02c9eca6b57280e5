#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"

#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/Balance.h"
#include "game/core/GameDay.h"
#include "game/economy/Refill.h"
#include "game/save/StorageChallenges.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"

static const EndlessActivityConfig* Rules() { return EndlessActivityModel::Instance().GetActivityConfig(); }
static StorageCookEndlessActivity& Data() { return EndlessActivityModel::Instance().GetStorageActivityData(); }
static int64_t Period() { return Rules() ? Rules()->ResetCD * 60'000LL : 0; }

int EndlessActivityEnergyModel::EnergyNumber() const { return Rules() ? std::max(0, Data().FreeGameCount.Get()) : 0; }
int EndlessActivityEnergyModel::MaxEnergy() const { return Rules() ? Rules()->FreetimeMax : 0; }

int64_t EndlessActivityEnergyModel::LeftAutoAddEnergyTime() const {
    int64_t now = GameDay::Now();
    return Rules() ? std::clamp<int64_t>(Data().LastAddFreeTimestamp, 0, now) + Period() - now : 0;
}

bool EndlessActivityEnergyModel::AddEnergy(int count) {
    if (count < 1 || !Rules()) return false;
    SetEnergy(AddClamped(EnergyNumber(), count));
    return true;
}

bool EndlessActivityEnergyModel::CostEnergy(int count) {
    if (count < 1 || EnergyNumber() < count) return false;
    SetEnergy(EnergyNumber() - count);
    return true;
}

// The wait for the next one starts when the number drops below the maximum.
void EndlessActivityEnergyModel::SetEnergy(int count) {
    int before = EnergyNumber();
    Data().FreeGameCount = count;
    if (before >= MaxEnergy() && count < MaxEnergy()) Data().LastAddFreeTimestamp = GameDay::Now();
    EventDispatcher::Raise(EndlessActivityEnergyChangedEvent{count, count - before});
    RedPointCenter::Instance().Set("endless", count > 0);
}

void EndlessActivityEnergyModel::Step() {
    if (EnergyNumber() >= MaxEnergy()) return;
    Refill refill = Refill::After(Data().LastAddFreeTimestamp, Period(), GameDay::Now(), MaxEnergy() - EnergyNumber());
    Data().LastAddFreeTimestamp = refill.since;
    AddEnergy(refill.amount);
}
