#include "game/level/session/LevelResult.h"

#include "game/config/ItemTables.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/SmileModel.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/LevelBoosts.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelEvents.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/save/StorageMaps.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "proto/guild_common.pb.h"

// How analytics names goals, limits and failures.
static std::string NameOf(GamePassTypeEnum type) {
    switch (type) {
        case GamePassTypeEnum::E_ComboCoin: return "E_ComboCoin";
        case GamePassTypeEnum::E_Happy: return "E_Happy";
        case GamePassTypeEnum::E_Dish: return "E_Dish";
        case GamePassTypeEnum::E_Coin: return "E_Coin";
        case GamePassTypeEnum::E_Customer: return "E_Customer";
        case GamePassTypeEnum::E_Heart: return "E_Heart";
    }
    return {};
}

static std::string LimitName(GameFailedTypeEnum type) {
    static constexpr const char* names[] = {"Non", "Throw", "Scorch", "Leave", "Angry", "VerySatisfied"};
    return type == GameFailedTypeEnum::E_All ? "All" : names[std::clamp(static_cast<int>(type), 0, 5)];
}

static std::string FailureName(GameFailedTypeEnum type) {
    static constexpr const char* names[] = {"fail_target", "throw", "burn", "customer_leave", "customer_angry", "fail_satisfied"};
    return type == GameFailedTypeEnum::E_All ? names[0] : names[std::clamp(static_cast<int>(type), 0, 5)];
}

// ---- A new try

// For analytics: the last of the boosts that an event gives for free.
static uint32_t FreeBoost() {
    uint32_t last = 0;
    for (auto boost : {BoostTypeEnum::E_SuperCook, BoostTypeEnum::E_DoubleProfit, BoostTypeEnum::E_InstantCook, BoostTypeEnum::E_AddComboTime})
        if (ActivityUtils::IsFree(boost)) last = static_cast<uint32_t>(boost);
    return last;
}

LevelResult::LevelResult(::LevelCollection& level) : LevelCollection(&level) {
    UseGuildHelp = level.mHelperID != "0" && level.mHelperID != "-1";
    SetUpExtraReward();
    PassType = static_cast<GamePassTypeEnum>(level.CopyConfig->LevelPassType);
    NeedScore = level.CopyConfig->LevelPassValue;
    for (auto stage : {CustomerLeaveStage::Happy, CustomerLeaveStage::Satisfaction, CustomerLeaveStage::Angry, CustomerLeaveStage::NotFinish})
        ServeCustomerCntMap[stage] = 0;

    auto use = [&level](BoostTypeEnum boost) {
        if (std::ranges::find(level.BoostIds, boost) == level.BoostIds.end()) return false;
        if (ActivityUtils::IsFree(level, boost)) return true;
        return StoreUIModel::Instance().UseBoost(boost, 1, {ItemChangeReason::PlayLevel, std::to_string(level.Number())});
    };
    UseSuperCookBoost = use(BoostTypeEnum::E_SuperCook);
    UseDoubleCoinBoost = use(BoostTypeEnum::E_DoubleProfit);
    UseInstantBoost = use(BoostTypeEnum::E_InstantCook);
    UseAddComboTimeBoost = use(BoostTypeEnum::E_AddComboTime);
    LevelInfo& info = GameBIManager::Instance().LevelInfo;
    info.levelStartTime = static_cast<uint64_t>(CommonUtils::GetTimeStamp());
    info.winStreakBoost = level.IsOrdinary() ? FreeBoost() : 0;
}

void LevelResult::SetUpExtraReward() {
    const CopyConfig& row = *LevelCollection->CopyConfig;
    ExtraRewardMap = CommonUtils::RewardsOf(
        {{row.Reward1_ID, row.Reward1_Num}, {row.Reward2_ID, row.Reward2_Num}, {row.Reward3_ID, row.Reward3_Num}});
}

// ---- What happens

void LevelResult::AddScore(GamePassTypeEnum type, int points) {
    if (type == PassType) CurrentScore += points;
}

int LevelResult::MissingSatisfied() const {
    const CopyConfig& row = *LevelCollection->CopyConfig;
    bool counts = row.LevelFailType == static_cast<int>(GameFailedTypeEnum::E_VerySatisfied) && LevelCollection->CustomerMgr;
    return counts ? std::max(row.FailValue - static_cast<int>(LevelCollection->CustomerMgr->SatisfiedSet.size()), 0) : 0;
}

// `most`: what one guest can add to the goal; 0 where that is unknown, as with coins.
bool LevelResult::IsOutOfReach(int guests) const {
    int most = PassType == GamePassTypeEnum::E_Customer ? 1 : PassType == GamePassTypeEnum::E_Heart ? 5 : 0;
    return MissingSatisfied() > guests || (most > 0 && CurrentScore + most * guests < NeedScore);
}

