// Everything that runs for a limited time. "season" is any part of its type's name: "pass", "fund", "easter".
#include "engine/core/Ascii.h"
#include "engine/data/Preferences.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/activity/collection/CollectionEvent.h"
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/config/activity/GalleryTables.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/level/events/ActivityUtils.h"
#include "game/lobby/NewEventModel.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ItemChange.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/EventDispatcher.h"

#include <ranges>

using DebugMenu::Tell;

static std::vector<ActivityEntity*> All() {
    std::vector<ActivityEntity*> all;
    for (int type = 1; *ToString(static_cast<EActivityType>(type)); ++type) {
        ActivityRegistry::Get model = ActivityRegistry::Find(static_cast<EActivityType>(type));
        if (model && model().ActivityType() == static_cast<EActivityType>(type)) all.push_back(&model());
    }
    return all;
}

// They reach members that are protected from all other code.
struct SeasonRecord : ActivityEntity {
    static ActivityRecord& Of(ActivityEntity& activity) { return activity.*&SeasonRecord::data; }
};
struct SeasonFiles : ActivityResHotUpdate {
    static void Set(const ActivityRecord& record) {
        ActivityModel& model = ActivityModel::Instance();
        (model.*&SeasonFiles::SetResources)(record.ActivityId, record.ResourcePath, record.RewardEndTime);
        model.CheckActivityResState();
    }
};

static void Change(const std::string& name, const std::function<void(ActivityEntity&, ActivityRecord&)>& change) {
    if (name.empty()) return Tell("Fill in: season");   // it would match the first season
    for (ActivityEntity* activity : All()) {
        if (LowerCase(ToString(activity->ActivityType())).find(LowerCase(name)) == std::string::npos) continue;
        change(*activity, SeasonRecord::Of(*activity));
        activity->UpdateState();
        EventDispatcher::Raise(ActivityUpdateEvent{});
        return Tell(fmt::format("{}: {}", ToString(activity->ActivityType()), activity->GetStateLastTimeString()));
    }
    Tell("The server has sent no such season");
}
static int64_t Seconds(const std::string& text, int otherwise) { return int64_t{ParseNumber<int>(text).value_or(otherwise)} * 1000; }

static void TellAll() {
    static constexpr const char* states[] = {"closed", "runs", "rewards", "over"};
    std::string text;
    for (ActivityEntity* each : All())
        text += fmt::format("{} {} {}\n", std::string_view(ToString(each->ActivityType())).substr(15),
                            states[static_cast<size_t>(each->state())], each->GetStateLastTimeString());
    Tell(text.empty() ? "None" : text);
}

