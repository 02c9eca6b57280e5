/*
 * Keeps the player's progress through a row of piggy banks in the save: which bank is current,
 * what is in it and how long it lasts. Nearly everything goes through GetConfig, which picks the
 * bank, and GetOneData, which finds or creates its data; both are const but may write to the save.
 * Won levels and the first gift add diamonds through Fill, up to the bank's limit. Purchase puts
 * the promised amount into an order; when that is paid, Open claims the bank, and the next call of
 * GetConfig moves on to the following one.
 */
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"

#include "engine/core/Random.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankRewardController.h"
#include "game/activity/piggy_bank/PiggyBankTables.h"
#include "game/economy/Arriving.h"
#include "game/economy/Presents.h"
#include "game/level/session/LevelCollection.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/world/CareerUtils.h"
#include "views/PiggyBankHangTagView.h"

ACTIVITY(PiggyBankActivityModel, EActivityType::OPS_EVENT_TYPE_PIGGY_BANK, EActivityType::OPS_EVENT_TYPE_NEW_PIGGY_BANK)
LEVEL_PART(PiggyBankActivityModel, 8)

bool PiggyBankActivityModel::TakeConfig(const std::string& json) { return PiggyBankActivityConfigManager::Instance().InitConfigs(json); }

// ---- Which bank

std::vector<const PiggyBankActivityConfig*> PiggyBankActivityModel::Banks() const {
    const PiggyBankActivityConfigManager& tables = PiggyBankActivityConfigManager::Instance();
    auto& groups = PlayerSave().ActivityDataNew.ActivityPiggyBankUserGroup;   // the player stays in the same group, whatever they pay
    // -1 is passed while no group is saved. The id of the group found is written back, so the next
    // call asks for that one.
    const UserGroupConfig* group = tables.GetUserGroupConfig(groups.Get(StorageKey(), -1));
    if (group) groups.Set(StorageKey(), group->Id);
    return tables.GetPiggyBankActivityConfigs(group);
}

// The conditions of the banks are checked once, when the player first meets the activity.
StorageCookPiggyBankActivity* PiggyBankActivityModel::Record() const {
    if (ActivityId().empty()) return nullptr;
    auto& records = PlayerSave().ActivityDataNew.ActivityPiggyBank;
    // Returning here keeps the first result: a condition that the player meets later doesn't open
    // another bank in the same record.
    if (StorageCookPiggyBankActivity* known = records.Find(StorageKey())) return known;
    StorageCookPiggyBankActivity& record = records.GetOrAdd(StorageKey());
    for (const PiggyBankActivityConfig* bank : Banks())
        if (ActivityModel::CheckOpenType(bank->OpenType, bank->OpenTypeParam)) record.OpenState.Set(bank->Id, true);
    return &record;
}

// The current bank stays while it is marked open and unclaimed. Otherwise the first such bank in
// the order of the Ids takes over and is saved as the current one, so a mere query can move the
// player on. Null means that no bank is left, that there is no record, or that the activity was
// finished and isn't running.
const PiggyBankActivityConfig* PiggyBankActivityModel::GetConfig() const {
    StorageCookPiggyBankActivity* record = Record();
    if (!record || (record->IsFinishAll && !IsInActivityPeriod())) return nullptr;   // if it runs, the clock was ahead when it was given up
    auto isLeft = [record](const PiggyBankActivityConfig* bank) {
        const StorageCookPiggyBankOneData* data = record->AllPiggyBankData.Find(bank->Id);
        return record->OpenState.Get(bank->Id) && !(data && data->ClaimRewardData);
    };
    std::vector<const PiggyBankActivityConfig*> banks = Banks();
    // Ids compare as strings, so "10" comes before "2". The sort works on a copy and leaves the
    // tables as they are.
    std::ranges::stable_sort(banks, {}, &PiggyBankActivityConfig::Id);   // as texts: the order in which they come
    for (const PiggyBankActivityConfig* bank : banks)
        if (bank->Id == record->NowDataId.Get() && isLeft(bank)) return bank;
    auto next = std::ranges::find_if(banks, isLeft);
    if (next == banks.end()) return nullptr;
    record->NowDataId = (*next)->Id;
    return *next;
}

// The first call for a bank creates its data and starts its time, even if the caller only wants to
// look. If it returns data, GetConfig and Record aren't null either, which the methods below rely
// on when they dereference them without a check.
StorageCookPiggyBankOneData* PiggyBankActivityModel::GetOneData() const {
    const PiggyBankActivityConfig* bank = GetConfig();
    if (!bank) return nullptr;
    auto& all = Record()->AllPiggyBankData;
    if (StorageCookPiggyBankOneData* known = all.Find(bank->Id)) return known;
    StorageCookPiggyBankOneData& data = all.GetOrAdd(bank->Id);
    // LiveTime is in seconds, the clock in milliseconds. Thirty days are 2,592,000 s, and their
    // 2,592,000,000 ms no longer fit into a 32-bit int, so the factor is 64 bits wide. A bank
    // never outlasts the activity: if the activity ends sooner, its end counts.
    data.EndTimestamp = std::min(APIManager::Instance().GetServerTime() + bank->LiveTime * int64_t{1000}, EndTime());
    return &data;
}