// A few more guests or seconds bring at most a third of the goal, and no more than those guests can still add.
bool LevelResult::CanBeWonWith(int guests) const {
    int left = TriggeredEndType == GlobalLimitType::PeopleNum ? 0 : LevelCollection->CustomerMgr->GetLeftCustomerCount();
    if (!LevelCollection->CopyConfig->LoopFlag && IsOutOfReach(left + guests)) return false;
    return TriggeredEndType == GlobalLimitType::None || CurrentScore * 3 >= NeedScore * 2;
}

// Undoing a mistake brings no additional guests.
bool LevelResult::CanStillBeWon() const {
    return CanBeWonWith(TriggeredEndType == GlobalLimitType::None ? 0 : LevelBoosts::GuestsPerChance());
}

void LevelResult::ShowScore() const {
    if (LevelCollection->GameUICtr) LevelCollection->GameUICtr->SetProgressValue(CurrentScore);
}

void LevelResult::OnProvideFood(int foodId) {
    if (const FoodConfig* food = LevelCollection->MapConfigSet->GetFoodConfigByFoodId(foodId)) ++ServeFoodCountMap[food->Name];
    AddScore(GamePassTypeEnum::E_Dish, 1);
}

int LevelResult::TipFor(int full, float patience, float hearts, bool guildHelps) {
    if (hearts <= 3) return 0;
    // The tip grows to the full one between 0.6 and 0.8 of a guest's patience.
    int tip = hearts > 4 ? full : static_cast<int>(std::ceil((patience - 0.6f) * static_cast<float>(full) / (0.8f - 0.6f)));
    return guildHelps ? static_cast<int>(std::ceil(static_cast<float>(tip) * 1.1f)) : tip;
}

void LevelResult::OnOrderFinish(Customer& customer) {
    if (!customer.OrderController) return;
    OrderFrameController& order = *customer.OrderController;
    bool all = order.IsProvideAll(), over = all || order.CurrentProcess < 0;
    float hearts = order.ProgressCount;

    int coins = 0;
    for (int food : std::exchange(order.DoneFoodList, {})) coins += FoodHelper::GetFoodPrice(*LevelCollection, food);
    const WorldMapConfig* map = LevelCollection->GameInWorldMapConfig;
    int full = (map ? map->BasicTips : 0) + NewUpgradeManager::Instance().GetTips();
    int tip = all ? TipFor(full, order.CurrentProcess, hearts, HelperManager::Instance().LastPlayerId > 0) : 0;
    if (UseDoubleCoinBoost) {
        coins *= 2;
        tip *= 2;
    }
    TipCoin += tip;
    if (coins + tip > 0 && customer.TableComponent) customer.TableComponent->SetGold(coins, tip);
    else if (over && customer.SeatNode) LevelCollection->DeskCtr->ResetSeatByName(customer.SeatNode->Name());
    if (!over) return;

    if (all) CountServed(hearts);
    if (float happy = ActivityUtils::SmileRatio(*LevelCollection); happy > 0 && customer.GetCurrentPatienceRatio() >= happy) ++CurrentSmileCount;
    if (customer.GetCurrentPatienceStage() == PatienceStageEnum::E_Happy) ++CurrentHappyCount;
    ++ServeCustomerCntMap[customer.GetLeaveStage()];
    ActivityUtils::OnOrderFinished(*this, customer);
}

void LevelResult::CountServed(float hearts) {
    int count = static_cast<int>(std::ceil(hearts));
    AddScore(GamePassTypeEnum::E_Heart, count);
    AddScore(GamePassTypeEnum::E_Customer, 1);
    ShowScore();
    ++ServeCustomerCount;
    RedHeartCount += count;
    if (count <= 4) return;
    ++SmileCount;
    SmileModel::Instance().AddSmile(1);
}

void LevelResult::OnCollectGold(Customer& customer) {
    if (!customer.TableComponent) return;
    int coins = customer.TableComponent->DishgoldValue + customer.TableComponent->TipValue;
    RewardCoins += coins;
    AddScore(GamePassTypeEnum::E_Coin, coins);
    if (customer.OrderController && customer.OrderController->IsFinish() && customer.SeatNode)
        LevelCollection->DeskCtr->ResetSeatByName(customer.SeatNode->Name());
}

void LevelResult::AddCoins(int coins) {
    coins = std::max(coins, -RewardCoins);
    RewardCoins += coins;
    if (PassType != GamePassTypeEnum::E_Coin) return;
    CurrentScore += coins;
    ShowScore();
}

void LevelResult::OnCombo(int count) {
    ++ComboCountMap[count];
    int reward = GameHelper::GetComboReward(*LevelCollection, count);
    ComboCoin += reward;
    RewardCoins += reward;
    AddScore(GamePassTypeEnum::E_Coin, reward);
    uint32_t& most = GameBIManager::Instance().LevelInfo.comboMax;
    most = std::max(most, static_cast<uint32_t>(count));
}

