#include "game/activity/checkchain/CheckChain.h"

Routine CheckChain::Check(WorldModel*) { co_return; }

void CheckChain::SetButtonsActive() {}
