#include "game/economy/Presents.h"

#include "engine/core/Log.h"
#include "engine/core/Manager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/Capped.h"
#include "game/core/EventManager.h"
#include "game/core/GameDay.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"

#include <deque>

// The server confirms a claim again for two weeks, so older notes aren't needed. The newest are kept whatever their age, in case the
// clock is only ahead for an evening.
static constexpr int64_t remembered = 90 * GameDay::day;
static constexpr size_t newest = 200;

bool Presents::Received(const std::string& id) { return PlayerSave().ReceivedPresents.Contains(id); }

static void ForgetOld(int64_t now) {
    auto& received = PlayerSave().ReceivedPresents;
    std::vector<std::string> old;
    size_t left = received.Size();
    for (auto& [id, time] : received)
        if (left-- > newest && time + remembered < now) old.push_back(id);
    for (const std::string& id : old) received.Remove(id);
}

bool Presents::Receive(const std::string& id, const RewardList& rewards, const ItemChangeReasonArgs& reason) {
    if (id.empty() || Received(id)) return false;
    int64_t now = GameDay::Now();
    ForgetOld(now);
    PlayerSave().ReceivedPresents.Set(id, now);   // first, so that nothing is given twice if one of the rewards throws
    for (auto& [reward, count] : rewards)
        Guarded(id.c_str(), [&, reward = reward, count = count] { CommonUtils::AddReward(reward, count, reason); });
    return true;
}

bool Presents::IsKnown(const std::string& name) { return GameConfigManager::Instance().GetRewardByName(name); }

void Presents::AddTo(RewardList& rewards, const std::string& name, uint32_t count) {
    const RewardsConfig* reward = GameConfigManager::Instance().GetRewardByName(name);
    if (!reward || count > INT_MAX) return Log::Warning("Unknown present: {} {}", count, name);
    rewards[reward->Id] = CappedSum(rewards[reward->Id], static_cast<int>(count));
}

// ---- Showing

namespace {

class PresentQueue : public Manager<PresentQueue> {
public:
    std::deque<std::function<void()>> waiting;

private:
    void Created() override {                        // another save may lack them
        Keep(EventManager::Instance().Listen([this](const ProfileReplacedEvent&) { waiting.clear(); }));
    }
    void Step() override {
        bool busy = SceneFsm::Instance().IsCooking() || WorldGuideManager::Instance().IsTeaching() || SceneFsm::Instance().IsLeaving();
        if (waiting.empty() || busy) return;
        for (auto& show : std::exchange(waiting, {})) show();
    }
};

}  // namespace

void Presents::Show(const Arriving& rewards) {
    Show([rewards] { CommonGetRewardController::Open(rewards); });
}

void Presents::Show(std::function<void()> open) {
    PresentQueue::Instance().waiting.push_back([open = std::move(open), window = CheckChainModel::Instance().ExpectWindow()] { open(); });
}

void Presents::Fly(const RewardList& rewards, Vec2 from, float seconds) {
    if (SceneFsm::Instance().IsCooking()) return;
    for (auto& [reward, count] : rewards) EffectManager::Instance().FlyReward(reward, count, from, seconds);
}