std::vector<BoostTypeEnum> LevelResult::BoostsInUse() const {
    const std::pair<BoostTypeEnum, bool> all[] = {{BoostTypeEnum::E_SuperCook, UseSuperCookBoost},
                                                  {BoostTypeEnum::E_DoubleProfit, UseDoubleCoinBoost},
                                                  {BoostTypeEnum::E_InstantCook, UseInstantBoost},
                                                  {BoostTypeEnum::E_AddComboTime, UseAddComboTimeBoost}};
    std::vector<BoostTypeEnum> boosts;
    for (auto [boost, used] : all)
        if (used) boosts.push_back(boost);
    return boosts;
}

void LevelResult::OnUseBoost(BoostTypeEnum boost) {
    if (boost == BoostTypeEnum::E_Resurgence) TriggeredFailedType = GameFailedTypeEnum::E_None;
}

// ---- The end

bool LevelResult::IsWonByNow() const {
    bool kept = TriggeredFailedType == GameFailedTypeEnum::E_None;
    return ActivityUtils::LevelsOf(*LevelCollection).IsWon(*LevelCollection, kept && CurrentScore >= NeedScore);
}

bool LevelResult::OnGameEnd() {
    IsSuccess = IsWonByNow();
    bool paysKeys = LevelCollection->IsOrdinary() && !CommonUtils::IsReunlockLevel(LevelCollection->LevelId);
    if (paysKeys) RewardFragment = LevelCollection->CopyConfig->UnlockFragment;
    return IsSuccess;
}

void LevelResult::DebugForceSuccess() {
    int times = UseDoubleCoinBoost ? 2 : 1;
    IsSuccess = true;
    TriggeredFailedType = GameFailedTypeEnum::E_None;
    CurrentScore = NeedScore;
    if (PassType == GamePassTypeEnum::E_Coin) {
        if (UseDoubleCoinBoost) CurrentScore = (NeedScore + ComboCoin) * times;
        RewardCoins = ComboCoin + CurrentScore;
    } else {
        RewardCoins = (NeedScore + ComboCoin) * times;
    }
    const CopyConfig& row = *LevelCollection->CopyConfig;
    if (row.LevelFailType == static_cast<int>(GameFailedTypeEnum::E_VerySatisfied) && LevelCollection->CustomerMgr)
        for (int i = 0; i < row.FailValue; ++i) LevelCollection->CustomerMgr->SatisfiedSet.insert(i);
    if (CommonUtils::IsReunlockLevel(LevelCollection->LevelId)) return;
    RewardDiamond = row.BonusDiamond;
    RewardFragment = row.UnlockFragment;
}

void LevelResult::OnWatchVideo() {
    if (!IsSuccess) return;
    RewardCoins *= 2;
    ComboCoin *= 2;
    TipCoin *= 2;
    ClientMgr::Instance().IsDoubleCoin = true;
}

static int Served(const LevelResult& result, int type) {
    int served = 0;
    for (auto& [name, count] : result.ServeFoodCountMap) {
        const FoodConfig* food = FindRow(result.LevelCollection->MapConfigSet->FoodConfigs, name, &FoodConfig::Name);
        if (food && food->FoodType == type) served += count;
    }
    return served;
}

static int Amount(const LevelResult& result, Protocol::GuildTaskType task) {
    constexpr int drink = 6, snack = 7;
    // Also if the player leaves it after reaching the goal; a game of the tournament would be won from its first second on.
    bool won = result.IsSuccess || (result.CurrentScore >= result.NeedScore && result.IsWonByNow());
    int dishes = 0;
    switch (task) {
        case Protocol::PASS_COUNT: return won;
        case Protocol::PASS_WITH_HELP_COUNT: return won && result.UseGuildHelp;
        case Protocol::SERVE_DISHES_COUNT:
            for (auto& [name, count] : result.ServeFoodCountMap) dishes += count;
            return dishes;
        case Protocol::SATISFIED_COUNT: return result.CurrentHappyCount;
        case Protocol::SNACK_COUNT: return Served(result, snack);
        case Protocol::DRINK_COUNT: return Served(result, drink);
        case Protocol::CUSTOMER_COUNT: return result.ServeCustomerCount;
        default: return 0;
    }
}

// A level can end more than once, so only what is new is counted.
void LevelResult::TellGuild() {
    if (!GuildModel::Instance().MayBeMember()) return;
    std::map<int, int> fresh;                        // by task; it may not be known yet which one counts
    for (int task = Protocol::GuildTaskType_MIN; task <= Protocol::GuildTaskType_MAX; ++task) {
        int amount = Amount(*this, static_cast<Protocol::GuildTaskType>(task)), before = std::exchange(reportedToGuild[task], amount);
        if (amount > before) fresh[task] = amount - before;
    }
    if (!fresh.empty()) GuildLeagueModel::Instance().SendInfo(fresh);
}

