/*
 * Turns one season's tables and its saved record into answers and changes: what is for sale, what
 * it costs, and which gifts are due. TakeConfig fills the tables, and progress is read through
 * GetStorage at every use, so it reflects the save. Buy takes the tokens, saves the photo and then
 * runs ClaimGifts, which grants the stages that are now due and queues them in `gifts`. TakeGift
 * hands that queue out for showing; the queue is a plain member, not part of the saved record.
 * Before a level Prepare2PlayLevel registers the season's guests, and after it SaveResult adds the
 * tokens.
 */
#include "game/activity/collection/CollectionEvent.h"

#include "engine/core/Log.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryTables.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/economy/DiamondModel.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/session/LevelCollection.h"
#include "game/net/APIManager.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

static GalleryActivityModelManager& Albums() { return GalleryActivityModelManager::Instance(); }

// The token selects the columns of the tables, so it has to be set before TakeConfig reads them.
CollectionEvent::CollectionEvent(const CollectionKind& kind) : kind(kind) { tables.token = kind.Token; }
CollectionEvent::~CollectionEvent() = default;

// Walks the activity types from 1 up to the first one without a name, so the numbers must have no
// gaps: a type behind a gap would not be found. The cast passes over activities that aren't
// seasons. Albums are compared by address, so `album` has to be the manager's own object, not a
// copy.
CollectionEvent* CollectionEvent::ForAlbum(const GalleryActivityModel& album) {
    for (int type = 1; *ToString(static_cast<EActivityType>(type)); ++type) {
        ActivityRegistry::Get get = ActivityRegistry::Find(static_cast<EActivityType>(type));
        auto* season = get ? dynamic_cast<CollectionEvent*>(&get()) : nullptr;
        if (season && season->IsShown() && season->GetGalleryActivityModel() == &album) return season;
    }
    return nullptr;
}

// ---- Its tables and times

bool CollectionEvent::TakeConfig(const std::string& json) {
    if (!tables.InitConfigs(json)) return false;
    std::vector<ActivityConfig>& rows = tables.ActivityConfigs;
    // Has to be noted before the next line, which leaves at most one row.
    bool shared = rows.size() > 1;
    // Keeps only the row of this kind. With PhaseRow 1 and the rows A and B, B remains; with
    // PhaseRow 1 and a single row, none does, and CheckCondition then refuses the season.
    rows = kind.PhaseRow < rows.size() ? std::vector{rows[kind.PhaseRow]} : std::vector<ActivityConfig>();
    if (shared && !rows.empty()) tables.CheckAndSetAllConfigs(rows.front().Id);
    LeaveOutUnknownCards();
    return true;
}

// Photos come with the game, seasons from the server: an older version of the game leaves out the photos that it doesn't have.
void CollectionEvent::LeaveOutUnknownCards() {
    // Goods() is virtual, so a kind that sells other things checks the numbers against those, not
    // against photos.
    auto unknown = [this](int card) { return !Goods().Has(card); };
    std::erase_if(tables.Cards, [&](const ActivityCardConfig& card) {
        if (unknown(card.CardID)) Log::Warning("A season sells photo {}, which the game does not have", card.CardID);
        return unknown(card.CardID);
    });
}

const ActivityConfig& CollectionEvent::Rules() const {
    // Static because a reference to it is returned. Callers can read the rules before there are
    // tables without asking first.
    static const ActivityConfig none;
    return tables.ActivityConfigs.empty() ? none : tables.ActivityConfigs.front();
}

int64_t CollectionEvent::StartDelay() const { return Rules().StartDays * GameDay::day; }

void CollectionEvent::OnNewSeason() {
    activityName = data.SubActivityType.empty() ? "Collection" : "Activity";
    // These gifts carry stage numbers of the season before. If they stayed, HasSeenGift and
    // IsInGift could mistake them for gifts of the new one.
    gifts.clear();
}

bool CollectionEvent::CheckCondition() const {
    if (tables.ActivityConfigs.empty()) return false;
    // Only a season with stages is refused for its lack of cards; one with neither goes on to
    // Admits.
    if (tables.Cards.empty() && !tables.Stages.empty()) return false;   // this version of the game has none of its photos
    return Admits(Rules().OpenType, Rules().OpenTypeParam);
}

bool CollectionEvent::IsActivityOpened() const { return ActivityEntity::IsActivityOpened() && !IsFinished(); }
bool CollectionEvent::IsActivityInReward() const { return ActivityEntity::IsActivityInReward() && CheckCondition() && !IsFinished(); }

