#include "game/activity/collection/ThanksgivingActivityModel.h"

#include "game/activity/collection/CollectionButton.h"
#include "game/activity/collection/CollectionCardUIController.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

ACTIVITY(ThanksgivingActivityModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING, EActivityType::OPS_EVENT_TYPE_SPRING,
         EActivityType::OPS_EVENT_TYPE_VALENTINE, EActivityType::OPS_EVENT_TYPE_SPRINGPICNIC)
SEASON(ThanksgivingActivityModel, 2)

ThanksgivingActivityModel::ThanksgivingActivityModel()
    : CollectionModel({.Token = CurrencyType::ThanksgivingLeaf, .Lesson = GuideStepEnum::E_ThanksgivingActivityGuide, .LessonId = 30000,
                       .EventType = OpsEventType::CollectionThx, .TokenItem = Item::EventMaple, .Redeemed = ItemChangeReason::Debug}) {}

// The last photo ends the season, but the player still gets to see it.
void ThanksgivingActivityModel::AfterLastGift(int photo) {
    if (photo >= 0) CollectionCardUIController::Open(*this, photo, true);
}

bool ThanksgivingActivityModel::CanVisitFromAlbum() const {
    return ActivityType() == EActivityType::OPS_EVENT_TYPE_VALENTINE || ActivityType() == EActivityType::OPS_EVENT_TYPE_SPRINGPICNIC;
}

CollectionRecord ThanksgivingActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityThanksGiving;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Leaves, &mine.ClaimedStage, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}
