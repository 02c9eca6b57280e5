#include "game/economy/CommonGetRewardTopController.h"

void CommonGetRewardTopController::Open(const std::vector<RewardFlight>&, Node&, std::function<void()> done) { if (done) done(); }