bool PiggyBankActivityModel::IsActivityOpened() const {
    if (!ActivityEntity::IsActivityOpened()) return false;
    std::vector<const PiggyBankActivityConfig*> banks = Banks();
    // The unlock level is that of the first bank in the tables' order, not of the current one.
    // GetConfig comes last, so this check doesn't create the record, and with it fix the open
    // banks, before that level is reached.
    return !banks.empty() && CommonUtils::IsOpenAfter(banks.front()->UnlockLevel) && GetConfig();
}

bool PiggyBankActivityModel::IsActivityInReward() const { return ActivityEntity::IsActivityInReward() && GetRewardDiamondNumber() > 0; }

// ---- What is in it

int PiggyBankActivityModel::GetRewardDiamondNumber() const {
    // With a RewardDown of 100, a bank holding 99 yields 0 and one holding 100 yields 100. Callers
    // take 0 as "can't be broken open", not as "empty".
    const StorageCookPiggyBankOneData* data = GetOneData();
    return data && data->DiamondData >= GetConfig()->RewardDown ? data->DiamondData.Get() : 0;
}

int PiggyBankActivityModel::GetRewardUp() const {
    const PiggyBankActivityConfig* bank = GetConfig();
    return bank ? bank->RewardUp : 0;
}

// Without a bank both numbers are 0 and would compare as full, hence the first check.
bool PiggyBankActivityModel::GetIsFull() const { return GetConfig() && GetRewardDiamondNumber() >= GetRewardUp(); }

int64_t PiggyBankActivityModel::GetOneDataEndTime() const {
    const StorageCookPiggyBankOneData* data = GetOneData();
    // 0 means either that the time is over or that there is no bank; callers who need to know
    // which also ask GetConfig.
    return data ? std::max<int64_t>(data->EndTimestamp - APIManager::Instance().GetServerTime(), 0) : 0;
}

std::string PiggyBankActivityModel::GetCurrentPrice() const {
    const PiggyBankActivityConfig* bank = GetConfig();
    std::string price = bank ? StoreUIModel::Instance().GetPrice(bank->ShopItemId) : "";
    // If the store gives no price, the one from the table is used.
    return price.empty() && bank ? bank->CurPrice : price;
}

static int Fill(StorageCookPiggyBankOneData& data, const PiggyBankActivityConfig& bank, int diamonds, const ItemChangeReasonArgs& reason) {
    // `diamonds` must not be negative, because std::clamp needs its lower bound to be no greater
    // than the upper. With a RewardUp of 200 and 190 inside, 25 diamonds add only 10; a full bank
    // takes 0 and the event is still sent.
    int before = std::max(0, data.DiamondData.Get()), added = std::clamp(bank.RewardUp - before, 0, diamonds);
    data.DiamondData = before + added;
    ZIRA::Instance().SendItemChangeEvent(Item::EventPiggyBankDiamond, added, before, reason);
    return added;
}

int PiggyBankActivityModel::GiveFreeDiamond() {
    StorageCookPiggyBankOneData* data = GetOneData();
    if (!data || data->OldManOpenState) return 0;
    const PiggyBankActivityConfig& bank = *GetConfig();
    // Set before RewardBegin is looked at, so a bank without a gift also counts as introduced.
    data->OldManOpenState = true;
    return bank.RewardBegin > 0 ? Fill(*data, bank, bank.RewardBegin, {ItemChangeReason::PiggyGet, bank.Id}) : 0;
}

int PiggyBankActivityModel::AddRandomDiamondData(int levelId) {
    StorageCookPiggyBankOneData* data = GetOneData();
    if (!data) return 0;
    const PiggyBankActivityConfig& bank = *GetConfig();
    // The row must have two entries here, the bounds of the draw.
    int diamonds = Random::Instance().Below(bank.RandomDropDiamond[0], bank.RandomDropDiamond[1]);
    return Fill(*data, bank, diamonds, {ItemChangeReason::PassLevel, std::to_string(levelId), bank.Id});
}

