#include "game/wardrobe/create/CreateRoleUIController.h"

#include "engine/core/Random.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/DollTables.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/AccountManager.h"
#include "game/net/GMCommonConfigManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/CreateRoleUIModel.h"
#include "game/wardrobe/create/RoleNameForm.h"
#include "game/wardrobe/dress/DressRack.h"
#include "game/wardrobe/dress/DressingRoom.h"
#include "platform/SocialAccess.h"

WINDOW(CreateRoleUIController, "CreateRole/CreateRoleUI")

CreateRoleUIController* CreateRoleUIController::Open() {
    return UIManager::Instance().OpenWindow<CreateRoleUIController>("CreateRole/CreateRoleUI", UIWindowType::Normal);
}

void CreateRoleUIController::PrivateAwake() {
    figure = view.CharacterGroupView.RootTransform->Make("Figure").Add<Figure>();
    Keep(figure->PlayCompleted.Add([this](const FigureEntry& played) {
        if (!played.loop) figure->Play("idle");
    }));
    Gender first = Random::Instance().Between(0, 1) ? Gender::Female : Gender::Male;
    ShowCard(view.FemaleToggleView, Gender::Female);
    ShowCard(view.MaleToggleView, Gender::Male);
    (first == Gender::Male ? view.MaleToggleView : view.FemaleToggleView).Toggle->SetQuietly(true);
    Select(first);
    view.NextButtonButton->OnClick([this] {
        if (GMCommonConfigManager::Instance().GetBool("createRoleInThreePages", false)) SwitchNext();
        else CreateRoleUIModel::Instance().CreateRole(chosen);
    });

    // On a new device, players can sign in here without creating a character first.
    const std::function<void()>& signIn = CreateRoleUIModel::Instance().SignIn;
    view.SignInButtonTransform->SetActive(signIn && SocialAccess::Instance().Supported() && !AccountManager::Instance().HasBindFacebook());
    view.SignInButtonButton->OnClick(signIn);
    view.ReturnButtonButton->OnClick([this] { SwitchPrev(); });
    view.RandomButtonButton->OnClick([this] {
        view.RackView.transform->Get<DressRack>()->Randomize();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideClickRandomAppearance);
    });
    view.LookButton->OnClick([this] {
        SwitchNext();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideCompleteCreation);
    });

    RoleNameForm& form = *view.FormView.transform->Get<RoleNameForm>();
    Keep(form.Cancelled.Add([this] { SwitchPrev(); }));
    Keep(form.Named.Add([this](const std::string& name) { CreateRoleUIModel::Instance().CreateRole(chosen, name); }));
    Resized();
}

void CreateRoleUIController::Resized() {
    if (!figure) return;
    for (Node* left : {&*view.SelectSexTransform, &*view.MainTransform, &*view.SelectNameTransform}) FitDressingRoom(*left, view.CharacterGroupView);
}

void CreateRoleUIController::ShowPage(int number) {
    Node* pages[] = {&*view.SelectSexTransform, &*view.SelectAppearanceTransform, &*view.SelectNameTransform};
    if (number < 0 || number >= static_cast<int>(std::size(pages))) return;
    if (page == 1) chosen = view.RackView.transform->Get<DressRack>()->Worn();   // the player may come back to this page
    pages[page]->SetActive(false);
    page = number;
    pages[page]->SetActive(true);
    StandBeforeMirror(figure->Owner(), view.CharacterGroupView, page == 1);
    if (page == 0) figure->PlayOnce("start");
    if (page == 1) BeginLook();
    if (page == 2) view.FormView.transform->Get<RoleNameForm>()->Begin(static_cast<Gender>(chosen.gender));
}

// ---- Man or woman

void CreateRoleUIController::ShowCard(const RoleCardView& card, Gender gender) {
    card.CharacterRootTransform->AddChild(RoleManager::MakeFigure(RoleData::New(gender)));
    Keep(card.Toggle->Changed.Add([this, gender](bool on) {
        if (on) Select(gender);
    }));
}

void CreateRoleUIController::Select(Gender gender) {
    chosen = RoleData::New(gender);
    DollManager::GenerateDoll(*figure, chosen);
    figure->PlayOnce("start");
}

// ---- Looks

void CreateRoleUIController::BeginLook() {
    DressRack& rack = *view.RackView.transform->Get<DressRack>();
    rack.Begin(*figure, chosen, [](const DressShopConfig& goods) { return goods.banknote == 0 && goods.diamond == 0; });
    rack.ShowShop(DressShopType::BodyShop);
    ExplainLook();
}

void CreateRoleUIController::ExplainLook() {
    Ref<Node> color = view.RackView.transform->Get<DressRack>()->FirstColor();
    WorldGuideData look;
    look.step = GuideStepEnum::E_Select_Appearance;
    look.tutorialId = 1001;
    look.target = *view.transform->Find("Wall");
    look.fullClick = true;
    look.showMask = look.showArrow = false;
    look.autoClickTime = 30;
    look.callback = [color] {
        WorldGuideData tint;
        tint.step = GuideStepEnum::E_Select_Color;
        tint.tutorialId = 1002;
        tint.target = color;
        tint.fullClick = true;
        tint.autoClickTime = 30;
        tint.callback = [color] {
            if (color) color->Get<Button>()->Clicked();
        };
        WorldGuideManager::Instance().TryShowGuide(tint);
    };
    WorldGuideManager::Instance().TryShowGuide(look);
}

// ---- Other ways out

// If the server answers late, the save may have been replaced by one that has a character.
void CreateRoleUIController::Step() {
    auto& model = CreateRoleUIModel::Instance();
    if (model.IsWaiting() && model.IsCreated()) model.CreateRole(chosen);
    else if (AccountManager::Instance().HasBindFacebook()) view.SignInButtonTransform->SetActive(false);   // the account has no character
}

// The title screen behind this window waits for an answer, so there must be one even if something else closes the window.
void CreateRoleUIController::OnCloseWindow(bool) {
    auto& model = CreateRoleUIModel::Instance();
    if (model.IsWaiting() && !UIManager::Instance().IsChangingScene()) model.CreateRole(chosen);
}