void LevelResult::SendEvent(bool isFromQuit) {
    if (std::exchange(eventsSent, true)) return;
    int id = LevelCollection->LevelId;
    if (IsSuccess) EventDispatcher::Raise(PassCheckPointEvent{CommonUtils::GetSubLevelFromLevelId(id)});
    if (LevelCollection->IsOrdinary()) CountFailures();
    EventDispatcher::Raise(LevelResultEvent{id, IsSuccess, CustomerLeaveCount, CustomerAngryCount, FoodDropCount, FoodBurnCount,
                                            RedHeartCount, SmileCount});
    EventDispatcher::Raise(AddComboCoinEvent{ComboCoin, IsSuccess});
    EventDispatcher::Raise(ServeCustomerEvent{ServeCustomerCount, IsSuccess});
    EventDispatcher::Raise(GetComboEvent{ComboCountMap, IsSuccess});
    EventDispatcher::Raise(DishSentEvent{{ServeFoodCountMap.begin(), ServeFoodCountMap.end()}, IsSuccess});
    EventDispatcher::Raise(AddTipCoinEvent{TipCoin, IsSuccess});
    EventDispatcher::Raise(LikeReceivedEvent{RedHeartCount, IsSuccess});
    Report(isFromQuit);
}

// The holiday kitchen has its own count, apart from that of the restaurant whose kitchen it is.
void LevelResult::CountFailures() const {
    StorageCookUpgradeData& map = ClientMgr::Instance().GetStorageCookUpgradeData(CommonUtils::GetMapIdByLevelId(LevelCollection->LevelId));
    int id = IsSuccess ? 0 : LevelCollection->LevelId;
    if (IsSuccess || map.FailLevelId != id) map.FailCount = 0;
    map.FailLevelId = id;
    if (!IsSuccess) ++map.FailCount;
}

void LevelResult::Report(bool isFromQuit) const {
    const ::LevelCollection& level = *LevelCollection;
    const CopyConfig& row = *level.CopyConfig;
    auto count = [](auto number) { return static_cast<uint32_t>(std::max<int64_t>(number, 0)); };
    LevelInfo& info = GameBIManager::Instance().LevelInfo;
    info.levelId = count(level.Number());
    info.mapId = count(level.MapId);
    info.keyLevel = row.UnlockFragment > 0;
    info.levelMode = NameOf(PassType);
    info.levelRequirement = LimitName(static_cast<GameFailedTypeEnum>(row.LevelFailType));
    info.levelTime = count(row.TimeOut);
    info.boostNoBurn = UseSuperCookBoost;
    info.boostDoubleCoins = UseDoubleCoinBoost;
    info.boostInstanctCook = UseInstantBoost;
    info.boostComboUsed = UseAddComboTimeBoost;
    UpgradeLevelSum upgrades = CommonUtils::GetUpgradeTotalLevelInMap(level.MapId);
    info.upgradeFood = count(upgrades.food);
    info.upgradeKitchenware = count(upgrades.cooker);
    info.levelEndTime = static_cast<uint64_t>(CommonUtils::GetTimeStamp());
    info.levelScore = count(CurrentScore);
    info.leftScore = NeedScore - CurrentScore;
    if (const ::SceneFsmGame* scene = level.SceneFsmGame)
        info.levelRemainTime = count(static_cast<int>(scene->AdditionalTime + static_cast<float>(row.TimeOut) - scene->SceneTotalElapseTime));
    ActivityLevelInterface& levels = ActivityUtils::LevelsOf(level);
    info.coin = IsSuccess && levels.PaysCoins() ? count(RewardCoins) : 0;
    info.comboScore = count(ComboCoin);
    info.tips = IsSuccess ? count(TipCoin) : 0;
    info.levelResult = isFromQuit ? "quit" : IsSuccess ? "pass" : "fail";
    info.customerComplete = count(ServeCustomerCount);
    info.customerPatience = ServeCustomerCount > 0 ? TotalPatience / static_cast<float>(ServeCustomerCount) : 0;
    info.enterTime = count(levels.CountTry(level.Number()));
    info.leftSatisfied = count(MissingSatisfied());
    info.failReason = IsSuccess ? "" : isFromQuit ? "quit" : FailureName(TriggeredFailedType);
    info.adbuffAdsCount = count(AdvertisingBuffManager::Instance().WatchCount);
    info.adbuffArrayBuffid = AdvertisingBuffManager::Instance().GetBuffString();
    ZIRA::Instance().SendEvent(info);
}