// Gifts for photos that the player owns from an earlier season aren't given again, so whoever has all photos is done at once. A gift that
// contains a photo the player lacks was never given.
CollectionRecord CollectionEvent::GetStorage() const {
    bool isNew = false;
    CollectionRecord record = FindRecord(isNew);
    if (!isNew) return record;
    // The fields of the record are references, so this writes to the save. It happens only when
    // the record is new; otherwise the tokens would be reset at every call.
    record.Tokens = Rules().DefaultCurrency(kind.Token);
    int owned = MyCardsCount();
    for (const ActivityStage& stage : tables.Stages) {
        // With 7 photos, a stage that needs 5 and has RewardCard -1 is marked as claimed without
        // its gift. If it holds a photo that the player lacks, it stays open and ClaimStage grants
        // it later. Stages that need 0 photos or fewer stay open as well, since they don't depend
        // on earlier photos.
        if (stage.NeedCard <= 0 || owned < stage.NeedCard || (stage.RewardCard >= 0 && !IsMine(stage.RewardCard))) continue;
        // ClaimedStage isn't checked for null, so a kind that leaves it null must have no stages
        // in its tables.
        record.ClaimedStage->Set(stage.Id, true);
        if (&stage == &tables.Stages.back()) record.ClaimedFinalReward = true;
    }
    return record;
}

std::string CollectionEvent::Title() const {
    const GalleryActivityModel* album = kind.Title ? nullptr : GetGalleryActivityModel();
    return kind.Title ? kind.Title : album ? album->Config->Title : "";
}

std::string CollectionEvent::TokenSprite(bool small) const {
    // Without a SubActivityType the small picture is "Harvest/Season:token_small"; otherwise the
    // season's own folder comes first.
    return fmt::format("{}/Season:{}", data.SubActivityType.empty() ? "Harvest" : resPath(), small ? "token_small" : "token");
}

// ---- Tokens

void CollectionEvent::ChangeTokens(int by, const ItemChangeReasonArgs& reason) {
    CollectionRecord record = GetStorage();
    // Comes before the change, so the report holds the balance from before it.
    if (kind.TokenItem != Item::Null) ZIRA::Instance().SendItemChangeEvent(kind.TokenItem, by, record.Tokens, reason, kind.TokenSubType);
    // The record is a local copy, but Tokens in it is a reference, so the sum reaches the save.
    // Nothing here stops at 0: a caller that spends must not take more than there is.
    record.Tokens += by;
}

int CollectionEvent::GetDiamond(int tokens) const {
    // Rounds up, so that a fraction of a gem costs a whole one: 7 tokens at a rate of 0.3 make
    // 2.1, so 3 gems. The limits are applied before the cast, because a float beyond the range of
    // int can't be converted.
    return static_cast<int>(std::clamp(std::ceil(static_cast<float>(tokens) * Rules().ExchangeRate), 0.0f, 1e9f));
}

// Doesn't ask whether the season still runs: it may end during a level, whose tokens then count as before.
int CollectionEvent::GetMultiplier() const {
    if (tables.Multipliers.empty()) return 1;
    const ActivityMultiplierConfig& row = tables.Multipliers.front();
    // Server times are in ms, the unit in s, hence the 1000. With OpenTime 2 and a unit of one
    // day, the multiplier starts 172,800,000 ms after the season.
    bool started = APIManager::Instance().GetServerTime() - StartTime() > row.OpenTime * kind.MultiplierUnit * 1000;
    // A negative OpenTime turns the multiplier off; without that check it would seem to have
    // started long ago. The lower limit of 1 keeps a row with 0 from wiping out the tokens of a
    // level.
    return started && row.OpenTime >= 0 ? std::max(row.Multiplier, 1) : 1;
}

// ---- Photos

const GalleryActivityModel* CollectionEvent::GetGalleryActivityModel() const {
    // The first card stands for all of them, so the cards of a season have to come from one album.
    return tables.Cards.empty() ? nullptr : Albums().FindAlbum(tables.Cards.front().CardID);
}

const CollectionGoods& CollectionEvent::Goods() const {
    // One object can serve all seasons, as it has no fields.
    static const CollectionGoods photos;
    return photos;
}

int CollectionEvent::MyCardsCount() const { return Albums().MyCardsCount(GetGalleryActivityModel()); }

