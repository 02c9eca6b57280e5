#include "game/activity/feast/Easter2020ActivityModel.h"

#include "game/activity/collection/CollectionButton.h"
#include "game/config/ConfigFile.h"
#include "game/config/TableChecks.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/services/OpsEvent.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"

namespace {

class EasterButton : public CollectionButtonOf<Easter2020ActivityModel> {
public:
    // After the feast the button is only there for players who have seen it while the feast ran.
    static bool Shown() {
        auto& easter = Easter2020ActivityModel::Instance();
        return easter.IsShown() && (easter.IsInActivityPeriod() || easter.HasVisited());
    }

private:
    void Refresh() override {
        CollectionButton::Refresh();
        if (Event().IsActivityOpened()) Event().MarkAsSeen();
    }
};

}  // namespace

ACTIVITY(Easter2020ActivityModel, EActivityType::OPS_EVENT_TYPE_EASTER)
SEASON_WITH_BUTTON(Easter2020ActivityModel, 4, EasterButton)
LEVEL_ACTIVITY(Easter2020ActivityModel)

Easter2020ActivityModel::Easter2020ActivityModel()
    : FeastModel({.Token = CurrencyType::FreeToken, .MultiplierUnit = 1, .TokenSound = "sfx_bell_get",
                  .Invitation = "UI_easter_notice",
                  .ButtonLesson = GuideStepEnum::E_Easter2020MainUiButton, .LessonId = 41001,
                  .BuyLesson = GuideStepEnum::E_Easter2020BuyCard, .BuyLessonId = 41009,
                  .EventType = OpsEventType::Easter2020, .TokenItem = Item::EventToken, .TokenSubType = "Easter",
                  .Redeemed = ItemChangeReason::RedeemCard, .ReportsPhotos = true}) {}
Easter2020ActivityModel::~Easter2020ActivityModel() = default;

// ---- Its tables

namespace {

struct EggTables {
    std::vector<Easter2020LevelPassBonusConfig> eggs;
    void Read(TableReader& file) {
        HolidayTables season;
        season.Read(file);
        file.TableIfAny("levelpassbonus", eggs);
        CheckPairs(file, "levelpassbonus", eggs, &Easter2020LevelPassBonusConfig::RewardType, &Easter2020LevelPassBonusConfig::RewardCount);
        std::ranges::sort(eggs, {}, &Easter2020LevelPassBonusConfig::Id);
        if (season.Cards.empty() || season.Stages.empty() || eggs.empty()) return file.Fail("cardconfig, stage or levelpassbonus is empty");
        for (size_t i = 0; i < eggs.size(); ++i)
            if (eggs[i].Id != static_cast<int>(i) + 1) return file.Fail("the Ids in levelpassbonus must be 1, 2, 3 and so on");
        // The names become part of a path.
        auto isWord = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
        for (const ActivityNPCList& guest : season._npcNames)
            if (!std::ranges::all_of(guest.NpcNameList, isWord)) return file.Fail("names in npclist may only have letters, digits and _");
    }
};

}  // namespace

bool Easter2020ActivityModel::TakeConfig(const std::string& json) {
    auto sent = ConfigFile::FromText("Easter's eggs", json).Read<EggTables>();
    if (!sent || !FeastModel::TakeConfig(json)) return false;
    eggs = std::move(sent->eggs);
    for (ActivityConfig& row : tables.ActivityConfigs)
        if (row.Kitchen == 0) row.Kitchen = 98;      // a server need not name Easter's own
    return true;
}

std::vector<std::string> Easter2020ActivityModel::AvatarNames() const {
    std::vector<std::string> names;
    for (const ActivityNPCList& row : tables._npcNames) names.push_back(row.NpcNameList);
    return names;
}

// ---- The player's record

