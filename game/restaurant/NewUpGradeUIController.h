// The shop for better food, machines and furniture of a restaurant.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NewUpGradeUIView.h"
#include "views/UpgradeUICookerCellView.h"

class NewUpgradeShopItemModel;
class NewUpgradeShopModel;
struct UpgradeConfig;

class NewUpGradeUIController : public WindowOf<NewUpGradeUIView> {
public:
    static constexpr const char* Path = "Common/NewUpGradeUI";
    static NewUpGradeUIController* Open();
    static void OpenOf(int mapId);                   // he goes to that restaurant first, if he is elsewhere

private:
    struct Cell {
        UpgradeUICookerCellView view;
        int id = 0, page = 0;
    };
    struct Page {
        Toggle& toggle;
        Node &scroll, &content;
        const char* cell;                            // its piece
    };
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void PopIn() override;
    void Init();
    std::array<Page, 3> Pages() const;
    void MakeCells();
    void FillPage(Node& content, int page);
    void ChangeShop(int page);
    void Select(int id);
    void Reveal(int id);

    void Refresh();                                  // all that it shows
    void ShowCell(Cell& cell, int recommended);
    void ShowDetails();
    void ShowProperty(UpgradePropertyView& property, int UpgradeConfig::*value, const std::string& term, const std::string& icon);
    void ShowPrices();
    void ShowDelivery();

    NewUpgradeShopModel& Shop() const;
    NewUpgradeShopItemModel* Selected() const;
    int FinishPrice() const;                         // diamonds for what is on its way to be there now
    void OnBtnPurchase();
    void OnBtnImmediatelyFinish();
    void OnBtnVideo();

    // -- The first of some things is bought together with a guide
    struct Lesson;
    void StartGuider();
    void TeachSoon(float seconds, std::function<void()> teach);
    void TeachToLook(const Lesson& lesson);
    void TeachToBuy(const Lesson& lesson);
    void TeachToFinish(const Lesson& lesson);
    void TeachToWait(const Lesson& lesson);
    void TeachToLeave(const Lesson& lesson);
    void RefillUpgradeCost();
    void RefillFinishCost();

    std::vector<Cell> cells;
    int mapId = 0, shopIdx = -1, selected = 0;
    bool taughtGems = false;                         // a lesson shows how they make haste: no video does
};
