#include "game/activity/collection/HalloweenCandyModel.h"

#include "game/activity/collection/CollectionButton.h"
#include "game/config/Text.h"
#include "game/config/activity/HalloweenCandyActivityConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

namespace {

class HalloweenButton : public CollectionButtonOf<HalloweenCandyModel> {
public:
    static bool Shown() { return HalloweenCandyModel::Instance().HasButton(); }

private:
    bool HasReminder() const override { return Event().IsActivityInReward(); }   // these are the last days to open something
    std::string TimeLeft() const override { return Event().IsActivityOpened() ? CollectionButton::TimeLeft() : Text("UI_common_ended"); }
};

}  // namespace

ACTIVITY(HalloweenCandyModel, EActivityType::OPS_EVENT_TYPE_HALLOWEEN_CANDY)
COLLECTION(HalloweenCandyModel, 1)
ACTIVITY_BUTTON(HalloweenButton, 5, "Collection/CollectionButton")   // not SEASON: it has no notice, as its button is enough
CHECK_STEP(CheckSeasonPrize) { return HalloweenCandyModel::Instance().CheckPrize(); }

static HalloweenCandyActivityConfigManager& Boxes() { return HalloweenCandyActivityConfigManager::Instance(); }

HalloweenCandyModel::HalloweenCandyModel()
    : CollectionModel({.Token = CurrencyType::HalloweenCandy, .Title = "UI_halloween_title", .EventType = OpsEventType::Halloween,
                       .TokenItem = Item::Null, .ReportsLostTokens = true}) {}

bool HalloweenCandyModel::TakeConfig(const std::string& json) {
    if (!Boxes().InitConfigs(json)) return false;
    tables.ActivityConfigs.clear();
    tables.LevelProbabilities = Boxes().HalloweenCandyLevelProbabilityConfigs;
    tables._npcNames = Boxes()._npcNames;
    if (Boxes().HalloweenCandyActivityConfigs.empty()) return true;
    const HalloweenCandyActivityConfig& row = Boxes().HalloweenCandyActivityConfigs.front();
    tables.ActivityConfigs.push_back(
        {.Id = row.Id, .OpenType = row.OpenType, .OpenTypeParam = row.OpenTypeParam, .Hat = row.Hat, .Music = row.Music});
    return true;
}

CollectionRecord HalloweenCandyModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityHalloweenCandy;
    isNew = !seasons.Contains(StorageKey());
    auto& mine = seasons.GetOrAdd(StorageKey());
    return {mine.CandyCount, nullptr, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}

bool HalloweenCandyModel::IsShown() const { return (IsInActivityPeriod() || IsInRewardPeriod()) && CheckCondition(); }
bool HalloweenCandyModel::IsActivityInReward() const { return CollectionModel::IsActivityInReward() && HasPrize(); }

// ---- Boxes and water

static int BoxCount() { return static_cast<int>(Boxes().HalloweenCandyStateConfigs.size()); }

// Its number in the save.
static std::string KeyOf(int box) {
    const HalloweenCandyStageConfig* row = Boxes().GetStageConfig(box);
    return std::to_string(row ? row->Id : HalloweenCandyModel::pumpkin);
}

bool HalloweenCandyModel::IsOpen(int box) const {
    if (box == pumpkin) return AllStagesClaimed();
    const StorageCookHalloweenCandyActivity* mine = PlayerSave().ActivityDataNew.ActivityHalloweenCandy.Find(StorageKey());
    return mine && mine->ClaimedStage.Get(KeyOf(box));
}

bool HalloweenCandyModel::CanOpen(int box) const {
    if (IsOpen(box)) return false;
    if (box == pumpkin) return BoxCount() > 0 && GetHasWater() >= Boxes().GetWaterLimit();
    const HalloweenCandyStageConfig* row = Boxes().GetStageConfig(box);
    return row && Tokens() >= row->NeedCandy;
}

bool HalloweenCandyModel::Open(int box) {
    if (!IsShown() || !CanOpen(box)) return false;
    GrantContents(box);
    if (box == pumpkin) {
        GetStorage().ClaimedFinalReward = true;
        ForgetVisit();
        Report(OpsEventAction::PopFinalReward, false, std::to_string(Tokens()));
    } else {
        for (auto action : {OpsEventAction::PopReward, OpsEventAction::ClaimReward}) Report(action, false, std::to_string(box));
    }
    FillPumpkin();
    return true;
}

// Its gift is granted with the last water, even if the player never opens it.
void HalloweenCandyModel::FillPumpkin() {
    inPumpkin = {};
    if (!IsShown() || !CanOpen(pumpkin)) return;
    GrantContents(pumpkin);
    inPumpkin = Arriving(GiftOf(pumpkin));
}

void HalloweenCandyModel::GrantContents(int box) {
    auto& paid = PlayerSave().ActivityDataNew.ActivityHalloweenCandy.GetOrAdd(StorageKey()).ClaimedStage;
    if (paid.Get(KeyOf(box))) return;
    paid.Set(KeyOf(box), true);
    CommonUtils::AddRewards(GiftOf(box), {ItemChangeReason::ClaimEventReward, ActivityId()});
}

RewardList HalloweenCandyModel::GiftOf(int box) const {
    const HalloweenCandyStageConfig* row = Boxes().GetStageConfig(box);
    if (row) return CommonUtils::RewardStringToData(row->Reward);
    const auto& seasons = Boxes().HalloweenCandyActivityConfigs;
    return box == pumpkin && !seasons.empty() ? CommonUtils::RewardStringToData(seasons.front().FinalReward) : RewardList();
}

int HalloweenCandyModel::WaterOf(int box) const {
    const HalloweenCandyStageConfig* row = Boxes().GetStageConfig(box);
    return row ? row->Water : 0;
}

int HalloweenCandyModel::MyCardsCount() const {
    int open = 0;
    for (int box = 1; box <= BoxCount(); ++box) open += IsOpen(box);
    return open;
}

int HalloweenCandyModel::GetHasWater() const {
    int water = 0;
    for (int box = 1; box <= BoxCount(); ++box)
        if (IsOpen(box)) water += WaterOf(box);
    return water;
}

bool HalloweenCandyModel::HasPrize() const {
    for (int box = pumpkin; box <= BoxCount(); ++box)
        if (CanOpen(box)) return true;
    return false;
}
