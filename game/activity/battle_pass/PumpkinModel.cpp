#include "game/activity/battle_pass/PumpkinModel.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/data/Preferences.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/roles/MasterTalkManager.h"
#include "game/level/story/PlotManager.h"
#include "game/lobby/MainUIController.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "views/PassSpotsView.h"

static constexpr const char* caughtKey = "ToastCaught";
static StoragePumpkin& Toasts() { return PlayerSave().PumpkinData; }
static bool FloatsAt(int serial) {
    return std::ranges::any_of(Toasts().Rewards, [&](const StoragePumpkinReward* each) { return each->RewardsSerialNumber == serial; });
}

// In the hall, in a lesson or in a scene of the story: there is no room for another bubble.
static bool SomebodySpeaks() {
    return MasterTalkManager::Instance().IsSpeaking() || WorldGuideManager::Instance().IsRunning() || PlotManager::Instance().IsRunning();
}

PumpkinModel::PumpkinModel() {
    Keep(UIManager::Instance().Changed.Add([this](bool) {        // they leave as soon as the furniture is moved
        if (spots && spots->transform && !CanBeSeen()) spots->transform->SetActive(false);
    }));
}
PumpkinModel::~PumpkinModel() = default;

// Twice a second is enough for the eye; but a toast's bubble goes as soon as somebody else speaks, or one would cover the other.
void PumpkinModel::Step() {
    double now = Clock::Instance().Time();
    if (now < nextUpdate && (talking < 0 || !SomebodySpeaks())) return;
    nextUpdate = now + 0.5;
    bool seen = CanBeSeen();
    Node* hall = seen ? Scene::Instance().Find("GameOut") : nullptr;
    if (hall && (!spots || !spots->transform)) {
        spots = std::make_unique<PassSpotsView>();
        if (!spots->Make(hall)) return spots.reset();
        for (int serial = 0; PassToastView* spot : spots->SpotViews()) spot->ToastButton->OnClick([this, serial = serial++] { Catch(serial); });
        talking = -1;                                // the new hall's bubbles are empty
        nextTalk = now + 5;
    }
    if (!spots || !spots->transform) return;
    spots->transform->SetActive(hall);
    if (!hall) return;
    Check();
    if (now >= nextTalk) {                           // before they are shown: after a level, the last speaker would flash up
        nextTalk = now + 5;
        Talk();
    }
    Show();
}

bool PumpkinModel::CanBeSeen() const {
    const UIManager& windows = UIManager::Instance();
    return Pass().state() == ActivityEntity::State::Running && Pass().config().pumpkinCfg() && !windows.IsChangingScene() &&
           MainUIController::Instance() && !windows.GetUIWindow("Common/GameUI") && !windows.GetUIWindow("DecorateUI/DecorateUI");
}

int PumpkinModel::RandomFreePlace() const {
    std::vector<int> free;
    for (int serial = 0; serial < static_cast<int>(spots->SpotViews().size()); ++serial)
        if (!FloatsAt(serial)) free.push_back(serial);
    return free.empty() ? -1 : free[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(free.size())))];
}

void PumpkinModel::Check() {
    const PumpkinElf& rules = *Pass().config().pumpkinCfg();
    StoragePumpkin& saved = Toasts();
    uint64_t now = static_cast<uint64_t>(GameDay::Now());
    if (!GameDay::IsToday(static_cast<int64_t>(saved.RefreshDiamondDay.Get()))) {
        saved.RefreshDiamondDay = now;
        saved.PumpkinPerDay = saved.DiamondPerDay = 0;
    }
    const uint64_t pause = static_cast<uint64_t>(rules.TimeInterval) * 1000;
    if (now < saved.LastRefreshTime && saved.LastRefreshTime < now + 2 * pause) return;   // further away: the clock was ahead
    saved.LastRefreshTime = now + pause;
    int room = std::min(rules.MaxNum - saved.PumpkinPerDay, rules.PumpkinCeiling - static_cast<int>(saved.Rewards.Size()));
    int wanted = std::min(room, Random::Instance().Between(rules.RefreshRange[0], rules.RefreshRange[1]));
    for (int serial; wanted > 0 && (serial = RandomFreePlace()) >= 0; --wanted) {
        int chosen = Random::Instance().Weighted(rules.RewardWeight), reward = rules.RewardId[static_cast<size_t>(chosen)];
        const RewardsConfig* thing = GameConfigManager::Instance().GetReward(reward);   // none if the season is newer than the game
        bool isGem = thing && thing->Type == RewardType::Diamond;
        if (!thing || (isGem && saved.DiamondPerDay >= rules.DiamondLimit)) continue;
        StoragePumpkinReward& placed = saved.Rewards.Add();
        placed.RewardId = reward;
        placed.RewardsSerialNumber = serial;
        placed.RewardCountSerial = chosen;
        ++saved.PumpkinPerDay;
        if (isGem) saved.DiamondPerDay += rules.RewardNum[static_cast<size_t>(chosen)];
    }
}

void PumpkinModel::Show() {
    if (SomebodySpeaks()) talking = -1;
    for (int serial = 0; PassToastView* spot : spots->SpotViews()) {
        spot->transform->SetActive(FloatsAt(serial));
        spot->BubbleTransform->SetActive(serial++ == talking);
    }
}

// One of those on the right says something; the one that has just spoken seldom goes on. Players who have never caught one are told what
// it is, by any that is there.
void PumpkinModel::Talk() {
    auto all = spots->SpotViews();
    bool isNew = !Preferences::Instance().Has(caughtKey), goesOn = Random::Instance().Below(0, 100) < 11;
    std::vector<int> speakers;
    for (int serial = isNew ? 0 : static_cast<int>(all.size()) / 2; serial < std::ssize(all); ++serial)
        if (FloatsAt(serial) && (serial != talking || goesOn)) speakers.push_back(serial);
    talking = speakers.empty() ? -1 : speakers[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(speakers.size())))];
    std::string word = isNew ? "UI_pass_toast_new" : fmt::format("UI_pass_toast_{}", Random::Instance().Between(1, 3));
    if (talking >= 0) all[static_cast<size_t>(talking)]->TalkText->SetText(Text(word));
}

void PumpkinModel::Catch(int serial) {
    auto& all = Toasts().Rewards;
    const PumpkinElf* rules = Pass().config().pumpkinCfg();      // the next season may have none
    for (size_t i = 0; i < all.Size(); ++i) {
        if (all[i].RewardsSerialNumber != serial) continue;
        int reward = all[i].RewardId;
        size_t place = static_cast<size_t>(all[i].RewardCountSerial.Get());
        int count = rules && place < rules->RewardNum.size() ? rules->RewardNum[place] : 1;   // it may be from an earlier season
        all.RemoveAt(i);
        Preferences::Instance().SetInt(caughtKey, 1);
        CommonUtils::AddReward(reward, count, {ItemChangeReason::ItemChangePumpkin});
        CommonGetRewardController::Open({{reward, count}}, {}, {}, {.sound = "sfx_Pumpkin_laugh"});
        break;
    }
    if (talking == serial) talking = -1;
    Show();
}