CollectionRecord Easter2020ActivityModel::FindRecord(bool& isNew) const {
    auto& seasons = PlayerSave().ActivityDataNew.ActivityEaster2020;
    isNew = !seasons.Contains(ActivityId());
    auto& mine = seasons.GetOrAdd(ActivityId());
    return {mine.Bell, &mine.ClaimedStage, mine.ClaimedFinalReward, mine.OpenedWindow, seasons.Size()};
}

StorageCookEaster2020Activity& Easter2020ActivityModel::Record() const {
    GetStorage();                                    // creates a new record with its first tokens
    return PlayerSave().ActivityDataNew.ActivityEaster2020.GetOrAdd(ActivityId());
}

SavedMap<std::string, bool>& Easter2020ActivityModel::WonLevels() const { return Record().LevelResult; }
SavedMap<int, int>& Easter2020ActivityModel::LevelTries() const { return Record().LevelEnterCount; }

bool Easter2020ActivityModel::IsFinished() const {
    auto claimed = [this](const ActivityCardConfig& card) { return GetGoldenCouponRewardState(card.CardID) == ActivityGoldenRewardState::CLAIMED; };
    return AllStagesClaimed() && !NextEgg() && std::ranges::all_of(tables.Cards, claimed);
}

bool Easter2020ActivityModel::HasPrize() const {
    auto waits = [this](const ActivityCardConfig& card) { return GetGoldenCouponRewardState(card.CardID) == ActivityGoldenRewardState::CLAIM; };
    return HasGifts() || CanEggBeClaimed() || std::ranges::any_of(tables.Cards, waits);
}

void Easter2020ActivityModel::OnAllClaimed() {
    bool runs = IsInActivityPeriod();
    Report(OpsEventAction::NewPhase, false, runs ? "unlock" : "countdown", runs ? "2" : "1");
}

bool Easter2020ActivityModel::OnClickExit(LevelCollection& level) {
    if (level.LevelResult && level.LevelResult->IsSuccess) AllowAdvertAtHome();
    return FeastModel::OnClickExit(level);
}

// ---- Eggs that hatch

const Easter2020LevelPassBonusConfig* Easter2020ActivityModel::NextEgg() const {
    return FindRow(eggs, Record().FinishLevelPassBound + 1, &Easter2020LevelPassBonusConfig::Id);
}

bool Easter2020ActivityModel::CanEggBeClaimed() const {
    const Easter2020LevelPassBonusConfig* egg = NextEgg();
    return egg && IsShown() && GetLevelCompletedCount() >= egg->UnlockActivityLevelId;
}

bool Easter2020ActivityModel::ClaimLevelPassBonus(int id) {
    const Easter2020LevelPassBonusConfig* egg = NextEgg();
    if (!CanEggBeClaimed() || egg->Id != id) return false;
    Record().FinishLevelPassBound = id;
    SaveEggPresents();
    if (egg->RewardTokenCount > 0)
        ChangeTokens(egg->RewardTokenCount * GetMultiplier(), {ItemChangeReason::ClaimEventReward, ActivityId(), "easteregg"});
    CommonUtils::AddRewards(CommonUtils::SumOfRewards(egg->RewardType, egg->RewardCount),
                            {ItemChangeReason::ClaimEventReward, std::to_string(id), "easteregg"});
    if (egg->RewardCard >= 0) {
        AddCard(egg->RewardCard, "-1");              // "-1": not from a gift for photos
        ClaimGifts();
    }
    Report(OpsEventAction::ClaimReward, false, std::to_string(GetLevelCompletedCount() + 1), std::to_string(id));
    if (IsFinished()) ForgetVisit();
    return true;
}

void Easter2020ActivityModel::OnGameWin(LevelCollection& level) {
    FeastModel::OnGameWin(level);
    SaveEggPresents();
}

