#include "game/meta/dailytask/DailyTaskKinds.h"

#include "game/config/MapTables.h"
#include "game/core/Capped.h"
#include "game/core/FindRow.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/level/session/LevelEvents.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"

namespace {

using Count = std::function<void(int)>;

// Counts the amount that an event adds. Zero and losses are not reported.
template <class Event>
Subscription On(const Count& count, int (*amount)(const Event&)) {
    return EventDispatcher::Listen([count, amount](const Event& event) {
        if (int more = amount(event); more > 0) count(more);
    });
}

// For the many events that have the amount in one member.
template <class Event, int Event::*member>
Subscription Sum(const Count& count) {
    return On<Event>(count, [](const Event& event) { return event.*member; });
}

struct Kind {
    const char* type;
    Subscription (*listen)(const Count& count);
    std::optional<UpgradeType> upgrades{};           // the kind of upgrade that must be bought for it
};

const Kind kinds[] = {
    {"like", Sum<LikeReceivedEvent, &LikeReceivedEvent::LikeCount>},
    {"serve", Sum<ServeCustomerEvent, &ServeCustomerEvent::CustomerCount>},
    {"3star", [](const Count& count) {
         return On<PassCheckPointEvent>(count, [](const PassCheckPointEvent& event) { return event.CheckPointPassStar == 3 ? 1 : 0; });
     }},
    {"pass", [](const Count& count) { return On<PassCheckPointEvent>(count, [](const PassCheckPointEvent&) { return 1; }); }},
    {"dish", [](const Count& count) {
         return On<DishSentEvent>(count, [](const DishSentEvent& event) {
             int all = 0;
             for (const auto& [food, served] : event.FoodCountMap) all += served;
             return all;
         });
     }},
    {"combocoin", Sum<AddComboCoinEvent, &AddComboCoinEvent::CoinValue>},
    {"tipcoin", Sum<AddTipCoinEvent, &AddTipCoinEvent::CoinValue>},
    {"smile", Sum<LevelResultEvent, &LevelResultEvent::SmileCount>},
    {"coin", [](const Count& count) {
         return On<CoinChangedEvent>(count, [](const CoinChangedEvent& event) { return event.DataRealChanged ? event.ChangedNumber : 0; });
     }},
    {"upgradecookercoin", Sum<UpGradeCookerEvent, &UpGradeCookerEvent::CostCurrency>, UpgradeType::Cooker},
    {"upgradefoodcoin", Sum<UpGradeFoodEvent, &UpGradeFoodEvent::CostCurrency>, UpgradeType::Food},
    {"boost", [](const Count& count) { return On<UseItemEvent>(count, [](const UseItemEvent&) { return 1; }); }},
};

// Whether an upgrade of this type is for sale that the player could pay with `more` coins than now.
bool IsSold(UpgradeType type, int more) {
    int affordable = CappedSum(CoinModel::Instance().CoinNumber(), more);
    return std::ranges::any_of(NewUpgradeManager::Instance().GetModel(0).Items(), [=](auto& item) {
        int price = item->StaticDataNext->Cash;
        return item->StaticData->Type == type && item->IsForSale() && price > 0 && price <= affordable;
    });
}

}  // namespace

bool CanBeDone(const std::string& type) {
    constexpr int soon = 1000;                       // coins that three levels bring
    const Kind* kind = FindRow(kinds, type, &Kind::type);
    return kind && (!kind->upgrades || IsSold(*kind->upgrades, soon));
}

bool CanBeBought(const std::string& type) {
    const Kind* kind = FindRow(kinds, type, &Kind::type);
    return kind && kind->upgrades && IsSold(*kind->upgrades, 0);
}

Subscription CountForTask(const std::string& type, Count count) {
    const Kind* kind = FindRow(kinds, type, &Kind::type);
    return kind ? kind->listen(count) : Subscription();
}
