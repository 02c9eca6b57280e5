// The shop for better food, machines and furniture of a restaurant.
#pragma once

#include "engine/core/PerRun.h"
#include "game/ui/windows/UIWindow.h"
#include "views/NewUpGradeUIView.h"
#include "views/UpgradeUICookerCellView.h"

class NewUpgradeShopItemModel;
class NewUpgradeShopModel;
enum class GuideStepEnum;
struct UpgradeConfig;

class NewUpGradeUIController : public WindowOf<NewUpGradeUIView> {
public:
    static constexpr const char* Path = "Common/NewUpGradeUI";
    static NewUpGradeUIController* Open();
    static void OpenFor(int mapId);                  // enters that restaurant first, if the player is elsewhere
    static inline PerRun<Ref<Node>> LobbyButton{[] { return Ref<Node>(); }};   // out of which the window grows

private:
    struct Page {
        Toggle* toggle;
        Node *scroll, *content;
        const char* cell;                            // the template of its cells
    };
    struct Cell {
        UpgradeUICookerCellView view;
        int id;
        const Page* page;
    };
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void PopIn() override;
    void Init();
    void MakeCells();
    void FillPage(const Page& page);
    void ChangeShop(const Page& page);
    void Select(int id);
    float GlideTo(int id);
    void Then(float seconds, std::function<void()> next);

    void Refresh();                                  // updates everything
    void ShowCell(Cell& cell, int recommended);
    void ShowDetails();
    void ShowProperty(UpgradePropertyView& property, int UpgradeConfig::*value, const std::string& term, const std::string& icon);
    void ShowPrices();
    void ShowDelivery();

    NewUpgradeShopModel& Shop() const;
    NewUpgradeShopItemModel* Selected() const;
    int FinishPrice() const;                         // diamonds to end the delivery now
    void OnBtnPurchase();
    void OnBtnImmediatelyFinish();
    void OnBtnVideo();

    // -- Lessons for the first purchases
    struct Lesson {
        int level, item;                             // shown before this level, for this item
        GuideStepEnum buy, finish, leave;            // if finish and leave are the same, the player only watches the delivery
        int lookText, buyText, finishText, leaveText;    // 0: no text. lookText: about the details on the right
    };
    const Lesson* NextLesson();                      // null if none is due
    void StartGuider();
    void TeachToLook(const Lesson& lesson);
    void TeachToBuy(const Lesson& lesson);
    void TeachToFinish(const Lesson& lesson);
    void TeachToWait(const Lesson& lesson);
    void TeachToLeave(const Lesson& lesson);
    void RefillUpgradeCost();
    void RefillFinishCost();

    std::array<Page, 3> pages{};                     // in the order of their tabs
    std::vector<Cell> cells;
    int mapId = 0, shopIdx = -1, selected = 0;
    bool haveVideo = false;                          // one is offered to speed up a delivery: known when the window opens, and after each one
};
