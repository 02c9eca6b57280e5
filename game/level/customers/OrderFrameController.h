// The bubble above a seat, with the guest's order and patience. It is reused for each guest who sits there.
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
    void ShowBook();                                 // the guest is reading the menu
    void ShowFood();
    void Hide();
    void Close();                                    // hides it with its animation
    bool IsShowBook() const;
    bool IsShowFood() const;
    void Tick(float seconds);                        // updates what undecided and forgetful guests show
    void SetProgress(float progress, bool withAnim); // of the guest's patience

    // -- The order. A place in it is frozen once its dish is served or on its way.
    // The place in the order that this food fills. A mystery food's id is replaced by that of the food ordered there.
    std::optional<int> GetFoodIndex(int& foodId) const;
    void ProvideFood(int foodId, int index);         // marks the dish at `index` as served
    bool IsProvideAll() const;
    bool IsFinish() const;                           // everything served, or out of patience
    int SlotCount() const { return static_cast<int>(slots.size()); }
    std::vector<const FoodConfig*> GetDemandFoods() const;       // what the guest still waits for
    Node* GetFoodNodeByIndex(int index) const;
    void SetFoodCheckedDelayTime(float seconds);     // how long served dishes keep their check marks

    float CurrentProcess = 1;                        // the guest's patience; below 0 it has run out
    float ProgressCount = 0;                         // the same in hearts
    std::vector<int> DoneFoodList;                   // served since the guest last paid
    std::vector<int> FrozenOrderFoodIndexList;       // places whose dish is served or on its way
    Ref<Node> LastProvideFoodTs, PraiseTS, SmileTS;  // where effects begin: the last dish, the heart, the smile

protected:
    void Created() override;
    void Step() override;

private:
    struct Slot {
        const FoodConfig* food = nullptr;
        Ref<Node> node, doubt;                       // the dish's picture, and the one shown while the guest has forgotten it
        bool served = false;
        float checked = 0;                           // seconds for which a served dish still shows
    };
    std::vector<Slot*> OpenSlots();                  // not yet served, from left to right
    bool IsFrozen(int index) const;
    bool Accepts(const Slot& slot, int foodId) const;
    void AddSlot(const FoodConfig& food);            // in all bubbles, the kinds of dishes stand in the order of the restaurant's table
    void Reveal();                                   // shows the first `showCount` open ones
    void ShowFoodChecked(Slot& slot);
    void ShowSmile();

    std::unique_ptr<OrderFrameView> view;
    LevelCollection* level = nullptr;
    Ref<::Customer> customer;
    std::vector<Slot> slots;
    std::vector<Ref<Node>> doubts;
    Ref<OrderBarController> normalBar;
    CustomerTypeEnum kind{};
    float showCd = 0;                                // seconds until the guest decides on, remembers or forgets something
    int showCount = 0;
    bool isShowed = false;
    float closing = 0;                               // seconds until the bubble disappears; 0 = it stays
    float smileRatio = 0;                            // the patience from which the guest leaves a smile; 0 = never
};
