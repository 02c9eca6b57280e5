// The list of one kind of furniture. A piece that is tapped is shown in the hall at once, but only stays if the player applies it.
// That also buys it.
#pragma once

#include "engine/core/Component.h"
#include "views/DecorateUIMainCellView.h"
#include "views/DecorateWindowUIView.h"

class DecorateUIController;
struct FurnitureCategoryConfig;
struct FurnitureConfig;
struct MapConfigSet;

class DecorateCategoryWin : public Component {
public:
    void Init(DecorateUIController& window, const FurnitureCategoryConfig& category);
    void Apply(std::function<void(bool)> done = {});   // also buys the piece; `done` gets false if the hall stays as it was
    void ClickItem(int furnitureId);                   // takes the piece if it is free, and previews it
    void Close();
    Node* Cell(int furnitureId) const;
    Node& ApplyButton() const { return *view.ApplyButtonTransform; }

private:
    struct DecorateMainItem {
        const FurnitureConfig* piece;
        DecorateUIMainCellView cell;
    };

    void Step() override;
    void MakeCell(const FurnitureConfig& piece);
    void Refresh();
    void Refresh(DecorateMainItem& item);
    void Select(const FurnitureConfig& piece);
    void Buy(const FurnitureConfig& piece);
    void OnBought(const FurnitureConfig& piece, bool owned);
    void AnswerApply(const FurnitureConfig& piece, bool applied);
    void EndApply();                                   // ends Apply, with the hall as it was

    DecorateWindowUIView view;
    Ref<DecorateUIController> parentWin;
    std::shared_ptr<const MapConfigSet> tables;        // keeps the rows of the pieces alive
    std::vector<DecorateMainItem> items;
    int selectFurnitureId = -1;
    int applying = -1;                                 // the piece that stays as soon as it is paid for
    std::function<void(bool)> applyCallback;
    bool needSend = true;                              // analytics has not been told yet that a video is offered
};
