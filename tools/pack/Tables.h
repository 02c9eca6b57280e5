// Expands the short forms of long, regular tables:
//
//   "rewards":{"to":801,"rows":[{"Id":101,"Type":1}, ...]}   a row for each Id from 0 to 801; those not listed only have their Id
//   "geek":"busywoman"                                        a copy of that table's rows
#pragma once

#include "tools/pack/Members.h"

// All tables as one object.
std::string WriteTables(const Members& tables, Faults& faults);
