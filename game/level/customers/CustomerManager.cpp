/*
 * Moves a level's guests through a chain of lists: a waiting queue, those present, then those
 * walking out and those whose money still lies on the table. Init fills the queue from the level's
 * timeline. Tick lets at most one guest in per call, ticks those present and then sorts out who
 * has left. Boosts and guides act on the same lists between ticks. Init has to run first, as it
 * stores the level that the other steps read. When a lost ordinary level is retried, a helper
 * class varies the orders before the guests are made.
 */
#include "game/level/customers/CustomerManager.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/level/customers/Avatar.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/EventDispatcher.h"

#include <tuple>

namespace {

// Varies the orders when the player retries a lost level: each food may be replaced by another of its group, preferably one that was
// seldom drawn so far.
class OrderDrawing {
public:
    // Locked foods are left out of both indexes, so no replacement can be a food that the player
    // hasn't unlocked. If two dishes have the same ingredients, try_emplace keeps the one that
    // comes first in the config.
    explicit OrderDrawing(const LevelCollection& level) : map(*level.MapConfigSet) {
        for (const FoodConfig& food : map.FoodConfigs) {
            if (food.UnlockLevel > level.LevelId) continue;
            if (food.Ingredients) dishes.try_emplace(KeyOf(*food.Ingredients), food.Id);
            if (food.GroupId > 0) groups[food.GroupId].push_back(food.Id);
        }
    }

    // The counts in inOrder start afresh for each guest, while those in inAll run on for as long
    // as this object lives, which is one call of AddMoreCustomer.
    std::vector<int> Draw(const std::vector<int>& foods) {
        inOrder.clear();
        std::vector<int> drawn;
        for (int food : foods) drawn.push_back(Draw(food));
        return drawn;
    }

private:
    static std::string KeyOf(std::vector<int> foods) { return CommonUtils::GetUniqueKey(foods); }

    // Replaces each ingredient on its own, then looks up the dish made of the new set. If no
    // unlocked dish has that set, the guest keeps the original dish, though the draws still count.
    int Draw(int foodId) {
        const FoodConfig* food = map.GetFoodConfigByFoodId(foodId);
        if (!food) return foodId;
        std::vector<int> picks;
        // Pick returns before its result is appended, so it sees the ingredients chosen so far and
        // can avoid taking one twice.
        for (int part : food->Ingredients.value_or(std::vector{foodId})) picks.push_back(Pick(part, picks));
        if (picks.size() == 1) return picks.front();
        auto dish = dishes.find(KeyOf(picks));
        return dish == dishes.end() ? foodId : dish->second;
    }

    int Pick(int foodId, const std::vector<int>& taken) {
        const FoodConfig* food = map.GetFoodConfigByFoodId(foodId);
        // Group 0 is never stored, so unknown foods and those without a group find nothing here
        // and stay as they are.
        auto group = groups.find(food ? food->GroupId : 0);
        if (group == groups.end()) return foodId;
        // The minimum of 1 prevents a division by zero. With a weight of 3, foods drawn 0, 1 or 2
        // times over all guests rank alike and chance decides between them; one drawn 3 times
        // falls behind.
        int weight = std::max(1, GameConfigManager::Instance().GlobalConfig.FoodInGroupRandomWeight);
        using Rank = std::tuple<bool, int, int, float>;   // the lowest one is drawn
        // Starts with the worst possible rank, so the first member of the group already beats it,
        // even one that was taken before.
        std::pair<Rank, int> best{{true, INT_MAX, INT_MAX, 0}, foodId};
        for (int other : group->second) {
            bool again = std::find(taken.begin(), taken.end(), other) != taken.end();
            best = std::min(best, {Rank{again, inOrder[other], inAll[other] / weight, Random::Instance().Between(0.0f, 1.0f)}, other});
        }
        ++inOrder[best.second];
        ++inAll[best.second];
        return best.second;
    }

    const MapConfigSet& map;
    std::map<std::string, int> dishes;               // dish ids by their ingredients
    std::map<int, std::vector<int>> groups;
    std::map<int, int> inOrder, inAll;               // how often each food was drawn, for this guest and for all
};

}  // namespace

// ---- A level begins

void CustomerManager::Init(LevelCollection& collection) {
    level = &collection;
    // CustomerDiningList is left alone, because ResetByGame fills it just before it calls Init.
    for (CustomerManager::Guests* list : {&CustomerBornList, &CustomerPayList, &CustomerWasteList, &all}) list->clear();
    customerWaitQueue.clear();
    SatisfiedSet.clear();
    NewestCustomer = nullptr;
    queueElapseTime = tickTime = 0;
    customerCountTick = 0;
    pauseQueue = false;
    ReSetCustomerMaxCount();
    AddMoreCustomer(static_cast<int>(level->TimelineConfig->Infos.size()), false);
}

