#include "game/activity/collection/Easter2020ActivityModel.h"

#include "game/activity/collection/CollectionButton.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"

ACTIVITY(Easter2020ActivityModel, EActivityType::OPS_EVENT_TYPE_EASTER)
SEASON(Easter2020ActivityModel, 4)

Easter2020ActivityModel::Easter2020ActivityModel()
    : CollectionModel({.Token = CurrencyType::FreeToken, .EventType = OpsEventType::Easter2020, .TokenItem = Item::EventToken,
                       .Redeemed = ItemChangeReason::RedeemCard, .TellsPhotos = true, .MultiplierUnit = 1}) {}

CollectionRecord Easter2020ActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityEaster2020;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Bell, &mine.ClaimedStage, mine.ClaimedFinalReward, seasons.Size()};
}
