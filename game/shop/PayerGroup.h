// What is sold is not the same for everybody: the server sorts players into groups by what they have paid, each with offers of its own.
#pragma once

#include "game/core/FindRow.h"

struct PayerGroup {                                          // lower bounds are not part of a group, upper ones are
    int Id = 0;
    double PaymentAmountMin = 0, PaymentAmountMax = 0;       // dollars in all; a minimum below 0: who fits nowhere else
    double LastPaymentTimeMin = 0, LastPaymentTimeMax = 0;   // days ago
    double AvgPaymentMin = 0, AvgPaymentMax = 0;             // dollars for each payment
    bool FitsPlayer() const;
};

// `known` while there is such a group, since whoever was put into one stays there whatever he pays; else by his payments. Null: there
// are none.
template <std::derived_from<PayerGroup> Group>
const Group* GroupOfPlayer(const std::vector<Group>& groups, int known) {
    if (const Group* same = FindRow(groups, known, &PayerGroup::Id)) return same;
    if (const Group* his = FindRow(groups, [](const Group& group) { return group.FitsPlayer(); })) return his;
    const Group* others = FindRow(groups, [](const Group& group) { return group.PaymentAmountMin < 0; });
    return others || groups.empty() ? others : &groups.front();
}