// Saves what is in the eggs that are ready: if the player returns after the feast, its tables may be gone. Tokens are worth nothing then.
void Easter2020ActivityModel::SaveEggPresents() const {
    RewardList ready;
    for (const Easter2020LevelPassBonusConfig& egg : eggs) {
        if (egg.Id <= Record().FinishLevelPassBound || egg.UnlockActivityLevelId > GetLevelCompletedCount()) continue;
        for (auto& [reward, count] : CommonUtils::SumOfRewards(egg.RewardType, egg.RewardCount)) ready[reward] += count;
        if (egg.RewardCard >= 0) Record().EggPhotos.Set(egg.RewardCard, true);
    }
    auto& noted = Record().EggPresents;
    for (auto& [reward, count] : noted) ready[reward] += 0;
    for (auto& [reward, count] : ready) noted.Set(reward, count);
}

FeastGoal Easter2020ActivityModel::GoalAfter(int won) const {
    auto next = std::ranges::find_if(eggs, [won](const Easter2020LevelPassBonusConfig& egg) { return egg.UnlockActivityLevelId > won; });
    if (next == eggs.end()) return {};
    int missing = next->UnlockActivityLevelId - GetLevelCompletedCount();
    return {.Picture = PictureOfEgg(next->Id), .Levels = next->UnlockActivityLevelId,
            .Words = missing > 0 ? Text("UI_easter_eggs_left", missing) : AimFor(*next), .Aim = AimFor(*next)};
}

std::string Easter2020ActivityModel::AimFor(const Easter2020LevelPassBonusConfig& egg) const {
    if (egg.UnlockActivityLevelId > GetLevelCompletedCount()) return Text("UI_easter_egg_at", egg.UnlockActivityLevelId);
    return Text(&egg == &eggs.back() ? "UI_easter_egg_last" : "UI_easter_egg_ready");
}

// ---- The golden coupon

bool Easter2020ActivityModel::HasCoupon() const { return Record().GoldenCouponState; }
int Easter2020ActivityModel::CouponShopId() const { return Rules().PassShopId; }
std::string Easter2020ActivityModel::GetGoldenCouponPrice() const {
    return CouponShopId() ? StoreUIModel::Instance().GetPrice(CouponShopId()) : "";
}

std::pair<int, int> Easter2020ActivityModel::GoldenRewardOf(const ActivityCardConfig& card) const {
    bool brings = !card.GoldenTicketRewardType.empty() && !card.GoldenTicketRewardCount.empty();
    return brings ? std::pair(card.GoldenTicketRewardType.front(), card.GoldenTicketRewardCount.front()) : std::pair(0, 0);
}

// The order holds everything that the photos would bring.
void Easter2020ActivityModel::BuyGoldenCoupon() {
    if (!IsShown() || HasCoupon()) return;
    std::string cards = std::to_string(MyCardsCount());
    Report(OpsEventAction::Purchase, false, std::to_string(CouponShopId()), cards);
    if (Orders::Instance().IsPending(ShopProductType::GoldenCoupon)) return CommonUtils::ShowCommonWarning("UI_store_order_on_way");
    Order order{.ShopItemId = CouponShopId(),
                .OfferId = ActivityId(),
                .Extra = {.placement = MonetizationIAPEventPlacement::PlacementGoldenTicketEaster2020, .data1 = cards}};
    for (const ActivityCardConfig& card : tables.Cards)
        if (auto [reward, count] = GoldenRewardOf(card); count > 0) order.Rewards[reward] += count;
    Orders::Instance().Buy(std::move(order));
}

bool Easter2020ActivityModel::IsOver() const { return data.ManualEnd || APIManager::Instance().GetServerTime() >= RewardEndTime(); }

bool Easter2020ActivityModel::DeliverCoupon(const std::string& activity) {
    if (activity != ActivityId() || IsOver() || HasCoupon()) return false;
    Record().GoldenCouponState = true;
    SaveCouponPresents();
    EventDispatcher::Raise(ActivityUpdateEvent{});
    return true;
}

