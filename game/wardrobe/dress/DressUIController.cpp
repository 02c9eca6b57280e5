#include "game/wardrobe/dress/DressUIController.h"

#include "engine/core/Scene.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/character/role/RoleManager.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/RestaurantView.h"
#include "game/restaurant/dining/Dining.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/CreateNameUIController.h"
#include "game/wardrobe/dress/DressRack.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/wardrobe/dress/DressingRoom.h"
#include "game/wardrobe/dress/LimitShopActivity.h"

WINDOW(DressUIController, "DressUI/DressUI")

static constexpr int apronPage = 12;                 // the page that the guide leads to

DressUIController* DressUIController::Open() {
    return UIManager::Instance().OpenWindow<DressUIController>("DressUI/DressUI", UIWindowType::Normal,
                                                                [](DressUIController& window) { window.AskName(); });
}

// The restaurant behind the shop needn't be drawn.
static void ShowRestaurant(bool shown) {
    if (auto* map = Scene::Instance().FindFirst<RestaurantView>()) map->Owner().SetShown(shown);
    if (shown) Dining::Instance().Resume();
    else Dining::Instance().Suspend();
}

void DressUIController::PrivateAwake() {
    Tween::After(0.25f, [this] {                     // when the shop has faded in
        if (!IsClosing()) ShowRestaurant(false);
    }).RealTime().On(*this);
    rack = view.RackView.transform->Get<DressRack>();
    rack->Begin(view.CharacterGroupView.RootTransform->Make("Figure").Add<Figure>(), RoleManager::Instance().mainRole()->Data());
    lookBefore = rack->Worn();
    Keep(rack->Changed.Add([this] {
        ShowName();
        Wear();
    }));
    // Clothes that come as a present, or from an earlier purchase, are put on at once. Without this the shop would offer them for sale.
    Keep(EventDispatcher::Listen([this](const RoleHeadChangeEvent&) {
        const RoleData now = RoleManager::Instance().mainRole()->Data();
        if (!rack->Worn().LooksLike(now)) rack->SetLook(now);
    }));
    view.SaveDressButtonButton->OnClick([this] {
        saveTapped = true;
        Wear();
        if (rack->OwnsAllShown()) {
            view.CharacterGroupView.transform->GetBelow<Figure>()->PlayOnce("success");
        } else {
            rack->ShakePrices();
            CommonUtils::ShowCommonWarning("UI_DressUI_not_own");
        }
    });

    struct { Toggle& tab; DressShopType shop; } tabs[] = {{*view.ShopToggleToggle, DressShopType::LimitShop},
                                                          {*view.ClothesToggleToggle, DressShopType::DressShop},
                                                          {*view.BodyToggleToggle, DressShopType::BodyShop}};
    for (auto& [tab, shop] : tabs)
        Keep(tab.Changed.Add([this, shop = shop](bool on) {
            if (!on) return;
            ChangeShop(shop);
            AskName();
        }));
    bool special = LimitShopActivity::Instance().IsActivityOpened(), guided = DressUIModel::Instance().ShowGuild();
    auto& [tab, shop] = tabs[special && !guided ? 0 : 1];
    tab.SetQuietly(true);
    ChangeShop(shop, guided ? apronPage : -1);
    Resized();
}

void DressUIController::Resized() {
    if (rack) FitDressingRoom(*view.MainTransform, view.CharacterGroupView);
}

void DressUIController::ChangeShop(DressShopType shop, int pageId) {
    rack->ShowShop(shop, pageId);
    ShowName();
    StandBeforeMirror(*view.CharacterGroupView.transform->FindBelow("Figure"), view.CharacterGroupView, shop == DressShopType::BodyShop);
}

// The player can put this off, and is asked again at the next tab.
void DressUIController::AskName() {
    if (PlayerSave().RoleData.RoleName->empty() && CreateNameUIController::Open())
        UIManager::Instance().WhenClosed("CreateRole/CreateNameUI", *this, [this] {
            ShowName();
            StartGuide();
        });
    else StartGuide();
}

// ---- Name and clothes

void DressUIController::ShowName() {
    Label& sign = *view.CharacterGroupView.NameTextText;
    const std::string& name = PlayerSave().RoleData.RoleName;
    if (!rack->LastName().empty()) sign.SetTerm(rack->LastName());
    else if (name.empty()) sign.SetTerm("Plot_NPC_Name_Chef");   // the name until the player has chosen one
    else sign.SetPlainText(name);
}

// Once the player has tapped "save", at each change: the game may end before they leave.
void DressUIController::Wear() {
    if (saveTapped) RoleManager::Instance().mainRole()->Wear(rack->Worn());
}

void DressUIController::ReportChanges() {
    if (!saveTapped) return;
    std::string changes;
    for (auto& [type, id] : rack->Worn().parts)
        if (const int* old = lookBefore.parts.Find(type); !old || *old != id)
            changes += fmt::format("{}{{key:{},value:{}}}", changes.empty() ? "" : ",", type, id);
    if (!changes.empty()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventChangeDress, "[" + changes + "]");
    SaveReport::Changed(Save::Upload);
    EventDispatcher::Raise(RoleHeadChangeEvent{});
}

void DressUIController::Close() {
    ShowRestaurant(true);                            // it is seen again while the shop fades out
    UIWindow::Close();
}

void DressUIController::OnCloseWindow(bool) {
    ShowRestaurant(true);
    LimitShopActivity::Instance().ResetLimitShopConfig();
    DressUIModel::Instance().ForgetClothes();
    if (UIManager::Instance().IsChangingScene()) return;   // to the title perhaps, with another save
    ReportChanges();
    if (inDressGuide) EventDispatcher::Raise(BackFromGuideEvent{GuideStepEnum::E_Open_Dress});
}

// ---- The guide: what the shop is, then an apron that the player owns, then a last word

static WorldGuideData Guide(int subStep, int text, Node& target, std::function<void()> next) {
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_Open_Dress;
    guide.subStep = subStep;
    guide.tutorialId = text;
    guide.target = target;
    guide.fullClick = true;
    guide.isSave = guide.showMask = guide.showArrow = false;
    guide.callback = std::move(next);
    return guide;
}

void DressUIController::StartGuide() {
    if (inDressGuide || !DressUIModel::Instance().ShowGuild()) return;
    inDressGuide = WorldGuideManager::Instance().TryShowGuide(Guide(2, 7002, *view.transform->Find("Wall"), [this] { ShowGuideItem(); }));
}

void DressUIController::ShowGuideItem() {
    int apron = rack->FindOwnedItem(apronPage);
    Node* icon = apron ? rack->IconOf(apron) : nullptr;
    if (!icon) return;   // the guide comes another time
    WorldGuideData guide = Guide(3, 7003, *icon, [this, apron] {
        rack->TryOn(apron);
        EndGuide();
    });
    guide.showMask = guide.showArrow = true;
    guide.callbackOutside = guide.callback;
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void DressUIController::EndGuide() {
    WorldGuideData guide = Guide(4, 7004, *view.transform->Find("Wall"), [] {});
    guide.isSave = true;
    WorldGuideManager::Instance().TryShowGuide(guide);
}
