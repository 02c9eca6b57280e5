/*
 * Opens the editor's window and holds at most one category list, built from a template under a
 * seat in the scene. The model calls ShowPage when a category's toggle goes on, and the list calls
 * HidePage when it closes. The methods for the guide pass on to the list and give null or do
 * nothing without one, except ManualApply, which answers false.
 */
#include "game/restaurant/DecorateUIController.h"

#include "engine/ui/Template.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/ReputationManager.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(DecorateUIController, DecorateUIController::Path)

// A Fixed window does not count as covering the restaurant, where the guide points at things.
DecorateUIController* DecorateUIController::Open() { return UIManager::Instance().OpenWindow<DecorateUIController>(Path, UIWindowType::Fixed); }

Node* DecorateUIController::BackKeyButton() const {
    // The back key closes an open list first, and the window only when there is none.
    return decorateCategoryWin ? decorateCategoryWin->Owner().FindBelow("CloseButton") : UIWindow::BackKeyButton();
}

void DecorateUIController::PrivateAwake() { ShowTopUI(false); }
void DecorateUIController::ShowTopUI(bool show) { view.TopUIView.transform->SetActive(show); }

// The lobby comes back, and shows how the furniture has changed the restaurant's reputation.
void DecorateUIController::OnCloseWindow(bool) {
    HidePage();
    DecorateUIModel::Instance().CloseDecorate();
    if (!UIManager::Instance().IsChangingScene()) ReputationManager::Instance().OnChange();
}

// ---- A category's list

void DecorateUIController::ShowPage(const FurnitureCategoryConfig& category, Node& seat) {
    // Also hides the currencies, so they stay hidden if the new list cannot be made.
    HidePage();
    Node* list = Templates::Instance().Make("UI/DecorateUI/DecorateWindowUI", &seat);
    if (!list) return;
    decorateCategoryWin = list->Add<DecorateCategoryWin>();
    decorateCategoryWin->Init(*this, category);
    CommonUtils::TweenOpen(*list);
    ShowTopUI(true);
}

void DecorateUIController::HidePage() {
    // Neither answers a waiting Apply nor ends the preview. ClosePage does both through the list's
    // Close, which then comes back here.
    if (decorateCategoryWin) decorateCategoryWin->Owner().Destroy();
    ShowTopUI(false);
}

void DecorateUIController::ClosePage() {
    if (decorateCategoryWin) decorateCategoryWin->Close();
}

Node* DecorateUIController::Cell(int furnitureId) const { return decorateCategoryWin ? decorateCategoryWin->Cell(furnitureId) : nullptr; }

void DecorateUIController::ClickItem(int furnitureId) {
    if (decorateCategoryWin) decorateCategoryWin->ClickItem(furnitureId);
}

Node* DecorateUIController::ApplyObject() const { return decorateCategoryWin ? &decorateCategoryWin->ApplyButton() : nullptr; }

void DecorateUIController::ManualApply(std::function<void(bool)> done) {
    // Without a list `done` is called directly, so here it must not be empty.
    if (decorateCategoryWin) decorateCategoryWin->Apply(std::move(done));
    else done(false);
}
