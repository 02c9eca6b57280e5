#include "game/level/story/PlotManager.h"

#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "game/config/ItemTables.h"
#include "game/core/FindRow.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/story/PlotConfigManager.h"
#include "game/level/story/PlotDialogueController.h"
#include "game/level/story/StoryModel.h"
#include "game/restaurant/dining/Dining.h"
#include "game/restaurant/dining/DiningNPC.h"
#include "game/restaurant/dining/NpcFollowManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

static constexpr int chef = 1;                              // as a rolesType

CHECK_STEP(CheckStory) { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && PlotManager::Instance().StartNextStory(); }

bool PlotManager::StartNextStory(std::function<void()> done) {
    const PlotConfigs* scene = PlotConfigManager::Instance().GetPlotConfigByLevelID(ClientMgr::Instance().GetCurrLevelIdInCurMap());
    return scene && !IsStoryFinished(scene->Id) && StartStory(*scene, std::move(done));
}

// The dining hall, through which people come in, is created a frame later than the restaurant.
void PlotManager::StartStoryThen(std::function<void()> then) {
    Tween::After(0, [this, then = std::move(then)] {
        if (!StartNextStory(then)) then();
    }).On(*this);
}

bool PlotManager::StartStory(int id) {
    const PlotConfigs* found = PlotConfigManager::Instance().GetPlotConfig(id);
    return found && StartStory(*found);
}

bool PlotManager::StartStory(const PlotConfigs& next, std::function<void()> done) {
    bool here = SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && !WorldGuideManager::Instance().IsRunning();
    if (DebugSkipAll || !here || running || next.Id <= 0 || next.plotDataConfigs.empty()) {
        Log::Info("the story's scene {} does not begin now", next.Id);
        return false;
    }
    plot = next;
    ended = std::move(done);
    running = true;
    people.clear();
    BeginStep(plot.plotDataConfigs.front());
    return true;
}

void PlotManager::BeginStep(const PlotDataConfig& next) {
    step = next;
    actor = nullptr;
    PlotDialogueController* window = PlotDialogueController::Open();
    if (!window) return StoryEnd(false);
    window->Wait();                                         // until the speaker has arrived
    Act(step);
}

void PlotManager::Act(const PlotDataConfig& part) {
    MasterComponent* master = MasterComponent::Instance();
    if (part.rolesType == chef && master) master->PlayInHall(part.npcAnimation, part.animationTime != 0);
    Dining& hall = Dining::Instance();
    std::optional<DiningPath::NPCPath> way;
    if (part.rolesType != chef && !part.roles.empty()) way = hall.Path.GenNPCPath(part.path, 0);
    if (!way || way->points.empty()) return Say();          // nobody has to walk
    way->isPlot = true;
    way->playPlot = {part.npcAnimation, part.standbyAnimation, [this] { Say(); }, part.animationTime, part.destroyRoles == 1};
    Ref<DiningNPC>& person = people[part.roles];
    if (DiningNPC* here = person ? nullptr : hall.Guests.Find(part.roles)) {
        if (here->Arriving()) {
            hall.DestroyNPC(*here);                         // out of sight, behind the kitchen's counter
        } else {
            hall.LeavePath(*here);
            person = *here;
            way->curIdx = static_cast<int>(way->points.size()) - 1;   // speaks where they are
        }
    }
    if (person) {
        person->Motion.SetPath(std::move(*way));
        person->Motion.ReStart();
    } else if (DiningNPC* made = hall.CreateNPC(part.roles)) {
        person = made;
        made->Start(std::move(*way), true);
    } else {
        return Say();
    }
    actor = person;
    if (IsWalking()) NpcFollowManager::Instance().StartFollow(person->Owner());
}

void PlotManager::Say() {
    PlotDialogueController* window = running ? PlotDialogueController::Open() : nullptr;
    if (window) window->PlayDialogStory(step);
}

bool PlotManager::IsWalking() const { return actor && actor->isMoving(); }

void PlotManager::StopActing(bool sendAway) {
    NpcFollowManager::Instance().StopFollow();
    MasterComponent* master = MasterComponent::Instance();
    if (step.rolesType == chef && master) master->PlayInHall(step.standbyAnimation, true);
    if (!actor) return;
    actor->Play(step.standbyAnimation, true);
    if (!sendAway) return;
    Dining::Instance().PlotEnterDining(actor.Get());
    people.erase(step.roles);
}

void PlotManager::OnStepEnd() {
    if (!running) return;
    const PlotDataConfig* next = step.nextPlotId < 0 ? nullptr : FindRow(plot.plotDataConfigs, step.nextPlotId, &PlotDataConfig::plotId);
    if (!next && step.nextPlotId >= 0) Log::Error("the story's scene {} has no step {}", plot.Id, step.nextPlotId);
    if (!next) return StoryEnd();
    StopActing(step.destroyRoles == 1);
    BeginStep(*next);
}

// `ended` is called last, because it may start a level.
void PlotManager::StoryEnd(bool finished) {
    if (!running) return;
    StopActing(false);
    for (auto& [name, person] : std::exchange(people, {}))
        if (person) Dining::Instance().PlotEnterDining(person.Get());
    running = false;
    actor = nullptr;
    if (finished) SaveStoryToFinished(plot.Id);
    PlotDialogueController::End();
    std::function<void()> action = std::exchange(ended, nullptr);
    if (action && !UIManager::Instance().IsChangingScene()) action();   // don't start a level while the scene changes
}

bool PlotManager::IsStoryFinished(int id) const { return PlayerSave().PlotData.Id.Contains(id); }

void PlotManager::SaveStoryToFinished(int id) {
    if (!IsStoryFinished(id)) PlayerSave().PlotData.Id.Add(id);
}

void PlotManager::SendReward(int storyDataId) {
    const StoryDataConfig* row = StoryModel::Instance().FindStoryDataConfig(storyDataId);
    if (!row) return StoryEnd();
    RewardList rewards = StoryModel::RewardsOf(*row);
    CommonUtils::AddRewards(rewards, {ItemChangeReason::PassLevel, std::to_string(step.levelId)});
    CommonGetRewardController::Open(rewards, [this] { StoryEnd(); });
}
