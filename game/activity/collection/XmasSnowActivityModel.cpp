#include "game/activity/collection/XmasSnowActivityModel.h"

#include "game/activity/bells/XmasActivityModelHelper.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/UIManager.h"

ACTIVITY(XmasSnowActivityModel, EActivityType::OPS_EVENT_TYPE_XMAS_SNOW)
COLLECTION(XmasSnowActivityModel, 3)                // its way in the lobby is that of the whole winter feast

XmasSnowActivityModel::XmasSnowActivityModel()
    : CollectionModel({.Token = CurrencyType::XmasSnow, .EventType = OpsEventType::Xmas20191, .TokenItem = Item::EventSnowFlake,
                       .Redeemed = ItemChangeReason::RedeemCard, .TellsPhotos = true, .AlbumLeadsHome = true}) {}

// The bells come next, if they don't ring already.
void XmasSnowActivityModel::OnAllClaimed() {
    bool ring = XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell;
    Report(OpsEventAction::NewPhase, false, ring ? "unlock" : "countdown", ring ? "2" : "1");
}

// From its album he comes back to the lobby, not to all albums.
void XmasSnowActivityModel::Visit(const std::string& source) {
    if (source == "album") UIManager::Instance().CloseAllWindows();
    CollectionModel::Visit(source);
}

void XmasSnowActivityModel::OpenNotice(bool isAuto) { XmasActivityModelHelper::OpenNotice(isAuto); }
bool XmasSnowActivityModel::IsVisitedFromAlbum() const { return !XmasActivityModelHelper::NothingHappenedInRewardTime(); }

GuideStepEnum XmasSnowActivityModel::LessonStep() const { return GuideStepEnum::E_XmasSnowActivityLevelStartTip; }

// In the lobby the bells are next.
void XmasSnowActivityModel::AfterLastGift(int) { UIManager::Instance().CloseAllWindows(); }

CollectionRecord XmasSnowActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityXmas;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Snow, &mine.ClaimedStage, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}