std::vector<const ActivityCardConfig*> CollectionEvent::Cards() const {
    // The pointers lead into tables.Cards, so they must not be kept until TakeConfig runs again.
    std::vector<const ActivityCardConfig*> cards;
    for (const ActivityCardConfig& card : tables.Cards)
        if (card.ShowOrder >= 0) cards.push_back(&card);
    // Stable, so cards with the same ShowOrder keep the order of the table.
    std::ranges::stable_sort(cards, {}, &ActivityCardConfig::ShowOrder);
    return cards;
}

const ActivityCardConfig* CollectionEvent::GetCard(int cardId) const { return FindRow(tables.Cards, cardId, &ActivityCardConfig::CardID); }

bool CollectionEvent::IsForSale(const ActivityCardConfig& card) const {
    // A negative price means that the photo can't be bought at all; a price of 0 sells it for
    // nothing.
    return card.RedeemPrice >= 0 && !IsMine(card.CardID) && Goods().IsOffered(card.CardID);
}

const ActivityCardConfig* CollectionEvent::GetCardCanBuy() const {
    // Goes by the order of the table, not by ShowOrder as Cards() does.
    auto found = std::ranges::find_if(tables.Cards, [this](const ActivityCardConfig& card) { return IsForSale(card) && MissingTokens(card) == 0; });
    return found == tables.Cards.end() ? nullptr : &*found;
}

static std::string AlbumKind(const GalleryActivityModel* album, int GalleryActivityConfig::*column) {
    // Reports get "-1" when the season has no album.
    return std::to_string(album ? album->Config->*column : -1);
}

bool CollectionEvent::Buy(int cardId, bool withDiamonds) {
    const ActivityCardConfig* card = GetCard(cardId);
    // All refusals come before the first change to the save, so a false result leaves it as it
    // was. Paying the gems is the last of them, since it already spends something.
    if (!card || !IsShown() || !IsForSale(*card)) return false;
    int missing = MissingTokens(*card);
    int diamonds = missing > 0 ? GetDiamond(missing) : 0;
    if (missing > 0 && !withDiamonds) return false;
    ItemChangeReasonArgs reason{kind.Redeemed, AlbumKind(GetGalleryActivityModel(), &GalleryActivityConfig::CardChipType), std::to_string(cardId)};
    if (diamonds > 0 && !DiamondModel::Instance().CostDiamond(diamonds, reason)) return false;
    // Gems stand in for the missing tokens, so only those that the player has are taken. Price 50
    // with 30 tokens: 20 are missing, the change is 20 - 50 = -30, and 0 remain. With 80 tokens
    // nothing is missing, the change is -50, and 30 remain.
    ChangeTokens(missing - card->RedeemPrice, reason);
    // Has to come before ClaimGifts, which counts the photos that the player owns.
    AddCard(cardId);
    ClaimGifts();
    return true;
}

void CollectionEvent::AddCard(int cardId, const std::string& stage) {
    // A photo that is already owned is neither saved nor reported a second time.
    if (IsMine(cardId)) return;
    Goods().Save(cardId);
    if (!kind.ReportsPhotos) return;
    const GalleryActivityModel* album = GetGalleryActivityModel();
    std::string card = AlbumKind(album, &GalleryActivityConfig::CardType), puzzle = AlbumKind(album, &GalleryActivityConfig::PicActType);
    ItemChangeReasonArgs reason{ItemChangeReason::RedeemCard, card, puzzle, "", std::to_string(cardId)};
    // For a gift the stage comes first and moves the album's two values back by one, into the
    // place that a purchase leaves empty. The photo's number is last in both.
    if (!stage.empty()) reason = {ItemChangeReason::ClaimEventReward, stage, card, puzzle, std::to_string(cardId)};
    ZIRA::Instance().SendItemChangeEvent(Item::Card, 1, 0, reason);
}

// ---- Gifts

bool CollectionEvent::IsStageClaimed(int stageId) const { return GetStorage().ClaimedStage->Get(stageId); }

bool CollectionEvent::HasSeenGift(int stageId) const {
    // A gift counts as seen once TakeGift has removed it from the queue, even if its window is
    // still to open.
    return IsStageClaimed(stageId) && std::ranges::find(gifts, stageId, &Gift::stageId) == gifts.end();
}

// Gifts without a new photo hold -1, so `cardId` must be the number of a real one.
bool CollectionEvent::IsInGift(int cardId) const { return std::ranges::find(gifts, cardId, &Gift::photo) != gifts.end(); }

