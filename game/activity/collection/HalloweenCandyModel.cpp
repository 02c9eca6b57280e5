#include "game/activity/collection/HalloweenCandyModel.h"

#include "game/activity/collection/CollectionButton.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/config/activity/HalloweenCandyActivityConfigManager.h"
#include "game/core/Ratio.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/ui/EventDispatcher.h"

ACTIVITY(HalloweenCandyModel, EActivityType::OPS_EVENT_TYPE_HALLOWEEN_CANDY)
SEASON(HalloweenCandyModel, 1)

static HalloweenCandyActivityConfigManager& Boxes() { return HalloweenCandyActivityConfigManager::Instance(); }

HalloweenCandyModel::HalloweenCandyModel()
    : CollectionModel({.Token = CurrencyType::HalloweenCandy, .EventType = OpsEventType::Halloween, .TokenItem = Item::Null,
                       .Redeemed = ItemChangeReason::ClaimEventReward, .TellsLostTokens = true}) {}

// The boxes of its own tables are the photos of its album, one after the other; the last gift is the only stage.
bool HalloweenCandyModel::TakeConfig(const std::string& json) {
    if (!Boxes().InitConfigs(json)) return false;
    tables.ActivityConfigs.clear();
    tables.Cards.clear();
    tables.Stages.clear();
    tables.LevelProbabilities = Boxes().HalloweenCandyLevelProbabilityConfigs;
    tables._npcNames = Boxes()._npcNames;
    if (Boxes().HalloweenCandyActivityConfigs.empty()) return true;
    const HalloweenCandyActivityConfig& row = Boxes().HalloweenCandyActivityConfigs.front();
    tables.ActivityConfigs.push_back(
        {.Id = row.Id, .OpenType = row.OpenType, .OpenTypeParam = row.OpenTypeParam, .Hat = row.Hat, .Music = row.Music});

    for (const GalleryActivityCardConfig& photo : GalleryConfigManager::Instance().ActivityCardConfigs) {
        int place = static_cast<int>(tables.Cards.size()) + 1;
        const HalloweenCandyStageConfig* box = Boxes().GetStageConfig(place);
        if (box && photo.ActivityType == ToString(EActivityType::OPS_EVENT_TYPE_HALLOWEEN_CANDY))
            tables.Cards.push_back({.CardID = photo.CardId, .RedeemPrice = box->NeedCandy, .ShowOrder = place});
    }
    ActivityStage last{.Id = 0, .NeedCard = static_cast<int>(tables.Cards.size()), .RewardCard = -1};
    for (auto& [reward, count] : CommonUtils::RewardStringToData(row.FinalReward)) {
        last.RewardType.push_back(reward);
        last.RewardCount.push_back(count);
    }
    tables.Stages.push_back(last);
    return true;
}

CollectionRecord HalloweenCandyModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityHalloweenCandy;
    isNew = !seasons.Contains(StorageKey());
    auto& mine = seasons.GetOrAdd(StorageKey());
    return {mine.CandyCount, nullptr, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}

bool HalloweenCandyModel::IsShown() const { return (IsInActivityPeriod() || IsInRewardPeriod()) && CheckCondition(); }
bool HalloweenCandyModel::IsActivityInReward() const { return CollectionModel::IsActivityInReward() && (GetCardCanBuy() || CanStageBeClaimed(0)); }

// ---- Photos and water

static const HalloweenCandyStageConfig* BoxOf(const ActivityCardConfig& card) { return Boxes().GetStageConfig(card.ShowOrder); }

bool HalloweenCandyModel::IsMine(int cardId) const {
    const ActivityCardConfig* card = GetCard(cardId);
    const HalloweenCandyStageConfig* box = card ? BoxOf(*card) : nullptr;
    const StorageCookHalloweenCandyActivity* mine = PlayerSave().ActivityDataNew.ActivityHalloweenCandy.Find(StorageKey());
    return box && mine && mine->ClaimedStage.Get(std::to_string(box->Id));
}

int HalloweenCandyModel::MyCardsCount() const {
    return static_cast<int>(std::ranges::count_if(tables.Cards, [this](const ActivityCardConfig& card) { return IsMine(card.CardID); }));
}

RewardList HalloweenCandyModel::GiftOf(const ActivityCardConfig& card) const {
    const HalloweenCandyStageConfig* box = BoxOf(card);
    return box ? CommonUtils::RewardStringToData(box->Reward) : RewardList();
}

bool HalloweenCandyModel::Buy(int cardId, bool) {
    const ActivityCardConfig* card = GetCard(cardId);
    if (!card || !IsShown() || !IsForSale(*card) || MissingTokens(*card) > 0) return false;
    if (const HalloweenCandyStageConfig* box = BoxOf(*card))
        PlayerSave().ActivityDataNew.ActivityHalloweenCandy.GetOrAdd(StorageKey()).ClaimedStage.Set(std::to_string(box->Id), true);
    if (!GalleryActivityModelManager::Instance().IsMyCard(cardId)) SaveCard(cardId);
    else EventDispatcher::Raise(GalleryGetNewCardEvent{cardId});   // from an earlier time: he sees it open all the same
    if (RewardList gift = GiftOf(*card); !gift.Empty()) Give({card->ShowOrder, gift}, ActivityId());
    Report(OpsEventAction::ClaimReward, false, std::to_string(card->ShowOrder));
    ClaimGifts();
    return true;
}

int HalloweenCandyModel::WaterOf(const ActivityCardConfig& card) const { return BoxOf(card) ? BoxOf(card)->Water : 0; }

int HalloweenCandyModel::GetHasWater() const {
    int water = 0;
    for (const ActivityCardConfig& card : tables.Cards)
        if (IsMine(card.CardID)) water += WaterOf(card);
    return water;
}

float HalloweenCandyModel::Progress() const { return Ratio(GetHasWater(), Boxes().GetWaterLimit()); }

bool HalloweenCandyModel::IsFullWater() const { return !tables.Cards.empty() && GetHasWater() >= Boxes().GetWaterLimit(); }

bool HalloweenCandyModel::CanStageBeClaimed(int stageId) const { return stageId == 0 && !IsStageClaimed(stageId) && IsFullWater(); }
