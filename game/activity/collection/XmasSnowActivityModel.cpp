#include "game/activity/collection/XmasSnowActivityModel.h"

#include "game/activity/bells/XmasActivityModelHelper.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

ACTIVITY(XmasSnowActivityModel, EActivityType::OPS_EVENT_TYPE_XMAS_SNOW)
COLLECTION(XmasSnowActivityModel, 3)                // not SEASON: the whole winter feast shares one button in the lobby

XmasSnowActivityModel::XmasSnowActivityModel()
    : CollectionModel({.Token = CurrencyType::XmasSnow, .ReplacesAlbum = true, .TokenSound = "sfx_snow_get",
                       .ButtonLesson = GuideStepEnum::E_XmasSnowActivityButton, .Lesson = GuideStepEnum::E_XmasSnowActivityLevelStartTip,
                       .LessonId = 40001,
                       .EventType = OpsEventType::Xmas20191, .TokenItem = Item::EventSnowFlake, .Redeemed = ItemChangeReason::RedeemCard,
                       .ReportsPhotos = true}) {}

// Reports that the second half of the feast, the bells, has begun, or is about to.
void XmasSnowActivityModel::OnAllClaimed() {
    bool ring = XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell;
    Report(OpsEventAction::NewPhase, false, ring ? "unlock" : "countdown", ring ? "2" : "1");
}

void XmasSnowActivityModel::OpenNotice(bool isAuto) { XmasActivityModelHelper::OpenNotice(isAuto); }
bool XmasSnowActivityModel::CanVisitFromAlbum() const { return !XmasActivityModelHelper::NothingHappenedInRewardTime(); }

CollectionRecord XmasSnowActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityXmas;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Snow, &mine.ClaimedStage, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}
