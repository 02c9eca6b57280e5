/*
 * Turns a row of the achievement table into a listener that feeds game events into
 * AchievementModel. CountForAchievement picks the helper for the row's type, and the helper
 * decides how an event changes the progress: it adds to it, resets it, keeps a maximum or counts
 * anew from the save. The listeners copy the id and arguments they need, so they hold no pointer
 * into the table. Counting stops when the returned subscription ends, so the caller has to keep
 * it.
 */
#include "game/meta/achievement/AchievementKinds.h"

#include "game/config/BonusTables.h"
#include "game/core/TextUtils.h"
#include "game/level/session/LevelEvents.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageSocial.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/guild/GuildEvents.h"
#include "game/ui/EventDispatcher.h"

namespace {

using Type = EAchievementType;

AchievementModel& Model() { return AchievementModel::Instance(); }

// Adds an amount for each event: one of its members, or what a function returns for it.
template <class Event, class Amount>
Subscription Sum(const AchievementConfig& row, Amount amount) {
    // std::invoke lets `amount` be either a pointer to a member, such as
    // &ServeCustomerEvent::CustomerCount, or a function. Model().Add ignores amounts of 0 or less,
    // so a function returns 0 for an event that does not count.
    return EventDispatcher::Listen([id = row.Id, amount](const Event& event) { Model().Add(id, std::invoke(amount, event)); });
}

// The same, but only for levels that were won.
template <class Event, class Amount>
Subscription SumOfWins(const AchievementConfig& row, Amount amount) {
    return Sum<Event>(row, [amount](const Event& event) { return event.IsSuccessful ? std::invoke(amount, event) : 0; });
}

// Counts levels in a row. A lost one, or one with such a fault, resets the count.
Subscription InARow(const AchievementConfig& row, int LevelResultEvent::*fault) {
    // `fault` points to the member that must be 0 for the row to go on; with null, winning is
    // enough. Wins with 0, 0 and 2 faults take the progress to 1, 2 and back to 0.
    return EventDispatcher::Listen([id = row.Id, fault](const LevelResultEvent& event) {
        bool good = event.IsSuccess && (!fault || event.*fault == 0);
        if (good) Model().Add(id, 1);
        else Model().Set(id, 0);
    });
}

Subscription BestLevel(const AchievementConfig& row, int LevelResultEvent::*count) {
    // Keeps the highest count of a single level, whether it was won or lost: after 4, 7 and 5 the
    // progress is 7. It uses Set, because Add would sum up the levels.
    return EventDispatcher::Listen([id = row.Id, count](const LevelResultEvent& event) {
        const StorageCookAchievement* entry = Model().Entry(id);
        if (entry) Model().Set(id, std::max(entry->AchievementProgress.Get(), event.*count));
    });
}

// Counts how often the same level was lost in a row. `Mark` is the level's id.
Subscription LostOneLevel(const AchievementConfig& row) {
    return EventDispatcher::Listen([id = row.Id](const LevelResultEvent& event) {
        StorageCookAchievement* entry = Model().Entry(id);
        if (!entry) return;
        std::string level = event.IsSuccess ? "" : std::to_string(event.LevelId);
        // Compares with the mark of the previous loss, so this has to happen before the mark is
        // overwritten. An empty mark means that no row of losses is running. Losing 1011 twice
        // gives 2; losing 1021 next clears that and starts again at 1, provided no star was
        // reached. A win clears as well and leaves the mark empty.
        if (event.IsSuccess || (!entry->Mark.Get().empty() && entry->Mark.Get() != level)) Model().ClearCurProgress(id);
        entry->Mark = level;
        if (!event.IsSuccess) Model().Add(id, 1);
    });
}

bool ListContains(const std::string& list, const std::string& name) {
    std::vector<std::string_view> names = Split(list, ',');
    return std::ranges::find(names, name) != names.end();
}

// How many of these upgrades the player has: "restaurant_upgrade_step,restaurant_upgrade_step".
int CountUpgrades(const std::string& wanted) {
    int owned = 0;
    for (std::string_view each : Split(wanted, ',')) {
        std::vector<std::string_view> step = Split(each, '_');
        const StorageCookUpgradeData* bought = step.size() == 3 ? PlayerSave().UpgradeData.MapUpgradeData.Find(std::string(step[0])) : nullptr;
        // An entry such as 3_12_2 asks for step 2 or higher of upgrade 12 in restaurant 3, and
        // adds 1 if the save has it. An upgrade without a record reads as -1, so it does not even
        // meet a wanted step of 0. Entries that do not have three parts add nothing.
        owned += bought && bought->UpgradeLevels.Get(std::string(step[1]), -1) >= CommonUtils::StringToInt(step[2]);
    }
    return owned;
}

// Upgrades that were bought before the counting began are included.
Subscription OwnedUpgrades(const AchievementConfig& row) {
    // Counts the whole list anew and replaces the progress, so running it more than once does no
    // harm. The first run comes before any event, which requires that the save already has an
    // entry for this id: Set does nothing without one.
    auto count = [id = row.Id, wanted = row.Arg1] { Model().Set(id, CountUpgrades(wanted)); };
    count();
    return EventDispatcher::Listen([count](const NewUpGradeCookerEvent&) { count(); });
}

}  // namespace