const ActivityStage* CollectionEvent::GetClaimableStage() const {
    // Checks the save and the number of photos anew at each call, because ClaimStage changes both.
    auto found = std::ranges::find_if(tables.Stages, [this](const ActivityStage& stage) {
        return !IsStageClaimed(stage.Id) && MyCardsCount() >= stage.NeedCard;
    });
    return found == tables.Stages.end() ? nullptr : &*found;
}

void CollectionEvent::ClaimStage(const ActivityStage& stage) {
    CollectionRecord record = GetStorage();
    // Marked first. ClaimGifts goes on until no stage is due, and a stage left unmarked would be
    // granted again and again.
    record.ClaimedStage->Set(stage.Id, true);
    bool last = &stage == &tables.Stages.back();
    if (last) record.ClaimedFinalReward = true;
    std::string id = std::to_string(stage.Id);
    int photo = IsMine(stage.RewardCard) ? -1 : stage.RewardCard;   // the player may have it from an earlier season
    int seen = Goods().Has(photo) ? photo : -1;                     // an unknown photo waits in the save for a newer version of the game
    // Has to come before AddCard, so that MyCardsCount doesn't include the photo in the gift yet:
    // for a player's sixth photo, photosBefore is 5.
    Give({stage.Id, CommonUtils::SumOfRewards(stage.RewardType, stage.RewardCount), seen, last, MyCardsCount()}, id);
    if (photo >= 0) AddCard(photo, id);
    if (last) OnAllClaimed();
    // Asks IsFinished rather than `last`, since a kind may have its own idea of when the player is
    // done.
    if (IsFinished()) ForgetVisit();
}

void CollectionEvent::Give(Gift gift, const std::string& reason) {
    // The rewards are read here, before the next line moves the gift away.
    CommonUtils::AddRewards(gift.rewards, {ItemChangeReason::ClaimEventReward, reason});
    gifts.push_back(std::move(gift));
}

void CollectionEvent::ClaimGifts() {
    const ActivityStage* due = GetClaimableStage();
    // Without a new gift there is no update and no event, so this can be called freely, as
    // TakeGift does.
    if (!due) return;
    // Looks again after every claim. Say that stages need 3 and 4 photos and the first one gives a
    // photo: a player with 3 gets both gifts in one go, and listeners hear of it once, after the
    // loop.
    for (; due; due = GetClaimableStage()) ClaimStage(*due);
    UpdateState();
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

std::optional<CollectionEvent::Gift> CollectionEvent::TakeGift() {
    // New gifts are granted only while the season is shown, but those already in the queue are
    // handed out even after it.
    if (IsShown()) ClaimGifts();
    if (gifts.empty()) return {};
    Gift next = std::move(gifts.front());
    gifts.erase(gifts.begin());
    return next;
}

void CollectionEvent::Report(OpsEventAction action, bool isAuto, const std::string& data1, const std::string& data2) const {
    uint32_t round = kind.EventType == OpsEventType::Halloween ? 0 : static_cast<uint32_t>(GetStorage().Seasons);   // its reports have none
    ZIRA::Instance().SendEvent(OpsEvent{.eventId = ActivityId(), .eventType = kind.EventType, .eventAction = action, .isAuto = isAuto,
                                        .round = round, .data1 = data1, .data2 = data2});
}

// ---- In levels

std::vector<std::string> CollectionEvent::AvatarNames() const {
    std::vector<std::string> names;
    // The type's name is added to that of the guest. Prepare2PlayLevel registers the results under
    // the same type.
    for (const ActivityNPCList& row : tables._npcNames) names.push_back(row.NpcNameList + ToString(ActivityType()));
    return names;
}

void CollectionEvent::Prepare2PlayLevel(LevelCollection&, bool isActivityOpened) {
    std::string type = ToString(ActivityType());
    // Runs even if the season isn't open, so that guests of one that has ended don't stay
    // registered.
    AvatarConfig::Instance().ClearCollectionAvatarNames(type);   // another season had others
    if (!isActivityOpened) return;
    for (const std::string& name : AvatarNames()) AvatarConfig::Instance().InitActivity(type, name);
}

void CollectionEvent::SaveResult(LevelCollection& level) {
    const ItemChangeReasonArgs reason{ItemChangeReason::PassLevel, std::to_string(level.Number())};
    // The level counts single tokens and the multiplier is applied only here: 4 tokens at a
    // multiplier of 2 add 8.
    ChangeTokens(level.GetCurrentActivityCount(ActivityType()) * GetMultiplier(), reason);
    if (!IsActivityOpened()) AvatarConfig::Instance().ClearCollectionAvatarNames(ToString(ActivityType()));
}
