// Offers differ between players: the server sorts players into groups by what they have paid, and each group has its own offers.
#pragma once

#include "game/core/FindRow.h"

struct PayerGroup {                                          // lower bounds are exclusive, upper bounds inclusive
    int Id = 0;
    double PaymentAmountMin = 0, PaymentAmountMax = 0;       // dollars in total; a minimum below 0: for players who fit no other group
    double LastPaymentTimeMin = 0, LastPaymentTimeMax = 0;   // days ago
    double AvgPaymentMin = 0, AvgPaymentMax = 0;             // dollars for each payment
    bool FitsPlayer() const;
};

// Returns the group `known` if it still exists: a player stays in their group whatever they pay later. Otherwise chooses by their payments.
// Null if there are no groups.
template <std::derived_from<PayerGroup> Group>
const Group* GroupOfPlayer(const std::vector<Group>& groups, int known) {
    if (const Group* same = FindRow(groups, known, &PayerGroup::Id)) return same;
    if (const Group* fitting = FindRow(groups, [](const Group& group) { return group.FitsPlayer(); })) return fitting;
    const Group* others = FindRow(groups, [](const Group& group) { return group.PaymentAmountMin < 0; });
    return others || groups.empty() ? others : &groups.front();
}