void CustomerManager::ResetByGame() {
    // This copy must be made before Init empties both source lists. Guests on their way out come
    // first, then those still present.
    CustomerDiningList = CustomerWasteList;
    CustomerDiningList.insert(CustomerDiningList.end(), CustomerBornList.begin(), CustomerBornList.end());
    // Everybody let in has to leave while the list still holds them; Init then drops these
    // references.
    for (const std::shared_ptr<Customer>& customer : all) customer->LeaveLevel();
    Init(*level);
}

void CustomerManager::ReSetCustomerMaxCount() { CustomerMaxCount = level->CopyConfig->SimSlotCount; }

void CustomerManager::AddMoreCustomer(int count, bool shuffle) {
    // A copy, so that shuffling and shortened times don't carry over to the next call.
    std::vector<TimelineCustomerInfo> infos = level->TimelineConfig->Infos;
    // A ShuffleTimeline of 0 means shuffle; other values keep the timeline's order unless the
    // caller wants it shuffled.
    if (shuffle || level->CopyConfig->ShuffleTimeline == 0) Random::Instance().Shuffle(infos);
    bool again = level->IsOrdinary() && GameHelper::GetLevelFailures(level->LevelId) > 0;
    OrderDrawing drawing(*level);
    if (count > static_cast<int>(infos.size())) Log::Error("level {} has {} guests, not {}", level->LevelId, infos.size(), count);
    bool few = count < static_cast<int>(infos.size());
    for (int i = 0; i < std::min(count, static_cast<int>(infos.size())); ++i) {
        TimelineCustomerInfo& order = infos[i];
        // An entry without foods still counts towards the number asked for, so fewer guests than
        // that may be queued.
        if (order.Foods.empty()) continue;
        constexpr float soon = 5;                    // seconds; the few guests that a boost, a card or a video adds don't wait for a wave
        if (few) order.Time = std::min(order.Time, soon);
        order.NewFoods = again ? drawing.Draw(order.Foods) : order.Foods;
        // The index is used up even if Make returns null, so CustomerIndex may have gaps but
        // doesn't repeat until the next Init.
        if (auto customer = Customer::Make(*level, customerCountTick++, std::move(order))) customerWaitQueue.push_back(std::move(customer));
    }
}

// ---- While the level runs

void CustomerManager::Tick(float seconds) {
    if (!pauseQueue && customerWaitQueue.empty()) {
        // Refilling takes the place of the clock step, so the first guest of the new round comes
        // in the next tick at the earliest. Without LoopFlag the queue stays empty.
        if (level->CopyConfig->LoopFlag > 0) AddMoreCustomer(static_cast<int>(level->TimelineConfig->Infos.size()), true);
    } else if (!pauseQueue && queueElapseTime + seconds > customerWaitQueue.front()->TimelineInfo.Time) {
        // Without room the clock stands still, so the next guest comes as soon as there is room.
        if (static_cast<int>(CustomerBornList.size() + CustomerPayList.size()) < CustomerMaxCount) {
            // Times count from the previous arrival, and what is left over carries on: with 4.95
            // seconds elapsed, a tick of 0.1 and a Time of 5, the clock restarts at 0.05. This has
            // to precede LetIn, which takes the guest off the queue.
            queueElapseTime += seconds - customerWaitQueue.front()->TimelineInfo.Time;
            LetIn(false);
        }
    } else if (!pauseQueue) {
        queueElapseTime += seconds;
    }

    // A guest's Tick may end the level and change these lists.
    for (size_t i = 0; i < CustomerBornList.size(); ++i) {
        // The copied pointer keeps the guest alive during their Tick even if the lists are emptied
        // meanwhile, and the index is checked against the current size each round.
        std::shared_ptr<Customer> customer = CustomerBornList[i];
        customer->Tick(seconds);
    }
    UpdateGuestLists();

    tickTime += seconds;
    if (tickTime <= 1) return;
    tickTime = 0;
    // Treats that the player brought along last until the level ends. Free ones are checked each time: events may load after its start.
    bool brought = std::ranges::count(level->BoostIds, BoostTypeEnum::E_SmallFood) > 0;
    if (brought || ActivityUtils::IsFree(*level, BoostTypeEnum::E_SmallFood)) TryUseSmallFoodAutomatically();
}

