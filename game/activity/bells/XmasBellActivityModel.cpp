#include "game/activity/bells/XmasBellActivityModel.h"

#include "engine/draw/Sprite.h"
#include "game/activity/bells/XmasActivityModelHelper.h"
#include "game/activity/bells/XmasSceneController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/ConfigFile.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/config/activity/ChallengeTables.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/BorrowedLevels.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

ACTIVITY(XmasBellActivityModel, EActivityType::OPS_EVENT_TYPE_XMAS_BELL)
COLLECTION(XmasBellActivityModel, 5)
LEVEL_ACTIVITY(XmasBellActivityModel)

COLUMNS(XmasDecorationConfig, DecorID, DecorName, ImageName, Preconditions)

XmasBellActivityModel::XmasBellActivityModel()
    : FeastModel({.Token = CurrencyType::XmasBell, .PhaseRow = 1,   // row 0 is for the days of snow
                  .TokenSound = "sfx_bell_get", .Title = "album_bells", .Invitation = "UI_bells_notice", .Count = "UI_bells_count",
                  .Lack = "UI_bells_lack", .Stake = "UI_bells_stake",
                  .ButtonLesson = GuideStepEnum::E_XmasBellActivityButton, .LessonId = 40004,
                  .EventType = OpsEventType::Xmas20192, .TokenItem = Item::EventRingBell, .Redeemed = ItemChangeReason::RedeemCard,
                  .ReportsPhotos = true}) {}
XmasBellActivityModel::~XmasBellActivityModel() = default;

// ---- Its tables

struct XmasBellActivityModel::Tables : ChallengeLevels {
    std::vector<XmasDecorationConfig> Decorations;
    std::vector<ActivityLevelConfig> Levels;
    std::vector<ActivityMilestoneConfig> Milestones;
    void Read(TableReader& file) {
        file.Table("decorations", Decorations);
        file.Unique("decorations", Decorations, &XmasDecorationConfig::DecorID);
        file.Table("level", Levels);
        file.Unique("level", Levels, &ActivityLevelConfig::ActivityLevelId);
        file.TableIfAny("milestones", Milestones);
        ReadLevels(file);
        if (Decorations.empty()) file.Fail("decorations is empty");
    }
};

// DecorationGoods::Has looks up the decorations when the season's prices are read, so they are read first.
bool XmasBellActivityModel::TakeConfig(const std::string& json) {
    std::unique_ptr<const Tables> sent = ConfigFile::FromText("the bells", json).Read<Tables>();
    if (!sent) return false;
    std::swap(bells, sent);
    if (FeastModel::TakeConfig(json)) return true;
    std::swap(bells, sent);
    return false;
}

bool XmasBellActivityModel::CheckCondition() const { return FeastModel::CheckCondition() && XmasActivityModelHelper::IsSnowCompleted(); }

bool XmasBellActivityModel::IsPlanned() const {
    return ActivityModel::Instance().IsActivityResourcesDownloaded(ActivityId()) && !data.ManualEnd && GameDay::Now() < EndTime();
}

const std::vector<XmasDecorationConfig>& XmasBellActivityModel::Decorations() const {
    static const std::vector<XmasDecorationConfig> none;
    return bells ? bells->Decorations : none;
}

const XmasDecorationConfig* XmasBellActivityModel::GetDecorationConfig(int id) const {
    return FindRow(Decorations(), id, &XmasDecorationConfig::DecorID);
}

// ---- The player's record

CollectionRecord XmasBellActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityXmas;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Bell, &mine.ClaimedBellStage, mine.ClaimedBellFinalReward, mine.OpenedWindow, seasons.Size()};
}

StorageCookXmasActivity& XmasBellActivityModel::Record() const {
    GetStorage();                                    // creates a new record with its first bells
    return PlayerSave().ActivityDataNew.ActivityXmas.GetOrAdd(ActivityId());
}

SavedMap<std::string, bool>& XmasBellActivityModel::WonLevels() const { return Record().LevelResult; }
SavedMap<int, int>& XmasBellActivityModel::LevelTries() const { return Record().LevelEnterCount; }

