#pragma once

#include "server/Answer.h"

// Somebody has opened the link that this player sent. False when there is nobody left who could come.
bool PlayInvited(Visit& visit, uint64_t inviter);
// A player with this code in his game has logged in, or come far enough.
void Follow(Visit& visit, const std::string& code, uint64_t friendId, bool finished);
