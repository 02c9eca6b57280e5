/*
 * Fills the list of one category's pieces and carries a tap through trying, buying and applying.
 * Init makes a tab for each page and a cell for each piece, and Refresh derives their state from
 * the model. Select only previews. Apply remembers the piece in `applying` and goes through Buy,
 * whose answer arrives in OnBought or in the declined callback and may end in AnswerApply. Close
 * shows the saved furniture again, so an applied piece has to be saved before it.
 */
#include "game/restaurant/DecorateCategoryWin.h"

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/MapConfigSet.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/restaurant/DecorateUIController.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/DecorateUITabToggleView.h"

static DecorateUIModel& Model() { return DecorateUIModel::Instance(); }

void DecorateCategoryWin::Init(DecorateUIController& window, const FurnitureCategoryConfig& category) {
    parentWin = window;
    tables = Model().Tables();
    // Without its child nodes the window gets no cells, and Step then has nothing to walk through.
    if (!view.FindChildren(Owner(), false)) return;
    view.CloseButtonButton->OnClick([this] { Close(); });
    view.ApplyButtonButton->OnClick([this] { Apply(); });
    // InUse gives -1 if nothing is saved for the category. The piece is only marked here, not
    // previewed.
    selectFurnitureId = Model().InUse(category.categoryName);
    for (const FurnitureSetupConfig& page : tables->furnitureSetup) {
        DecorateUITabToggleView tab;
        if (!tab.Make(view.TabsTransform)) continue;
        tab.IconImage->SetSprite(page.iconImage + ":" + page.iconName);
        tab.Button->SetInteractable(page.pageId != category.id);
        // Keeps the id alone, since OpenPage leads to ShowPage, which destroys this window.
        tab.Button->OnClick([id = page.pageId] { Model().OpenPage(id); });
    }
    for (const FurnitureConfig* piece : tables->GetFurnitureByPageId(category.id)) MakeCell(*piece);
    Refresh();
}

void DecorateCategoryWin::MakeCell(const FurnitureConfig& piece) {
    DecorateMainItem item{&piece, {}};
    if (!item.cell.Make(view.ContentTransform)) return;
    item.cell.transform->SetName("furniture_name:" + piece.name);
    item.cell.FurnitureImage->SetSprite(piece.iconImage + ":" + piece.iconName);
    // The handlers hold the table's row and not `item`, which is a local that is copied into the
    // list at the end.
    item.cell.Button->OnClick([this, &piece] { Select(piece); });
    item.cell.BuyButtonButton->OnClick([this, &piece] { Buy(piece); });
    item.cell.GetButtonButton->OnClick([this, &piece] {
        Model().Take(piece);
        Refresh();
    });
    item.cell.PrestigeStarButton->OnClick([this, &star = *item.cell.PrestigeStarTransform] {
        if (UIManager::Instance().GetUIWindow("Common/TipBox")) return;
        Tweens::Of(*this).Kill();                    // or this tip would go when the last one's time is over
        TipBoxController::ShowTipMsg(Text("UI_decorate_prestige"), star);   // the list would cut off a bubble of its own
        if (auto* tip = UIManager::Instance().GetUIWindow("Common/TipBox")) tip->Owner().GetBelow<TipBubble>()->Stay(0.3f);
        Tween::After(2, [] { UIManager::Instance().CloseWindow("Common/TipBox"); }).On(*this);
    });
    items.push_back(item);
}

// Null for a piece of another category, and for one whose cell could not be made.
Node* DecorateCategoryWin::Cell(int furnitureId) const {
    auto found = std::ranges::find_if(items, [furnitureId](const DecorateMainItem& item) { return item.piece->id == furnitureId; });
    return found == items.end() ? nullptr : &*found->cell.transform;
}

// ---- What it shows