// If the payment comes too late for the photos' presents, or twice, the player gets them all at once. An order whose details were lost
// names neither presents nor feast: it waits for a feast that can take it.
SEASON_GOODS(GoldenCoupon) {
    auto& easter = Easter2020ActivityModel::Instance();
    bool lost = order.OfferId.empty();
    if (lost && !easter.IsShown()) return false;
    if (easter.DeliverCoupon(lost ? easter.ActivityId() : order.OfferId)) Orders::Instance().Notify("UI_easter_coupon_came", "sfx_bell_get");
    else if (lost) return false;
    else Orders::Instance().Give(order);
    return true;
}

// Saves what the photos bring: when it is paid out after the feast, the tables may be gone.
void Easter2020ActivityModel::SaveCouponPresents() const {
    for (const ActivityCardConfig& card : tables.Cards) {
        auto [reward, count] = GoldenRewardOf(card);
        Record().GoldenCouponReward.Set(card.CardID, reward);
        Record().GoldenCouponCount.Set(card.CardID, count);
    }
}

void Easter2020ActivityModel::OnActivityStateUpdate(State) {
    if (IsShown() && HasCoupon()) SaveCouponPresents();
}

RewardList Easter2020ActivityModel::TakeLeftovers() {
    RewardList owed;
    if (!ActivityModel::Instance().HasList()) return owed;   // a feast may still be running
    for (auto& [season, record] : PlayerSave().ActivityDataNew.ActivityEaster2020) {
        if (season == ActivityId() && !IsOver()) continue;
        if (season == ActivityId())                          // it may still be extended: these eggs count as opened
            for (const Easter2020LevelPassBonusConfig& egg : eggs)
                if (egg.UnlockActivityLevelId <= GetLevelCompletedCount()) record->FinishLevelPassBound = std::max(record->FinishLevelPassBound.Get(), egg.Id);
        for (auto [card, count] : record->GoldenCouponCount) {
            record->GoldenCouponCount.Set(card, 0);
            if (count <= 0 || !IsMine(card) || record->GoldenCouponClaimReward.Get(card)) continue;
            record->GoldenCouponClaimReward.Set(card, true);
            owed[record->GoldenCouponReward.Get(card)] += count;
        }
        for (auto [reward, count] : record->EggPresents) {
            record->EggPresents.Set(reward, 0);
            if (count > 0) owed[reward] += count;
        }
        for (auto [card, waits] : record->EggPhotos)
            if (waits) Goods().Save(card);
    }
    for (auto& [reward, count] : owed)
        CommonUtils::AddReward(reward, count, {ItemChangeReason::ClaimEventReward, std::to_string(reward), "leftovers"});
    return owed;
}

ActivityGoldenRewardState Easter2020ActivityModel::GetGoldenCouponRewardState(int card) const {
    using enum ActivityGoldenRewardState;
    if (!IsMine(card)) return NOTCARD;
    if (!HasCoupon()) return NOTALIPAY;
    const ActivityCardConfig* row = GetCard(card);
    bool brings = row && GoldenRewardOf(*row).second > 0;   // otherwise there is nothing to claim
    return !brings || Record().GoldenCouponClaimReward.Get(card) ? CLAIMED : CLAIM;
}

bool Easter2020ActivityModel::ClaimGoldenReward(int id) {
    const ActivityCardConfig* card = GetCard(id);
    if (!card || !IsShown() || GetGoldenCouponRewardState(id) != ActivityGoldenRewardState::CLAIM) return false;
    Record().GoldenCouponClaimReward.Set(id, true);
    if (auto [reward, count] = GoldenRewardOf(*card); count > 0)
        CommonUtils::AddReward(reward, count, {ItemChangeReason::ClaimEventReward, std::to_string(reward), "goldenticket"});
    Report(OpsEventAction::GoldenTicketClaimRewards, false, std::to_string(GetLevelCompletedCount() + 1), std::to_string(id));
    if (IsFinished()) ForgetVisit();
    return true;
}
