/*
 * Stores no counts, so Get returns 0 even right after Set.
 */
#include "game/lobby/RedPointCenter.h"

void RedPointCenter::Init() {}

void RedPointCenter::Set(const std::string&, int) {}

int RedPointCenter::Get(const std::string&) const { return 0; }
