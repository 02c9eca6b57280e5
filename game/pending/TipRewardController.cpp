/*
 * Shows no reward tip; the list and the node are left untouched.
 */
#include "game/ui/windows/TipRewardController.h"

void TipRewardController::ShowTipMsg(const RewardList&, Node&) {}
