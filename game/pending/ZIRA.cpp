/*
 * Each overload drops its arguments and returns, so callers can report events at any time and get
 * no result to act on.
 */
#include "game/boot/ZIRA.h"

void ZIRA::SendGameEvent(GameEventType, const std::string&, const std::string&, const std::string&, const std::string&, bool) {}

void ZIRA::SendItemChangeEvent(Item, int64_t, int64_t, const ItemChangeReasonArgs&, const std::string&) {}

void ZIRA::SendEvent(const LevelInfo&) {}

void ZIRA::SendEvent(const OpsEvent&) {}

void ZIRA::SendEvent(const MonetizationAdEvent&) {}