bool XmasBellActivityModel::ShouldPlayFinalBuildingAnimation() {
    if (Record().FinalBuildingAnimationPlayed) return false;
    Record().FinalBuildingAnimationPlayed = true;
    return true;
}

bool XmasBellActivityModel::HasFinalBuilding() const { return Record().FinalBuildingAnimationPlayed; }

// ---- What its bells buy

// What has no decoration's number is a photo.
class XmasBellActivityModel::DecorationGoods : public CollectionGoods {
    static const XmasBellActivityModel& Bells() { return Instance(); }
    static const XmasDecorationConfig* Find(int id) { return Bells().GetDecorationConfig(id); }

public:
    bool Has(int id) const override { return Find(id) || CollectionGoods::Has(id); }
    bool IsMine(int id) const override {
        if (!Find(id)) return CollectionGoods::IsMine(id);
        const StorageCookXmasActivityDecorations* mine = Bells().Record().Decorations.Find(id);
        return mine && mine->UnLocked;
    }
    void Save(int id) const override {
        if (!Find(id)) return CollectionGoods::Save(id);
        Bells().Record().Decorations.GetOrAdd(id).UnLocked = true;
        EventDispatcher::Raise(XmasDecorationUnlockStateChangedEvent{id, true});
    }
    bool IsOffered(int id) const override { return Bells().IsDecorationPreconditionsFinished(id); }
    std::string PictureOf(int id) const override {
        return Find(id) ? fmt::format("{}/Street:{}", Bells().resPath(), Find(id)->ImageName) : CollectionGoods::PictureOf(id);
    }
    std::string NameOf(int id) const override { return Find(id) ? Find(id)->DecorName : CollectionGoods::NameOf(id); }
};

const CollectionGoods& XmasBellActivityModel::Goods() const {
    static const DecorationGoods decorations;
    return decorations;
}

int XmasBellActivityModel::MyCardsCount() const {
    return static_cast<int>(std::ranges::count_if(Decorations(), [this](const XmasDecorationConfig& row) { return IsMine(row.DecorID); }));
}

const GalleryActivityModel* XmasBellActivityModel::GetGalleryActivityModel() const {
    return Stages().empty() ? nullptr : GalleryActivityModelManager::Instance().FindAlbum(Stages().back().RewardCard);
}

bool XmasBellActivityModel::IsGuideBuilding(int id) const {
    const XmasDecorationConfig* row = GetDecorationConfig(id);
    return row && row->ImageName == "GuideTree";
}

// Ignores what isn't a number.
bool XmasBellActivityModel::IsDecorationPreconditionsFinished(int id) const {
    const XmasDecorationConfig* row = GetDecorationConfig(id);
    if (!row) return false;
    for (std::string_view part : Split(row->Preconditions, ','))
        if (std::optional<int> before = ParseNumber<int>(part); before && !IsMine(*before)) return false;
    return true;
}

// ---- Its levels

const std::vector<ActivityLevelConfig>& XmasBellActivityModel::Levels() const {
    static const std::vector<ActivityLevelConfig> none;
    return bells ? bells->Levels : none;
}

static const ActivityLevelConfig* RowOf(const XmasBellActivityModel& feast, int activityLevelId) {
    return FindRow(feast.Levels(), activityLevelId, &ActivityLevelConfig::ActivityLevelId);
}

int XmasBellActivityModel::GetLevelId(int activityLevelId) const {
    const ActivityLevelConfig* row = RowOf(*this, activityLevelId);
    return row ? row->UnlockStatusLevelId : 0;
}

std::shared_ptr<const CopyConfig> XmasBellActivityModel::GetLevelConfig(int, int activityLevelId, const MapConfigSet& kitchen) const {
    const ActivityLevelConfig* row = RowOf(*this, activityLevelId);
    return row ? BorrowLevel(*row, kitchen) : nullptr;
}

std::shared_ptr<const TimelineConfig> XmasBellActivityModel::GetTimelineConfig(int activityLevelId) const {
    return bells ? GuestsOf(*bells, activityLevelId) : nullptr;
}

int XmasBellActivityModel::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    return bells ? bells->GetUpgradeLevel(upgradeId, activityLevelId) : 0;
}