void PiggyBankActivityModel::RefreshNowPiggyBank() {
    StorageCookPiggyBankOneData* data = GetOneData();
    if (!data) return;
    const PiggyBankActivityConfig& bank = *GetConfig();
    int before = data->DiamondData;
    // LastDiamondData is what the lobby's button showed last. Setting both to the same number
    // keeps the button from counting up to the new content as if it had been won. The starting
    // diamonds are put in directly, since GiveFreeDiamond works only once for a bank.
    if (bank.IsTimeoutClear) data->LastDiamondData = data->DiamondData = bank.RewardBegin;
    ZIRA::Instance().SendItemChangeEvent(Item::EventPiggyBankDiamond, bank.RewardBegin - before, before,
                                         {ItemChangeReason::PiggyReset, bank.Id, ActivityId()});
    data->EndTimestamp = std::min(APIManager::Instance().GetServerTime() + bank.LiveTime * int64_t{1000}, EndTime());
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

void PiggyBankActivityModel::CheckActivityEndTimeOut() {
    if (IsActivityOpened() || !Record()) return;
    // From now on GetConfig returns null outside the activity's period, which makes the bank
    // disappear everywhere.
    Record()->IsFinishAll = true;
    EventDispatcher::Raise(ActivityUpdateEvent{});
}

// ---- Breaking it open

std::string PiggyBankActivityModel::OfferId() const { return ActivityId() + "/" + GetConfig()->Id; }

void PiggyBankActivityModel::Purchase() {
    const PiggyBankActivityConfig* bank = GetConfig();
    int diamonds = GetRewardDiamondNumber();
    if (!bank || diamonds == 0) return;
    // The order carries the amount as it is now, and the offer names both activity and bank, so
    // that Open can tell whether the payment still fits the current bank.
    Order order{.ShopItemId = bank->ShopItemId, .OfferId = OfferId(),
                .Extra = {.placement = MonetizationIAPEventPlacement::PlacementPiggyBank, .data1 = GetCurrentPrice(), .data2 = ActivityId()}};
    order.Rewards[DiamondReward] = diamonds;
    Orders::Instance().Buy(std::move(order));
}

bool PiggyBankActivityModel::Open(const std::string& offer, int& diamonds) {
    StorageCookPiggyBankOneData* data = GetOneData();
    // A different bank or a different run gives another offer. Nothing is claimed then, and
    // `diamonds` keeps the promised amount.
    if (!data || OfferId() != offer) return false;
    diamonds = std::max(diamonds, data->DiamondData.Get());   // more may have come in during the payment
    data->ClaimRewardData = true;
    // This needs the claim from the line above: GetConfig now passes over the broken bank and
    // picks the next, and null means that it was the last.
    Record()->IsFinishAll = !GetConfig();
    EventDispatcher::Raise(ActivityUpdateEvent{});
    return true;
}

// In a later run, or when the activity is over, the player still gets what was promised. An order whose details were lost names no bank:
// it opens the current one if that has its price; if there is too little in it, it counts as full.
SEASON_GOODS(PiggyBank) {
    PiggyBankActivityModel& banks = PiggyBankActivityModel::Instance();
    Order opened = order;
    if (order.OfferId.empty()) {
        const PiggyBankActivityConfig* bank = banks.GetConfig();
        if (!bank || bank->ShopItemId != order.ShopItemId) return false;
        opened.OfferId = banks.OfferId();
        // With a RewardDown of 100 and a RewardUp of 200, a bank holding 150 starts at 100 here
        // and Open raises that to 150, while one holding 40 pays 200.
        opened.Rewards[DiamondReward] = banks.GetRewardDiamondNumber() > 0 ? bank->RewardDown : bank->RewardUp;
    }
    // Open may raise the amount through the reference, so `diamonds` has to be read after it.
    bool here = banks.Open(opened.OfferId, opened.Rewards[DiamondReward]);
    int diamonds = opened.Rewards[DiamondReward];
    // Without a matching bank, or while cooking, the goods are given without the reward window.
    if (!here || SceneFsm::Instance().IsCooking()) {
        Orders::Instance().Give(opened);
        return true;
    }
    Orders::Instance().Book(opened);
    Presents::Show([diamonds, kept = Arriving(DiamondReward, diamonds)] { PiggyBankRewardController::Open(diamonds); });
    return true;
}

// ---- In other windows

void PiggyBankActivityModel::SaveResult(LevelCollection& level) { added = AddRandomDiamondData(level.LevelId); }

bool PiggyBankActivityModel::MakeSign(const CopyConfig&, Node& place) {
    PiggyBankHangTagView tag;
    if (!CanBeFilled() || !tag.Make(&place)) return false;
    tag.TalkText->SetTerm("UI_piggybank_talk1");
    // `tag` ends with this call, so the handler holds a reference to the bubble instead.
    tag.Button->OnClick([bubble = Ref<Node>(*tag.BubbleTransform)] { CommonUtils::ShowUntilTap(*bubble); });
    return true;
}

void PiggyBankActivityModel::Report(OpsEventAction action) const {
    using enum OpsEventAction;
    OpsEvent event{.eventId = ActivityId(), .eventType = OpsEventType::PiggyBank, .eventAction = action};
    const PiggyBankActivityConfig* bank = GetConfig();
    // If there is a bank, PopMain sends its id and content, PopEventPromotion only the id and
    // PopHelp neither; ShowIcon sends just the place.
    if (action == ShowIcon) event.data1 = "lobby";
    else if (bank && action != PopHelp) event.data1 = bank->Id;
    if (bank && action != ShowIcon && action != PopHelp && action != PopEventPromotion) event.data2 = std::to_string(GetOneData()->DiamondData);
    ZIRA::Instance().SendEvent(event);
}
