/*
 * Opens no invite window for whichever tab is asked for, and returns null.
 */
#include "game/social/InviteBackgroundController.h"

InviteBackgroundController* InviteBackgroundController::Open(InviteTab, const std::string&) { return nullptr; }
