/*
 * Lets a new player choose between two looks and hands the choice to CreateRoleUIModel. The cards'
 * toggles lead to Select, which keeps the chosen RoleData and dresses the large figure from it.
 * The button, a save that arrives late and the closing of the window all end in the model's
 * CreateRole with that same choice.
 */
#include "game/character/create/CreateRoleUIController.h"

#include "engine/core/Random.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "game/character/create/CreateRoleUIModel.h"
#include "game/character/doll/DollManager.h"
#include "game/character/dress/DressingRoom.h"
#include "game/character/role/RoleManager.h"
#include "game/ui/windows/UIManager.h"

WINDOW(CreateRoleUIController, "CreateRole/CreateRoleUI")

CreateRoleUIController* CreateRoleUIController::Open() {
    return UIManager::Instance().OpenWindow<CreateRoleUIController>("CreateRole/CreateRoleUI", UIWindowType::Normal);
}

void CreateRoleUIController::PrivateAwake() {
    Gender first = Random::Instance().Between(0, 1) ? Gender::Female : Gender::Male;
    figure = view.CharacterGroupView.RootTransform->Make("Figure").Add<Figure>();
    // A greeting plays once and then gives way to idle. Looping entries are skipped, so idle
    // doesn't restart itself.
    Keep(figure->PlayCompleted.Add([this](const FigureEntry& played) {
        if (!played.loop) figure->Play("idle");
    }));
    ShowCard(view.FemaleToggleView, Gender::Female);
    ShowCard(view.MaleToggleView, Gender::Male);
    (first == Gender::Male ? view.MaleToggleView : view.FemaleToggleView).Toggle->SetQuietly(true);
    // The toggle was set quietly, so the first choice is made by hand, without a greeting. It also
    // fills chosen before the button can send it.
    Select(first, false);
    Resized();
    view.NextButtonButton->OnClick([this] { CreateRoleUIModel::Instance().CreateRole(chosen); });
}

void CreateRoleUIController::Resized() {
    if (figure) FitDressingRoom(*view.SelectSexTransform, view.CharacterGroupView);
}

void CreateRoleUIController::ShowCard(const RoleCardView& card, Gender gender) {
    card.CharacterRootTransform->AddChild(RoleManager::MakeFigure(RoleData::New(gender)));
    Keep(card.Toggle->Changed.Add([this, gender](bool on) {
        // Changed also reports the card that is switched off; only the one switched on counts.
        if (on) Select(gender, true);
    }));
}

void CreateRoleUIController::Select(Gender gender, bool greets) {
    chosen = RoleData::New(gender);
    DollManager::GenerateDoll(*figure, chosen);
    if (greets) figure->PlayOnce("start");
    else figure->Play("idle");
}

// The save may have been replaced by one with a character, when the server answers late.
void CreateRoleUIController::Step() {
    auto& model = CreateRoleUIModel::Instance();
    // CreateRole writes nothing in this case, but those who wait get their answer.
    if (model.IsWaiting() && model.IsCreated()) model.CreateRole(chosen);
}

// Whoever closes it, there is a way on: the title behind it waits for the answer.
void CreateRoleUIController::OnCloseWindow(bool) {
    auto& model = CreateRoleUIModel::Instance();
    // Not during a change of scene: leaving the title clears all windows, and that must not create
    // a character which the player hasn't confirmed.
    if (model.IsWaiting() && !UIManager::Instance().IsChangingScene()) model.CreateRole(chosen);
}