void DecorateCategoryWin::Refresh() {
    // The cells go first, because the apply button below copies its price and icon from the
    // selected cell.
    for (DecorateMainItem& item : items) Refresh(item);
    const FurnitureConfig* selected = tables->GetFurnitureById(selectFurnitureId);
    view.NameTextText->SetText(selected ? Text(selected->name) : "");
    auto tried = std::ranges::find(items, selectFurnitureId, [](const DecorateMainItem& item) { return item.piece->id; });
    // A piece that is owned, free or locked has no active buy button, so the apply button stays
    // green and shows no price.
    bool pays = tried != items.end() && tried->cell.BuyButtonTransform->Active();
    view.CostTransform->SetActive(pays);             // the button buys the piece as well
    view.ApplyButtonImage->SetSprite(pays ? "UICommon:button_gold" : "UICommon:button_green");
    if (!pays) return;
    view.CostIconImage->SetSprite(tried->cell.CurrencyImage->SpriteName());
    view.CostCountText->SetText(tried->cell.PriceText->Text());
}

void DecorateCategoryWin::Refresh(DecorateMainItem& item) {
    const FurnitureConfig& piece = *item.piece;
    DecorateUIMainCellView& cell = item.cell;
    bool owned = Model().IsBuyFurniture(piece.id), unlocked = Model().UnlockItem(piece);
    cell.ChosenTransform->SetActive(piece.id == selectFurnitureId);
    cell.PrestigeTransform->SetActive(unlocked && !owned && Model().IsAddPrestige(piece));
    cell.PrestigeCountText->SetText(std::to_string(piece.prestige));
    cell.LockTransform->SetActive(!unlocked && !owned);
    constexpr float middle = -89, abovePrice = -62;
    // Only an owned piece moves to the middle. A free or locked one stays at -62, like one with a
    // price.
    cell.FurnitureTransform->SetAnchored({0, owned ? middle : abovePrice});
    // The level is what remains after division by 1000: an unlockLevel of 2015 reads as 15.
    cell.LockWordText->SetText(Text("UI_Upgrade_UnlockLvl", piece.unlockLevel % 1000));

    // If a piece has several prices, the first of these counts.
    struct {
        int price;
        const char* icon;
    } prices[] = {{piece.advertising, "UICommon:icon_video"},
                  {piece.priceDiamond, "UICommon:icon_gem"},
                  {piece.priceBanknotes, "UICommon:icon_bill"}};
    // With advertising 0, priceDiamond 30 and priceBanknotes 500 this finds the 30 gems; with all
    // three at 0 it finds nothing and the piece is free. DecorateUIModel::Buy charges in the same
    // order, so the two have to change together.
    auto offer = std::ranges::find_if(prices, [](auto& each) { return each.price > 0; });
    bool free = offer == std::end(prices), video = offer == std::begin(prices), sold = unlocked && !owned;
    cell.GetButtonTransform->SetActive(sold && free);
    cell.BuyButtonTransform->SetActive(sold && !free);
    if (!sold || free) return;
    cell.CurrencyImage->SetSprite(offer->icon);
    // A price in videos shows the progress: 1/3 after the first of three.
    cell.PriceText->SetText(video ? fmt::format("{}/{}", Model().GetAdvertisingCount(piece.id), offer->price) : std::to_string(offer->price));
}

// Reports once per window that a video is offered, as soon as a cell with an active video price
// comes near the middle. After that needSend ends the loop at once.
void DecorateCategoryWin::Step() {
    const Screen& screen = Screen::Instance();
    Vec2 middle = screen.FromNode(Owner(), Owner().Rect().Center());
    for (const DecorateMainItem& item : items) {
        if (!needSend) return;
        if (item.piece->advertising <= 0 || !item.cell.BuyButtonTransform->Active()) continue;
        Vec2 away = screen.FromNode(*item.cell.transform, {}) - middle;
        // The distance counts in both directions. With a width of 800, a cell 399 away is near
        // enough and one 400 away is not.
        if (away.Length() >= Owner().Size().x / 2) continue;
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_Decorate");
        needSend = false;
    }
}

