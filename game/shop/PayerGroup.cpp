/*
 * Tests a player's saved payments against a group's three ranges: total, days since the last
 * payment, and average.
 */
#include "game/shop/PayerGroup.h"

#include "game/core/GameDay.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

bool PayerGroup::FitsPlayer() const {
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    double dollars = static_cast<double>(player.RevenueUSDCents) / 100;
    double average = player.RevenueCount ? dollars / player.RevenueCount : 0;
    double days = std::max(0.0, static_cast<double>(GameDay::Now()) - static_cast<double>(player.LastRevenueTime)) / 86'400'000;
    auto in = [](double value, double low, double high) { return value > low && value <= high; };
    // With exclusive lower bounds, a player who has paid 0 fits no group here; GroupOfPlayer then
    // looks for one with a negative minimum.
    return PaymentAmountMin >= 0 && in(dollars, PaymentAmountMin, PaymentAmountMax) && in(days, LastPaymentTimeMin, LastPaymentTimeMax) &&
           in(average, AvgPaymentMin, AvgPaymentMax);
}