// As the server would start the next one: with a new record in the save and an unused id. Also starts a second half that would come
// later.
static void StartNextSeason(const std::string& name, const std::string& seconds) {
    Change(name, [&](ActivityEntity& activity, const ActivityRecord& old) {
        ActivityRecord next = old;
        next.ActivityId = std::to_string(ParseNumber<int>(old.ActivityId).value_or(0) + 10'000);
        next.StartTime = GameDay::Now();
        next.EndTime = next.StartTime + Seconds(seconds, 600);
        next.RewardEndTime = next.EndTime + 200'000;
        next.ManualEnd = false;
        SeasonFiles::Set(next);
        activity.InitFromServerData(next);
        SeasonRecord::Of(activity).StartTime = next.StartTime;
    });
}

// Also its photos: a player who has them all isn't asked to collect them.
static void Forget(const std::string& name, const std::string&) {
    Change(name, [](ActivityEntity& activity, const ActivityRecord&) {
        auto* season = dynamic_cast<CollectionEvent*>(&activity);
        if (const GalleryActivityModel* album = season ? season->GetGalleryActivityModel() : nullptr)
            for (const GalleryActivityCardConfig* photo : album->Cards) PlayerSave().Gallery.ActivityCardsDict.Remove(photo->CardId);
        StorageCookActivity& save = PlayerSave().ActivityDataNew;
        auto forget = [&](auto&... maps) { (maps.Remove(activity.StorageKey()), ...); (maps.Remove(activity.ActivityId()), ...); };
        forget(save.ActivityNoDieChallenge, save.ActivityEndless, save.ActivityPiggyBank, save.ActivityWinStreak, save.ActivityCollectionRank,
               save.ActivityHalloweenCandy, save.ActivityThanksGiving, save.ActivityXmas, save.ActivityEaster2020, save.ActivityBattlePass,
               save.ActivityThanksGivingPack, save.ActivityThanksGivingFund, save.ActivityBlackFriday);
    });
}

static void Tokens(const std::string& name, const std::string& count) {
    Change(name, [&](ActivityEntity& activity, const ActivityRecord&) {
        StorageCookActivity& save = PlayerSave().ActivityDataNew;
        int tokens = std::max(ParseNumber<int>(count).value_or(0), 0);
        if (auto* record = save.ActivityHalloweenCandy.Find(activity.StorageKey())) record->CandyCount = tokens;
        if (auto* record = save.ActivityThanksGiving.Find(activity.ActivityId())) record->Leaves = tokens;
        if (auto* record = save.ActivityXmas.Find(activity.ActivityId())) record->Snow = record->Bell = tokens;
        if (auto* record = save.ActivityEaster2020.Find(activity.ActivityId())) record->Bell = tokens;
    });
}

static void WithSeason(const std::string& name, const std::function<void(CollectionEvent&)>& action) {
    Change(name, [&](ActivityEntity& activity, const ActivityRecord&) {
        if (auto* season = dynamic_cast<CollectionEvent*>(&activity)) action(*season);
    });
}

// Buys everything the season sells, with free tokens.
static void BuyAll(const std::string& name, const std::string&) {
    WithSeason(name, [](CollectionEvent& season) {
        season.ChangeTokens(10'000, {ItemChangeReason::Debug});
        while (const ActivityCardConfig* next = season.GetCardCanBuy())
            if (!season.Buy(next->CardID)) return;
    });
}

// For seasons with levels of their own: earlier levels count as won.
static void PlayLevel(const std::string& name, const std::string& which) {
    if (name.empty()) return Tell("Fill in: season");
    for (ActivityEntity* activity : All()) {
        bool named = LowerCase(ToString(activity->ActivityType())).find(LowerCase(name)) != std::string::npos;
        if (!named || !dynamic_cast<ActivityLevelInterface*>(activity)) continue;
        int level = ParseNumber<int>(which).value_or(1);
        StorageCookActivity& save = PlayerSave().ActivityDataNew;
        auto win = [level](auto* record) {
            for (int won = 1; record && won < std::min(level, 100); ++won) record->LevelResult.Set(std::to_string(won), true);
        };
        win(save.ActivityNoDieChallenge.Find(activity->StorageKey()));
        win(save.ActivityXmas.Find(activity->ActivityId()));
        win(save.ActivityEaster2020.Find(activity->ActivityId()));
        DebugMenu::Close();
        if (!ActivityUtils::PlayLevel(activity->ActivityType(), level)) Tell("There is no such level, or the player can't pay for it");
        return;
    }
    Tell("No such season has levels of its own");
}

struct SeasonTables : CollectionEvent {
    static const auto& Multipliers(const CollectionEvent& season) { return (season.*&SeasonTables::tables).Multipliers; }
};

// Moves the season's start so that its tokens begin to count double after `seconds`.
static void CountDoubleIn(const std::string& name, const std::string& seconds) {
    WithSeason(name, [&](CollectionEvent& season) {
        for (const ActivityMultiplierConfig& row : SeasonTables::Multipliers(season) | std::views::take(1))
            SeasonRecord::Of(season).StartTime = GameDay::Now() + Seconds(seconds, 0) - row.OpenTime * season.Kind().MultiplierUnit * 1000;
    });
}

// Below 0: starts again with the coins that are left.
static void AddPassCoins(int count) {
    if (count < 0 && Pass().IsOngoing()) {
        StorageCookBattlePassActivity* record = Pass().storage();
        count += record->TotalCoins;
        record->Level = 1;
        record->Coins = record->TotalCoins = 0;
    }
    Pass().BuyCoins(count);
    EventDispatcher::Raise(BattlePassChangedEvent{});
}

// Buying it again shows the golden presents' animation again.
static void TakeTicketBack() {
    StorageCookBattlePassActivity* record = Pass().storage();
    if (!record) return Tell("No battle pass is running");
    record->GoldenTicketState = 0;
    record->ClaimedGoldenRewards.Clear();
    Pass().UpdateExtraEnergy();
    Preferences::Instance().Delete("BattlePassAnimationUnlock");
    EventDispatcher::Raise(BattlePassChangedEvent{});
}

static void ForgetPassClaims() {
    StorageCookBattlePassActivity* record = Pass().storage();
    if (!record) return Tell("No battle pass is running");
    record->ClaimedRewards.Clear();
    record->ClaimedGoldenRewards.Clear();
    record->Levels.Clear();
    EventDispatcher::Raise(BattlePassChangedEvent{});
}

static void SetLadderEnergy(int count) {
    NoDieChallengeEnergyModel& energy = NoDieChallengeEnergyModel::Instance();
    int more = std::max(count, 0) - energy.EnergyNumber();
    if (more > 0) energy.AddEnergy(more, {ItemChangeReason::Debug});
    else if (more < 0) energy.CostEnergy(-more, {ItemChangeReason::Debug});
}

// Seasons, sales and news, even if they were requested a moment ago.
static void RequestAgain() {
    ActivityModel::Instance().Forget();
    ActivityModel::Instance().RequestActivityInfosFromServer();
    for (SaleModel* sales : std::initializer_list<SaleModel*>{&CommonSaleModel::Instance(), &SpecialOfferSaleModel::Instance()})
        sales->RequestSales();
    StoreSaleModel::Instance().Init();
    StoreSaleModel::Instance().RequestActivityInfosFromServer();
    Preferences::Instance().SetText("NEWEVENT_EXPIRE_TIME_V2", "0");
    NewEventModel::Instance().GetUpdateInfo();
}

static const DebugArea seasons("Seasons", {
    {"List all seasons", TellAll},
    {"Begin the next season", "season, seconds", StartNextSeason},
    {"Play a season's level", "season, level", PlayLevel},
    {"Move the season back a day", "season", [](const std::string& name, const std::string&) {
         Change(name, [](ActivityEntity&, ActivityRecord& record) {
             for (int64_t* time : {&record.StartTime, &record.EndTime, &record.RewardEndTime}) *time -= GameDay::day;
         });
     }},
    {"The season begins in", "season, seconds", [](const std::string& name, const std::string& seconds) {
         Change(name, [&](ActivityEntity&, ActivityRecord& record) { record.StartTime = GameDay::Now() + Seconds(seconds, 0); });
     }},
    {"The season ends in", "season, seconds", [](const std::string& name, const std::string& seconds) {
         Change(name, [&](ActivityEntity&, ActivityRecord& record) { record.EndTime = GameDay::Now() + Seconds(seconds, 0); });
     }},
    {"Its rewards end in", "season, seconds", [](const std::string& name, const std::string& seconds) {
         Change(name, [&](ActivityEntity&, ActivityRecord& record) { record.RewardEndTime = GameDay::Now() + Seconds(seconds, 0); });
     }},
    {"Forget what was won", "season", Forget},
    {"Tokens", "season, how many", Tokens},
    {"All photos", "season", BuyAll},
    {"Its tokens count double in", "season, seconds", CountDoubleIn},
    {"Announce the season", "season", [](const std::string& name, const std::string&) {
         WithSeason(name, [](CollectionEvent& season) { DebugMenu::Close(); season.OpenNotice(false); });
     }},
    {"Announce double tokens", "season", [](const std::string& name, const std::string&) {
         WithSeason(name, [](CollectionEvent& season) { DebugMenu::Close(); season.Announce(false, "UI_collection_notice_double"); });
     }},
    {"Request all seasons again", RequestAgain},
});

static const DebugArea inSeasons("Seasons", {
    {"Pass coins", "how many, -10", AddPassCoins},
    {"The pass was last seen at", "level, progress", [](const std::string& level, const std::string& progress) {
         Preferences::Instance().SetText("BattlePassAnimationLevelup", level + "," + progress);
     }},
    {"Take the pass's ticket back", TakeTicketBack},
    {"Make pass rewards claimable again", ForgetPassClaims},
    {"The fund was bought a day earlier", [] {
         StorageCookThanksGivingFundActivity* fund = ThanksGivingFundActivityModel::Instance().GetStorageActivityData();
         if (fund) fund->BuyTime = fund->BuyTime - GameDay::day;
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"Show the pass's notices again", [] {
         for (int kind = 0; kind < 4; ++kind) Preferences::Instance().Delete(BattlePassActivityModel::NoticeKey(kind));
     }},
    {"Forget the pumpkin bag", [] {
         PlayerSave().BuyBattlePassGift = 0;
         PlayerSave().PumpkinData.Rewards.Clear();
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"Gems in the piggy bank", "how many", [](int count) {
         StorageCookPiggyBankOneData* bank = PiggyBankActivityModel::Instance().GetOneData();
         if (bank) bank->DiamondData = std::clamp(count, 0, PiggyBankActivityModel::Instance().GetRewardUp());
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"Add a level's gems to the piggy bank", [] {
         PiggyBankActivityModel::Instance().AddRandomDiamondData(0);
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"The next piggy bank", [] {
         if (StorageCookPiggyBankOneData* bank = PiggyBankActivityModel::Instance().GetOneData()) bank->ClaimRewardData = true;
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"Reset the weekly streak", [] { PlayerSave().WinStreakNew.Clear(); WinStreakNewModel::Instance().CheckState(); }},
    {"The ladder's energy", "how much", SetLadderEnergy},
    {"Add to the race's score", "how many", [](int count) {
         CollectionRankActivityModel::Instance().AddScore(count);
         EventDispatcher::Raise(ActivityUpdateEvent{});
     }},
    {"Show the tournament's prize", "place", [](int place) {
         DebugMenu::Close();
         EndlessWindows::ShowPrize({.Rank = place, .Rewards = {{DiamondReward, 10}}});
     }},
    {"Give a photo", "which", [](int card) { GalleryActivityModelManager::Instance().SaveCard(card); }},
});