// ---- Trying, buying, applying

void DecorateCategoryWin::Select(const FurnitureConfig& piece) {
    // The selected piece returns here too, so OnBought can call Select after a purchase without
    // starting the preview again.
    if (piece.id == selectFurnitureId || !Model().UnlockItem(piece)) return;
    // Trying another piece gives up an Apply that still waits for payment, and its callback gets
    // false.
    if (applying != piece.id) EndApply();
    selectFurnitureId = piece.id;
    Model().Preview(piece);
    Sound::Instance().PlayEffect("sfx_dekorasi_kotakcentang");
    Refresh();
}

void DecorateCategoryWin::ClickItem(int furnitureId) {
    const FurnitureConfig* piece = tables->GetFurnitureById(furnitureId);
    if (!piece) return;
    // Taken before it is selected, so that the refresh in Select finds it owned and a later Apply
    // does not turn it down.
    if (DecorateUIModel::IsFree(*piece) && Model().UnlockItem(*piece)) Model().Take(*piece);
    Select(*piece);
}

void DecorateCategoryWin::Buy(const FurnitureConfig& piece) {
    auto declined = [this, &piece] {
        if (applying == piece.id) AnswerApply(piece, false);
    };
    // The answer comes in one of two ways: OnBought learns whether the piece is owned now, while
    // `declined` means that no video could be shown or the exchange was not paid. Only the latter
    // ends a waiting Apply.
    Model().Buy(piece, OwnedBy(*this, [this, &piece](bool owned) { OnBought(piece, owned); }), OwnedBy(*this, declined));
}

void DecorateCategoryWin::OnBought(const FurnitureConfig& piece, bool owned) {
    // False leaves `applying` set: if Apply ran short of gems, buying the piece afterwards still
    // completes it.
    if (owned) Select(piece);
    Refresh();
    // Has to be last, since AnswerApply closes the window.
    if (owned && applying == piece.id) AnswerApply(piece, true);
}

void DecorateCategoryWin::Apply(std::function<void(bool)> done) {
    // A second Apply ends the first, whose callback gets false before the new one is stored.
    EndApply();
    applyCallback = std::move(done);
    const FurnitureConfig* piece = tables->GetFurnitureById(selectFurnitureId);
    if (!piece) return EndApply();
    if (DecorateUIModel::IsFree(*piece) && !Model().IsBuyFurniture(piece->id)) return AnswerApply(*piece, false);   // the player has not taken it
    // Has to be set before Buy, which answers at once for a piece already owned; OnBought then
    // compares the id.
    applying = piece->id;
    Buy(*piece);
}

void DecorateCategoryWin::AnswerApply(const FurnitureConfig& piece, bool applied) {
    // Saved before Close below, which would otherwise bring back the old piece.
    if (applied) Model().Use(piece);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventChangeDecoration, fmt::format("[{{key:{},value:{}}}]", piece.name, piece.id),
                                   std::to_string(ClientMgr::Instance().CurrMapId()));
    // The callback may close the editor, so the list must go first.
    applying = -1;
    // Emptying applyCallback keeps the EndApply inside Close from answering false first. As a
    // local, `done` also outlasts the window.
    std::function<void(bool)> done = std::exchange(applyCallback, {});
    Close();
    if (done) done(applied);
}

void DecorateCategoryWin::EndApply() {
    applying = -1;
    // Taken out before it runs, so a callback that closes the window is not called a second time.
    if (auto done = std::exchange(applyCallback, {})) done(false);
}

// HidePage destroys this window's node, so it comes last, after the toggles are released and the
// saved furniture is back.
void DecorateCategoryWin::Close() {
    EndApply();
    Model().ResetDecorateCategory();
    Model().ResetSceneDisplay();
    if (parentWin) parentWin->HidePage();
}
