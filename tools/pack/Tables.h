// What is long and regular is written short, and the game reads it whole:
//
//   "rewards":{"to":801,"rows":[{"Id":101,"Type":1}, ...]}   a row for each Id from 0 on; one that isn't written has only its Id
//   "geek":"busywoman"                                        the same rows as that table
#pragma once

#include "tools/pack/Members.h"

// All tables as one object.
std::string WriteTables(const Members& tables, Faults& faults);