// Needs a queue that isn't empty. It checks neither room nor the clock, which is left to the
// callers.
void CustomerManager::LetIn(bool forced) {
    std::shared_ptr<Customer> customer = customerWaitQueue.front();
    customerWaitQueue.pop_front();
    all.push_back(customer);
    CustomerBornList.push_back(customer);
    NewestCustomer = customer;
    customer->State = CustomerStateEnum::E_Enter;
    if (forced) customer->SwitchToForce();
    else if (level->GameUICtr) level->GameUICtr->ActionWhenCustomerWalkIn(customer->CustomerIndex + 1);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::CustomerProduced});
}

// A guest takes up room until they leave and their money has been collected.
void CustomerManager::UpdateGuestLists() {
    for (size_t i = 0; i < CustomerBornList.size();) {
        std::shared_ptr<Customer> customer = CustomerBornList[i];
        bool leaves = customer->State == CustomerStateEnum::E_WalkOut;
        if (!leaves && customer->State != CustomerStateEnum::E_Exit) {
            ++i;
            continue;
        }
        // The next guest slides into this place, so the index must not advance.
        CustomerBornList.erase(CustomerBornList.begin() + static_cast<std::ptrdiff_t>(i));
        if (NewestCustomer == customer) NewestCustomer = nullptr;
        // A guest who reached E_Exit without being seen in E_WalkOut is dropped here and neither
        // pays nor takes up room.
        if (!leaves) continue;
        CustomerPayList.push_back(customer);
        CustomerWasteList.push_back(customer);
    }
    // Runs right after the guests were added, so one who leaves without paying frees the room in
    // the same tick.
    std::erase_if(CustomerPayList, [](const std::shared_ptr<Customer>& customer) {
        const TableComponent* table = customer->TableComponent.Get();
        return !table || table->DishgoldValue + table->TipValue <= 0;
    });
    // Those walking out are no longer in CustomerBornList, so this is where their Tick is called,
    // with no time passing.
    for (const std::shared_ptr<Customer>& customer : CustomerWasteList) customer->Tick(0);
    std::erase_if(CustomerWasteList, [](const std::shared_ptr<Customer>& customer) { return customer->State == CustomerStateEnum::E_Exit; });
}

void CustomerManager::Pause() {
    // Goes through everybody let in, so that guests who are already walking out stop too.
    for (const std::shared_ptr<Customer>& customer : all)
        if (customer->Avatar) customer->Avatar->Pause();
}

void CustomerManager::Resume() {
    for (const std::shared_ptr<Customer>& customer : all)
        if (customer->Avatar) customer->Avatar->Resume();
}

// ---- Who is present

int CustomerManager::GetLeftCustomerCount() const { return static_cast<int>(customerWaitQueue.size() + CustomerBornList.size()); }

int CustomerManager::GetCustomerCountOnScreen() const { return static_cast<int>(CustomerBornList.size()); }

int CustomerManager::GetOrderingCustomerCount() const {
    // Relies on the order of the enum's values: each state from E_WaitFinishing on counts as
    // having ordered.
    return static_cast<int>(std::count_if(CustomerBornList.begin(), CustomerBornList.end(), [](const std::shared_ptr<Customer>& customer) {
        return customer->State == CustomerStateEnum::E_None || customer->State >= CustomerStateEnum::E_WaitFinishing;
    }));
}

std::vector<std::string> CustomerManager::GetShowedAvatarNames() const {
    std::vector<std::string> names;
    for (const Guests* list : {&CustomerBornList, &CustomerWasteList})
        for (const std::shared_ptr<Customer>& customer : *list)
            if (customer->Avatar) names.push_back(customer->AvatarName);
    return names;
}

std::optional<OrderMatch> CustomerManager::GetMatchOrderByFoodId(int foodId, const std::string& seatName) const {
    for (const std::shared_ptr<Customer>& customer : CustomerBornList) {
        if (!customer->CanProvideFood() || customer->SeatNode->Name() != seatName || !customer->OrderController->IsShowFood()) continue;
        // A fresh copy for each guest, because GetFoodIndex may replace the id with that of the
        // dish ordered.
        int ordered = foodId;
        if (auto index = customer->OrderController->GetFoodIndex(ordered)) return OrderMatch{customer.get(), *index, ordered};
    }
    return {};
}

// ---- Boosts and further chances

CustomerManager::Guests CustomerManager::HungryGuests() const {
    Guests guests;
    for (const std::shared_ptr<Customer>& customer : CustomerBornList)
        if (customer->IsOrdering() && !customer->IsSmallFoodNow && !customer->IsBigFoodNow) guests.push_back(customer);
    return guests;
}

