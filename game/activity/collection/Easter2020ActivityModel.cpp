#include "game/activity/collection/Easter2020ActivityModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/activity/collection/CollectionButton.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

ACTIVITY(Easter2020ActivityModel, EActivityType::OPS_EVENT_TYPE_EASTER)
COLLECTION(Easter2020ActivityModel, 4)
using EasterButton = CollectionButtonOf<Easter2020ActivityModel>;
ACTIVITY_BUTTON(EasterButton, 6, "Collection/CollectionButton")
CHECK_STEP(CheckSeasonPrize) { return Easter2020ActivityModel::Instance().CheckPrize(); }
CHECK_STEP(CheckSeasonNotice) { return Easter2020ActivityModel::Instance().CheckNotice(); }

Easter2020ActivityModel::Easter2020ActivityModel()
    : CollectionModel({.Token = CurrencyType::FreeToken, .EventType = OpsEventType::Easter2020, .TokenItem = Item::EventToken,
                       .Redeemed = ItemChangeReason::RedeemCard, .TellsPhotos = true, .MultiplierUnit = 1}) {}

CollectionRecord Easter2020ActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityEaster2020;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Bell, &mine.ClaimedStage, mine.ClaimedFinalReward, seasons.Size()};
}
