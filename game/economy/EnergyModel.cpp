#include "game/economy/EnergyModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Balance.h"
#include "game/core/GameDay.h"
#include "game/core/ServerClock.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/Refill.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

static const ::GlobalConfig& Rules() { return GameConfigManager::Instance().GlobalConfig; }
static int64_t RefillPeriod() { return Rules().EnergyRefillTime * 1000LL; }
static int64_t Now() { return GameDay::Guess(PlayerSave().LastAddEnergyTime); }   // energy comes back even without a server

int EnergyModel::EnergyNumber() const { return std::max(0, PlayerSave().Energy.Get()); }   // negative in a damaged save
int EnergyModel::MaxEnergyConfig() const { return Rules().MaxUserEnergy; }
int EnergyModel::MaxEnergy() const { return MaxEnergyConfig() + extraMaxEnergy; }

// At most what was left when the player last got some, less the time played since without the server's time: the clock may have been
// ahead then, or set back.
int64_t EnergyModel::EnergyUnlimitedLeftTime() const {
    StorageCook& save = PlayerSave();
    int64_t end = std::clamp<int64_t>(save.UnlimitedEnergyEndUTCTimeInSeconds, 0, INT64_MAX / 2000) * 1000, now = GameDay::Now();
    int64_t given = save.UnlimitedEnergyTimeLeftInSeconds * int64_t{1000}, most = given - static_cast<int64_t>(played * 1000);
    if (given > 0 && end - now > most) {
        end = now + most;
        if (ServerClock::Instance().HasServerTime()) save.UnlimitedEnergyEndUTCTimeInSeconds = end / 1000;
    }
    return std::max<int64_t>(0, end - now);
}

int64_t EnergyModel::LeftAutoAddEnergyTime() const {
    int64_t now = Now();
    return std::clamp<int64_t>(PlayerSave().LastAddEnergyTime, 0, now) + RefillPeriod() - now;
}

int64_t EnergyModel::MillisecondsBeforeEnergyFull() const {
    return IsEnergyFull() ? 0 : LeftAutoAddEnergyTime() + RefillPeriod() * (MaxEnergy() - EnergyNumber() - 1);
}

void EnergyModel::Announce(int change) { EventDispatcher::Raise(EnergyChangedEvent{IsEnergyUnlimited(), EnergyNumber(), change}); }

bool EnergyModel::SetEnergy(int count) {
    if (count < 0) return false;
    bool wasFull = IsEnergyFull();
    int before = EnergyNumber();
    PlayerSave().Energy = count;
    if (wasFull && !IsEnergyFull()) PlayerSave().LastAddEnergyTime = Now();
    Announce(count - before);
    return true;
}

bool EnergyModel::AddEnergy(int count, const ItemChangeReasonArgs& reason) {
    if (count < 1) return false;
    SetEnergy(AddClamped(EnergyNumber(), count));
    ZIRA::Instance().SendItemChangeEvent(Item::Energy, count, EnergyNumber(), reason);
    return true;
}

bool EnergyModel::CostEnergy(int count, const ItemChangeReasonArgs& reason) {
    if (count < 1) return false;
    if (IsEnergyUnlimited()) return true;
    if (EnergyNumber() < count) return false;
    SetEnergy(EnergyNumber() - count);
    ZIRA::Instance().SendItemChangeEvent(Item::Energy, -count, EnergyNumber(), reason);
    return true;
}

bool EnergyModel::BuyEnergyWithDiamond() {
    if (IsEnergyFull() || !DiamondModel::Instance().CostDiamond(Rules().EnergyGemPrice, {ItemChangeReason::BuyEnergy})) return false;
    return AddEnergy(MaxEnergy() - EnergyNumber(), {ItemChangeReason::BuyEnergy});
}

void EnergyModel::SetEnergyUnlimitedTime(int64_t time, const ItemChangeReasonArgs& reason) {
    auto& unheard = PlayerSave().UnheardEnergyEnd;
    if (ServerClock::Instance().HasServerTime()) CorrectUnlimitedEnergy();
    else unheard = std::max(unheard.Get(), GameDay::Now()) + time;
    const int64_t left = EnergyUnlimitedLeftTime();
    const int most = PlayerSave().UnlimitedEnergyTimeLeftInSeconds - static_cast<int>(played);
    if (left == 0) KeepLapsedEnergy();
    SetEnergyUnlimitedTimeDirectly(left + time);
    // If the clock is ahead, more than `left` was left. Saves of older versions don't say how much.
    auto& given = PlayerSave().UnlimitedEnergyTimeLeftInSeconds;
    if (left > 0) given = std::max(given.Get(), AddClamped(most, static_cast<int>(time / 1000)));
    ZIRA::Instance().SendItemChangeEvent(Item::EnergyInfinite, time, EnergyUnlimitedLeftTime(), reason);
}