// Picks the guest with the least patience strictly between 0 and 1. Of guests at 0.7, 0.3 and 1,
// the one at 0.3 gets the treat; if all are at 1, nothing is used up and the result is false.
bool CustomerManager::TryUseSmallFood() {
    std::shared_ptr<Customer> neediest;
    for (const std::shared_ptr<Customer>& customer : HungryGuests())
        if (customer->CurrentProcess > 0 && customer->CurrentProcess < (neediest ? neediest->CurrentProcess : 1)) neediest = customer;
    if (neediest) GiveSmallFood(*neediest);
    return neediest != nullptr;
}

void CustomerManager::TryUseSmallFoodAutomatically() {
    std::shared_ptr<Customer> neediest;
    float least = 0.1f;   // only guests whose patience is this close to the end of the happy stage, or below it
    for (const std::shared_ptr<Customer>& customer : HungryGuests()) {
        // Each guest is measured against the step of their own type. With a step of 0.6, a guest
        // at 0.65 has 0.05 left and qualifies, one at 0.75 doesn't, and one at 0.5 comes before
        // both with -0.1.
        float left = customer->CurrentProcess - customer->CustomerTypeConfig->PatientSteps[2];
        if (customer->CurrentProcess <= 0 || left >= least) continue;
        least = left;
        neediest = customer;
    }
    if (neediest) GiveSmallFood(*neediest);
}

void CustomerManager::GiveSmallFood(Customer& customer) {
    // Set before the treat arrives: HungryGuests then passes this guest over, so no second treat
    // is sent, and their patience doesn't run down meanwhile.
    customer.PausePatienceNow = customer.IsSmallFoodNow = true;
    auto eat = [guest = Ref<Customer>(customer)] {
        // The effect may outlast the guest, hence the check through Ref.
        if (!guest) return;
        guest->PausePatienceNow = guest->IsSmallFoodNow = false;
        guest->UseSmallFood();
    };
    if (level->GameUICtr) level->GameUICtr->FlySmallFoodEffect(customer.Avatar->Face(), eat);
    else eat();
}

bool CustomerManager::UseBigFood() {
    Guests guests = HungryGuests();
    auto isPatient = [](const std::shared_ptr<Customer>& customer) { return customer->GetCurrentPatienceRatio() >= 1; };
    // Also true for an empty list, so the boost isn't used when nobody is waiting. If just one
    // guest is below full patience, all the hungry ones get the effect.
    if (std::ranges::all_of(guests, isPatient)) return false;
    for (const std::shared_ptr<Customer>& customer : guests) {
        customer->SetBigFoodEffectVisible(true);
        Tween::After(1.5f, [guest = Ref<Customer>(*customer)] {
            if (guest) guest->SetBigFoodEffectVisible(false);
        }).On(*customer->OrderController);
    }
    return true;
}

void CustomerManager::ResetPatienceByBoost() {
    int failType = level->CopyConfig->LevelFailType;
    if (!IsLostBy(failType, GameFailedTypeEnum::E_Leave) && !IsLostBy(failType, GameFailedTypeEnum::E_Angry)) return;
    float gap = 0;
    for (const std::shared_ptr<Customer>& customer : CustomerBornList) {
        // Guests who are already leaving hungry but still in the list are included, so the boost
        // can reach them too.
        if (!customer->CanProvideFood() && !customer->IsLeavingHungry()) continue;
        customer->ResetPatience(gap);
        // Guests get 0, 0.05, 0.1 and so on, in order of arrival; those skipped leave no hole in
        // the row.
        gap += 0.05f;
    }
}

void CustomerManager::OnRevive() {
    for (const std::shared_ptr<Customer>& customer : CustomerBornList) customer->OnRevive();
}

// ---- Guides

void CustomerManager::ForceProduceCustomer(int count) {
    // Unlike Tick, this doesn't count guests in CustomerPayList, but it asks for an empty seat
    // each time. It ignores pauseQueue, so a guide can stop the normal flow and still bring guests
    // in.
    for (; count > 0 && !customerWaitQueue.empty() && static_cast<int>(CustomerBornList.size()) < CustomerMaxCount; --count) {
        if (level->DeskCtr->GetEmptySeatCount() < 1) return;
        LetIn(true);
    }
}

void CustomerManager::PauseCustomerTick() {
    for (const std::shared_ptr<Customer>& customer : CustomerBornList) customer->PausePatience();
}

void CustomerManager::ResumeCustomerTick() {
    for (const std::shared_ptr<Customer>& customer : CustomerBornList) customer->ResumePatience();
}

void CustomerManager::SetCustomerPatience(int stage) {
    for (const std::shared_ptr<Customer>& customer : HungryGuests()) customer->SetCustomerPatience(stage);
}
