// The list of one kind of furniture. What is tapped is tried at once; it stays when the player owns and applies it.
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
    void Apply(std::function<void(bool)> done = {});   // false when the hall stays as it was
    void ClickItem(int furnitureId);                   // takes it when it is free, and tries it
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
    void EndApply();                                   // the hall stays as it was

    DecorateWindowUIView view;
    Ref<DecorateUIController> parentWin;
    std::shared_ptr<const MapConfigSet> tables;        // keeps the rows
    std::vector<DecorateMainItem> items;
    int selectFurnitureId = -1;
    int applying = -1;                                 // is to stay as soon as it is paid for
    std::function<void(bool)> mApplyCallback;
    bool NeedSend = true;                              // analytics hears once that a video is offered
};
