/*
 * Opens no mail window, whichever mail or window type is passed, and returns null.
 */
#include "game/social/MailController.h"

MailController* MailController::Open(const std::string&, UIWindowType) { return nullptr; }