void EnergyModel::SetEnergyUnlimitedTimeDirectly(int64_t time) {
    if (time < 0) return;
    // If none is left, no end is stored: a clock that was ahead might put it years away.
    PlayerSave().UnlimitedEnergyEndUTCTimeInSeconds = time > 0 ? (GameDay::Now() + time) / 1000 : 0;
    PlayerSave().UnlimitedEnergyTimeLeftInSeconds = static_cast<int>(std::min<int64_t>((time + 999) / 1000, INT_MAX));
    played = 0;
}

// A clock that is ahead ends unlimited energy too early. The longest that has ended so is kept aside when the player gets more.
void EnergyModel::KeepLapsedEnergy() {
    StorageCook& save = PlayerSave();
    if (save.UnlimitedEnergyTimeLeftInSeconds < save.LapsedEnergyTimeLeftInSeconds) return;
    save.LapsedEnergyTimeLeftInSeconds = save.UnlimitedEnergyTimeLeftInSeconds;
    save.LapsedEnergyEndInSeconds = save.UnlimitedEnergyEndUTCTimeInSeconds;
}

void EnergyModel::RestoreLapsedEnergy() {
    StorageCook& save = PlayerSave();
    int64_t now = GameDay::Now() / 1000;
    if (save.LapsedEnergyEndInSeconds <= now) return;   // it has really ended, or the clock is still ahead
    int64_t left = std::min<int64_t>(save.LapsedEnergyEndInSeconds - now, save.LapsedEnergyTimeLeftInSeconds);
    SetEnergyUnlimitedTimeDirectly(EnergyUnlimitedLeftTime() + left * 1000);
    save.LapsedEnergyEndInSeconds = 0;
    save.LapsedEnergyTimeLeftInSeconds = 0;
}

void EnergyModel::SetExtraMaxEnergy(int value) {
    if (extraMaxEnergy == value) return;
    // At the game's start this comes late: energy may have come back up to the lower maximum by then. The time since then still counts.
    extraMaxEnergy = value;
    Log::Info("EnergyModel: ExtraMaxEnergy changed to {}", value);
    Announce(0);
}

void EnergyModel::Step() {
    if (ServerClock::Instance().HasServerTime()) CorrectUnlimitedEnergy();
    RestoreLapsedEnergy();
    CountPlayedTime();
    if (!IsEnergyFull()) AutoAddEnergy();
    if (isEnergyUnlimitedState == IsEnergyUnlimited()) return;
    isEnergyUnlimitedState = !isEnergyUnlimitedState;
    Announce(0);
}

// Until the server tells the time, the clock goes on from the player's last visit. Its leap must not use up unlimited energy won before.
void EnergyModel::CorrectUnlimitedEnergy() {
    if (PlayerSave().UnheardEnergyEnd == 0) return;
    int64_t left = PlayerSave().UnheardEnergyEnd + ServerClock::Instance().Leap() - GameDay::Now();
    int64_t given = PlayerSave().UnlimitedEnergyTimeLeftInSeconds * int64_t{1000};   // what was left after the last gift: never more
    PlayerSave().UnheardEnergyEnd = 0;
    SetEnergyUnlimitedTimeDirectly(std::max(std::min(left, given), EnergyUnlimitedLeftTime()));
}

// Until the server tells the time, the time played counts, too: setting the clock back would prolong unlimited energy for ever. As
// long as some is left, the stored end stays: the clock may be right again soon.
void EnergyModel::CountPlayedTime() {
    constexpr int minute = 60;                       // the save isn't written more often than this
    auto& given = PlayerSave().UnlimitedEnergyTimeLeftInSeconds;
    played = ServerClock::Instance().HasServerTime() || given <= 0 ? 0 : played + Clock::Instance().RealDelta();
    if (played < minute) return;
    played -= minute;
    if (given > minute) given -= minute;
    else SetEnergyUnlimitedTimeDirectly(0);
}

void EnergyModel::AutoAddEnergy() {
    Refill refill =
        Refill::After(PlayerSave().LastAddEnergyTime, RefillPeriod(), Now(), MaxEnergy() - EnergyNumber(), Rules().EnergyRefillAmount);
    PlayerSave().LastAddEnergyTime = refill.since;
    AddEnergy(refill.amount, {ItemChangeReason::TimeEnergy});
}