BoostTypeEnum XmasBellActivityModel::RecommendBoost(const CopyConfig& level) const {
    if (level.LevelFailType == static_cast<int>(GameFailedTypeEnum::E_Burnt)) return BoostTypeEnum::E_SuperCook;
    auto goal = static_cast<GamePassTypeEnum>(level.LevelPassType);
    if (goal == GamePassTypeEnum::E_Heart) return BoostTypeEnum::E_InstantCook;
    return goal == GamePassTypeEnum::E_Coin && level.TimeOut == 0 ? BoostTypeEnum::E_DoubleProfit : BoostTypeEnum::E_None;
}

WorldGuideData XmasBellActivityModel::StartLesson() const {
    return {.step = GuideStepEnum::E_XmasBellActivityLevelStartTip, .tutorialId = 40006, .hasCircle = true, .radiusScale = 0.7f};
}

static constexpr int milestoneLevels = 5;

void XmasBellActivityModel::OnGameWin(LevelCollection& level) {
    int before = GetLevelCompletedCount();
    FeastModel::OnGameWin(level);
    int won = GetLevelCompletedCount();
    if (!bells || won == before || won % milestoneLevels != 0) return;
    const ActivityMilestoneConfig* due = FindRow(bells->Milestones, won / milestoneLevels, &ActivityMilestoneConfig::Id);
    if (!due) return;
    level.LevelResult->ExtraRewardMap = CommonUtils::RewardStringToData(due->MilestoneReward);
    CommonUtils::AddRewards(level.LevelResult->ExtraRewardMap,
                            {ItemChangeReason::ClaimEventReward, ActivityId(), std::to_string(level.ActivityLevelId)});
}

bool XmasBellActivityModel::ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next) {
    const RewardList& parcel = level.LevelResult->ExtraRewardMap;
    if (!parcel.Empty()) CommonGetRewardController::Open(parcel, next, {}, {.times = ""});
    return !parcel.Empty();
}

FeastGoal XmasBellActivityModel::GoalAfter(int won) const {
    int number = won / milestoneLevels + 1, levels = number * milestoneLevels, missing = levels - GetLevelCompletedCount();
    const ActivityMilestoneConfig* next = bells ? FindRow(bells->Milestones, number, &ActivityMilestoneConfig::Id) : nullptr;
    if (!next) return {};
    return {.Picture = fmt::format("{}/Season:parcel_{}", resPath(), next->RewardBox), .Levels = levels,
            .Words = missing > 0 ? Text("UI_bells_parcel_left", missing) : Text("UI_bells_parcel_ready")};
}

// ---- The street is a scene of its own

void XmasBellActivityModel::Visit(const std::string& source) {
    Report(OpsEventAction::PopMain, false, std::to_string(MyCardsCount()), source);
    XmasActivityModelHelper::EnterBellActivity();
}
bool XmasBellActivityModel::CanVisitFromAlbum() const { return !XmasActivityModelHelper::NothingHappenedInRewardTime(); }

void XmasBellActivityModel::Preload() {
    for (const char* atlas : {"/Street", "/Season"}) Atlases::Instance().Load(resPath() + atlas);
}

void XmasBellActivityModel::Play() {
    UIWindow* street = UIManager::Instance().GetUIWindow(WindowPath("CollectionMainUI"));
    if (!street) return XmasActivityModelHelper::EnterBellActivityScene(false);
    // Leaves build mode: the player needs bells first.
    UIManager::Instance().CloseWindow(WindowPath("CollectionLack"));
    if (auto* scene = street->Owner().Get<XmasSceneController>()) scene->SwitchToNormalMode();
    FeastModel::Play();
}

void XmasBellActivityModel::OfferNextLevel(const std::function<void()>&) {
    AllowAdvertAtHome();
    XmasActivityModelHelper::EnterBellActivityScene(true);
}

void XmasBellActivityModel::OnRetryGivenUp(LevelCollection& level) {
    AllowAdvertAtHome();
    level.MapRoot->Leave();
}

void XmasBellActivityModel::OpenNotice(bool isAuto) { XmasActivityModelHelper::OpenNotice(isAuto); }

CollectionExtras* XmasBellActivityModel::AddExtras(Node& window) { return &window.Add<XmasSceneController>(); }
