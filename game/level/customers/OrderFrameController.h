// The bubble over a seat: a guest's order and his patience. Each guest who sits there uses it anew.
#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <optional>

class Customer;
class LevelCollection;
class OrderBarController;
class OrderFrameView;
enum class CustomerTypeEnum;
struct FoodConfig;
struct TimelineCustomerInfo;

class OrderFrameController : public Component {
public:
    OrderFrameController();
    ~OrderFrameController() override;

    void PreloadOrderFood(LevelCollection& level);
    void Init(const TimelineCustomerInfo& order, LevelCollection& level, Customer& customer, bool flip);

    // -- What it shows
    void ShowBook();                                 // he reads the menu
    void ShowFood();
    void Hide();
    bool IsShowBook() const;
    bool IsShowFood() const;
    void Tick(float seconds);                        // undecided and forgetful guests
    void SetProgress(float progress, bool withAnim); // his patience

    // -- The order. A place in it is frozen when its dish is served or on its way.
    // The place that this food fills; a mystery food becomes what was ordered there.
    std::optional<int> GetFoodIndex(int& foodId) const;
    void ProvideFood(int foodId, int index);         // the dish has come
    bool IsProvideAll() const;
    bool IsFinish() const;                           // served, or out of patience
    int SlotCount() const { return static_cast<int>(slots.size()); }
    std::vector<const FoodConfig*> GetDemandFoods() const;       // what he still waits for
    Node* GetFoodNodeByIndex(int index) const;
    void SetFoodCheckedDelayTime(float seconds);     // how long the ticks of served dishes stay

    float CurrentProcess = 1;                        // his patience; below 0 it is over
    float ProgressCount = 0;                         // the same in hearts
    std::vector<int> DoneFoodList;                   // served since he last paid
    std::vector<int> FrozenOrderFoodIndexList;       // places that are served, or on their way
    Ref<Node> LastProvideFoodTs, PraiseTS, SmileTS;  // where effects begin: the last dish, the heart, the smile

protected:
    void Created() override;
    void Step() override;

private:
    struct Slot {
        const FoodConfig* food = nullptr;
        Ref<Node> node, doubt;                       // its picture, and what stands in its place when he has forgotten it
        bool served = false;
        float checked = 0;                           // seconds for which a served dish still shows
    };
    std::vector<Slot*> Open();                       // not yet served
    bool Frozen(int index) const;
    bool Takes(const Slot& slot, int foodId) const;
    void AddSlot(const FoodConfig& food);
    void Reveal();                                   // the first `ShowCount` open ones
    void ShowFoodChecked(Slot& slot);
    void ShowSmile();

    std::unique_ptr<OrderFrameView> view;
    LevelCollection* level = nullptr;
    Ref<::Customer> customer;
    std::vector<Slot> slots;
    std::vector<Ref<Node>> Doubts;
    Ref<OrderBarController> NormalBar;
    CustomerTypeEnum kind{};
    float ShowCD = 0;                                // seconds until he remembers or decides on the next dish
    int ShowCount = 0;
    bool IsShowed = false;
    float closing = 0;                               // seconds until it is gone; 0 = it stays
    float SmileRatio = 0;                            // of his patience, from which he leaves a smile; 0 = none
};
