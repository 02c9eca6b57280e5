#include "game/activity/collection/ThanksgivingActivityModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/activity/collection/CollectionButton.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

ACTIVITY(ThanksgivingActivityModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING, EActivityType::OPS_EVENT_TYPE_SPRING,
         EActivityType::OPS_EVENT_TYPE_VALENTINE, EActivityType::OPS_EVENT_TYPE_SPRINGPICNIC)
COLLECTION(ThanksgivingActivityModel, 2)
using HarvestButton = CollectionButtonOf<ThanksgivingActivityModel>;
ACTIVITY_BUTTON(HarvestButton, 6, "Collection/CollectionButton")
CHECK_STEP(CheckSeasonPrize) { return ThanksgivingActivityModel::Instance().CheckPrize(); }
CHECK_STEP(CheckSeasonNotice) { return ThanksgivingActivityModel::Instance().CheckNotice(); }

ThanksgivingActivityModel::ThanksgivingActivityModel()
    : CollectionModel({.Token = CurrencyType::ThanksgivingLeaf, .EventType = OpsEventType::CollectionThx, .TokenItem = Item::EventMaple,
                       .Redeemed = ItemChangeReason::Debug}) {}

CollectionRecord ThanksgivingActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityThanksGiving;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Leaves, &mine.ClaimedStage, mine.ClaimedFinalReward, seasons.Size()};
}
