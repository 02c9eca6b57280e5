#include "game/meta/dailytask/DailyTaskKinds.h"

#include "game/economy/CurrencyEvents.h"
#include "game/level/session/LevelEvents.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"

namespace {

using Count = std::function<void(int)>;

// What one event adds. What brings nothing is not told, so that nobody looks for a change.
template <class Event>
Subscription On(const Count& count, int (*amount)(const Event&)) {
    return EventDispatcher::Listen<Event>([count, amount](const Event& event) {
        if (int more = amount(event); more > 0) count(more);
    });
}

struct Kind {
    const char* type;
    Subscription (*listen)(const Count& count);
};

const Kind kinds[] = {
    {"like", [](const Count& count) { return On<LikeReceivedEvent>(count, [](const LikeReceivedEvent& event) { return event.LikeCount; }); }},
    {"serve", [](const Count& count) { return On<ServeCustomerEvent>(count, [](const ServeCustomerEvent& event) { return event.CustomerCount; }); }},
    {"3star", [](const Count& count) { return On<PassCheckPointEvent>(count, [](const PassCheckPointEvent& event) { return event.CheckPointPassStar == 3 ? 1 : 0; }); }},
    {"pass", [](const Count& count) { return On<PassCheckPointEvent>(count, [](const PassCheckPointEvent&) { return 1; }); }},
    {"dish", [](const Count& count) {
         return On<DishSentEvent>(count, [](const DishSentEvent& event) {
             int all = 0;
             for (const auto& [food, served] : event.FoodCountMap) all += served;
             return all;
         });
     }},
    {"combocoin", [](const Count& count) { return On<AddComboCoinEvent>(count, [](const AddComboCoinEvent& event) { return event.CoinValue; }); }},
    {"tipcoin", [](const Count& count) { return On<AddTipCoinEvent>(count, [](const AddTipCoinEvent& event) { return event.CoinValue; }); }},
    {"smile", [](const Count& count) { return On<LevelResultEvent>(count, [](const LevelResultEvent& event) { return event.SmileCount; }); }},
    {"coin", [](const Count& count) { return On<CoinChangedEvent>(count, [](const CoinChangedEvent& event) { return event.DataRealChanged ? event.ChangedNumber : 0; }); }},
    {"upgradecookercoin", [](const Count& count) { return On<UpGradeCookerEvent>(count, [](const UpGradeCookerEvent& event) { return event.CostCurrency; }); }},
    {"upgradefoodcoin", [](const Count& count) { return On<UpGradeFoodEvent>(count, [](const UpGradeFoodEvent& event) { return event.CostCurrency; }); }},
    {"boost", [](const Count& count) { return On<UseItemEvent>(count, [](const UseItemEvent&) { return 1; }); }},
};

}  // namespace

Subscription CountForTask(const std::string& type, Count count) {
    for (const Kind& kind : kinds)
        if (type == kind.type) return kind.listen(count);
    return {};
}