Subscription CountForAchievement(const AchievementConfig& row) {
    // The rows built with SumOfWins leave out lost levels. Those that sum up a member of
    // LevelResultEvent include them, so a customer missed in a lost level counts too.
    switch (row.Type) {
        case Type::USE_ITEM:
            return Sum<UseItemEvent>(row, [boost = row.Arg1](const UseItemEvent& event) {
                // Compares texts, so the table must write the id just as std::to_string does: 07
                // would not match item 7.
                return std::to_string(static_cast<int>(event.ItemId)) == boost ? 1 : 0;
            });
        case Type::COMBO:
            return SumOfWins<GetComboEvent>(row, [combo = CommonUtils::StringToInt(row.Arg1)](const GetComboEvent& event) {
                // Looks for exactly this combo. With 3 wanted, two combos of 3 and one of 4 add 2,
                // not 3.
                auto times = event.ComboCountMap.find(combo);
                return times == event.ComboCountMap.end() ? 0 : times->second;
            });
        case Type::SERVE_CUSTOMER: return SumOfWins<ServeCustomerEvent>(row, &ServeCustomerEvent::CustomerCount);
        case Type::DISH_SENT:
            return SumOfWins<DishSentEvent>(row, [foods = row.Arg1](const DishSentEvent& event) {
                int served = 0;
                // With 101,102 in the table, a level that served 101 twice, 103 four times and 102
                // once adds 3.
                for (const auto& [food, count] : event.FoodCountMap) served += ListContains(foods, food) ? count : 0;
                return served;
            });
        case Type::LIKE_RECEIVED: return SumOfWins<LikeReceivedEvent>(row, &LikeReceivedEvent::LikeCount);
        case Type::EARN_TIPS: return SumOfWins<AddTipCoinEvent>(row, &AddTipCoinEvent::CoinValue);
        case Type::UPGRADE_VOZIVER_WARE:
        case Type::COMPLETE_ALL_UPGRADE: return OwnedUpgrades(row);
        case Type::COST_COIN_ON_UPGRADE: return Sum<NewUpGradeCookerEvent>(row, &NewUpGradeCookerEvent::Coin);
        case Type::RECEIVED_GUILD_MEMBER_HELP: return Sum<GuildHelpSelfEvent>(row, &GuildHelpSelfEvent::Count);
        // Adds 1 for each event, whatever the event carries.
        case Type::HELP_GUILD_MEMBER: return Sum<GuildHelpOtherEvent>(row, [](const GuildHelpOtherEvent&) { return 1; });
        case Type::RECEIVED_RED_HEART: return Sum<LevelResultEvent>(row, &LevelResultEvent::RedHeartCount);
        case Type::RECEIVED_SMILE: return Sum<LevelResultEvent>(row, &LevelResultEvent::SmileCount);
        case Type::VAVOREV_BAD_FOOD: return Sum<LevelResultEvent>(row, &LevelResultEvent::FoodBurnCount);
        case Type::MISS_CUSTOMER: return Sum<LevelResultEvent>(row, &LevelResultEvent::CustomerLeaveCount);
        case Type::CONTINUOUS_PASS_LEVEL: return InARow(row, nullptr);
        case Type::CONTINUOUS_LEVEL_NO_MISS_CUSTOMER: return InARow(row, &LevelResultEvent::CustomerLeaveCount);
        case Type::CONTINUOUS_LEVEL_NO_BAD_FOOD: return InARow(row, &LevelResultEvent::FoodBurnCount);
        case Type::THROW_AWAY_FOOD_ON_ONE_LEVEL: return BestLevel(row, &LevelResultEvent::FoodDropCount);
        case Type::BURN_FOOD_ON_ONE_LEVEL: return BestLevel(row, &LevelResultEvent::FoodBurnCount);
        case Type::CONTINUOUS_FAILURE_ON_ONE_LEVEL: return LostOneLevel(row);
        default: return {};   // days are counted by AchievementModel::CountLoginDay
    }
}
