#include "game/economy/CommonGetRewardController.h"

void CommonGetRewardController::Open(const RewardList&, std::function<void()> done, const std::string&) { if (done) done(); }
