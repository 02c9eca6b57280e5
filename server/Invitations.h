#pragma once

#include "server/Answer.h"

// Called when the invitation that `inviter` has shared is accepted. Returns false if no made-up friend is left who could come.
bool AddMadeUpFriend(Visit& visit, uint64_t inviter);
// Called when a player with this invitation code logs in, and again with `finished` when they have played far enough.
void CreditInviter(Visit& visit, const std::string& code, uint64_t friendId, bool finished);
