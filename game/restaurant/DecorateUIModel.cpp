/*
 * Runs the decoration editor: it finds the restaurant's nodes, keeps what the player owns and uses
 * in the save, and decides which pieces the hall shows. InitDecorate has to succeed first, since
 * it fills the tables, nodes and categories that the rest reads. A category's toggle leads through
 * OnToggle to the window's list, which comes back with Preview, Buy, Take and Use. Preview changes
 * only the scene, Take and Use only the save, and ResetSceneDisplay makes the scene match the save
 * again.
 */
#include "game/restaurant/DecorateUIModel.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Template.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/DebugFlags.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/DecorateUIController.h"
#include "game/restaurant/RestaurantView.h"
#include "game/restaurant/dining/Dining.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

// ---- The restaurant comes and goes

void DecorateUIModel::InitDecorate(int mapId, const std::string& mapRoot) {
    if (mapId <= 0) return Log::Error("Decorate ui map id:{}, error", mapId);
    // The same map with its root still in place is left alone, so its toggles do not get a second
    // handler. If the root is gone, the nodes are searched again.
    if (mapId == shownMapId && decorateRoot) return;
    // Clearing comes first and shownMapId is set only after the lookups, so a failure leaves it at
    // -1 and the next call tries again.
    Clear();
    mapRootName = mapRoot;
    mapRootNode = Scene::Instance().Find(mapRoot);
    // Without the map's own root, GameOut is looked for in the whole scene.
    decorateRoot = mapRootNode ? mapRootNode->FindBelow("GameOut") : Scene::Instance().Find("GameOut");
    if (!decorateRoot) return Log::Error("map id:{}, GameOut not found-->", mapId);
    tables = MapConfigManager::Instance().GetMapConfigSet(mapId);
    if (!tables) return Log::Error("Decorate map_cfg null-->{}", mapId);
    shownMapId = mapId;

    // Walks the tree with a stack and files each node below the root by its name. Names may
    // repeat, so each leads to a list; the root itself is not filed.
    std::vector<Node*> open{decorateRoot.Get()};
    while (!open.empty()) {
        Node* node = open.back();
        open.pop_back();
        for (Node* child : node->Children()) {
            nodesMap[child->Name()].push_back(child);
            open.push_back(child);
        }
    }
    // If a category's place is missing, the category cannot be changed in the editor, but is shown all the same.
    for (const FurnitureCategoryConfig& row : tables->GetAllCategoryFurniture()) {
        auto found = nodesMap.find(row.changeButton);
        // The list cannot be empty here, because so far only push_back has added names. Show may
        // add empty lists later.
        Node* anchor = found == nodesMap.end() ? nullptr : found->second.front().Get();
        Node* button = anchor ? anchor->Find("DecorateUIEnterButton") : nullptr;
        Toggle* toggle = button ? button->Get<Toggle>() : nullptr;
        // The seat is checked here once, and OnToggle relies on it without a test of its own.
        if (!toggle || !anchor->Find("DecorateSeat")) {
            Log::Error("FindMount change btn:{}", row.changeButton);
            continue;
        }
        // Hidden until OpenDecorate shows the categories.
        anchor->SetActive(false);
        decorateCategories.push_back({&row, anchor, toggle});
        // The handler keeps a copy of the entry, since a reference into decorateCategories could
        // break when the list grows.
        toggle->Changed.Add([this, category = decorateCategories.back()](bool on) {
            if (on) OnToggle(category);
            else if (uiController) uiController->ClosePage();   // a tap beside the list, where the button was
        }).Forever();
    }
    ResetSceneDisplay();
}

void DecorateUIModel::Clear() {
    shownMapId = -1;
    tables.reset();
    decorateRoot = mapRootNode = nullptr;
    nodesMap.clear();
    decorateCategories.clear();
    uiController = nullptr;
}

// GetOrAdd makes a record for a map that has none, so even a question such as IsBuyFurniture can
// add one to the save.
StorageFurnitureData& DecorateUIModel::SavedFurniture() const { return PlayerSave().MapFurniture.GetOrAdd(shownMapId); }

// ---- What is shown

void DecorateUIModel::Show(const FurnitureConfig& piece, bool effect) {
    // A name that is not in the hall gets an empty list here, which the next line catches.
    const std::vector<Ref<Node>>& own = nodesMap[piece.hungpoint];
    if (own.empty()) return;                         // only a newer version of the hall has it: what is shown there stays
    // The other pieces of the category are hidden before this one is shown, so a node that two
    // pieces share ends up visible.
    for (const FurnitureConfig* other : tables->GetCategoryFurniture(piece.id))
        if (other->id != piece.id)
            for (const Ref<Node>& node : nodesMap[other->hungpoint])
                if (node) node->SetActive(false);
    for (const Ref<Node>& node : own) {
        if (!node) continue;
        node->SetActive(true);
        // Sparkles and sound belong to a preview of a piece with effectType 0. Restoring the saved
        // furniture passes false and stays quiet.
        if (!effect || piece.effectType != 0) continue;
        // Goes through a copy of the children, so the loop does not depend on the tree staying
        // unchanged while sparkles are added.
        for (Node* part : std::vector(node->Children())) {
            if (Node* sparkle = Templates::Instance().Make("UI/Effect/New_Cook_TX", part)) {
                CommonUtils::SetParticleOrder(*sparkle);   // what stands on a new floor would cover it
                if (const Canvas* room = Canvas::Of(*part))         // a window that opens does cover it
                    for (Canvas* stars : sparkle->GetAllBelow<Canvas>()) stars->SetOrder(room->Order() + 1);
                Tween::After(3, [sparkle] { sparkle->Destroy(); }).On(*sparkle);
            }
            Sound::Instance().PlayEffect("sfx_dekorasi_change");
        }
    }
}

void DecorateUIModel::ShowDevices(bool showEffect, const std::vector<int>& furnitureIds) {
    if (!tables) return;
    // An unknown id is logged and skipped, and the others are still shown.
    for (int id : furnitureIds) {
        if (const FurnitureConfig* piece = tables->GetFurnitureById(id)) Show(*piece, showEffect);
        else Log::Error("ShowDevices, furniture id not found:{}", id);
    }
}

void DecorateUIModel::ResetSceneDisplay() {
    if (!tables) return;
    // A category without a saved piece is left as it is. TakeDefaults saves one for those that
    // have a standard piece.
    for (auto& [category, id] : SavedFurniture().CategoryFurniture)
        if (const FurnitureConfig* piece = tables->GetFurnitureById(id)) Show(*piece, false);
}

void DecorateUIModel::Preview(const FurnitureConfig& piece) { Show(piece, true); }

// ---- What the player owns

bool DecorateUIModel::IsBuyFurniture(int id) const { return SavedFurniture().Buys.Contains(id); }

// An unlockLevel below 1 sets no condition. Otherwise the current level's id has to reach it: 2015
// unlocks a piece that asks for 2015, but not one that asks for 2016.
bool DecorateUIModel::UnlockItem(const FurnitureConfig& piece) const {
    return piece.unlockLevel < 1 || ClientMgr::Instance().GetCurrLevelIdByMapId(shownMapId) >= piece.unlockLevel;
}

bool DecorateUIModel::IsAddPrestige(const FurnitureConfig& piece) const {
    // AddPrestige lists the pieces already counted, so this is true only while there are points
    // still to gain.
    return piece.prestige > 0 && !SavedFurniture().AddPrestige.Contains(piece.id);
}

// Gives -1 if nothing is saved; TakeDefaults takes anything below 0 as no choice.
int DecorateUIModel::InUse(const std::string& categoryName) const { return SavedFurniture().CategoryFurniture.Get(categoryName, -1); }

int DecorateUIModel::GetAdvertisingCount(int id) const {
    for (StorageFurniture* each : SavedFurniture().Advertising)
        if (each->FurnitureId == id) return each->Advertising;
    return 0;
}

// Takes the map's id, since the player may have left the restaurant after paying.
void DecorateUIModel::AddOwned(int mapId, const FurnitureConfig& piece) {
    StorageFurnitureData& room = PlayerSave().MapFurniture.GetOrAdd(mapId);
    // Both lists are searched first, so adding a piece twice changes nothing.
    if (!room.Buys.Contains(piece.id)) room.Buys.Add(piece.id);
    if (!room.AddPrestige.Contains(piece.id)) room.AddPrestige.Add(piece.id);
}

// One price is enough to make the sum positive: 0, 0 and 500 give 500, which is not free.
bool DecorateUIModel::IsFree(const FurnitureConfig& piece) { return piece.advertising + piece.priceDiamond + piece.priceBanknotes <= 0; }
// Checks neither price nor level. Callers decide that the piece may be had.
void DecorateUIModel::Take(const FurnitureConfig& piece) { AddOwned(shownMapId, piece); }
// There is one entry per category, so this replaces the piece used before. The scene does not
// change.
void DecorateUIModel::Use(const FurnitureConfig& piece) { SavedFurniture().CategoryFurniture.Set(piece.categoryName, piece.id); }

// Answers through `done` at once, unless a video or an exchange has to run first. `done(false)`
// means that the piece is not owned yet and can still be bought; `declined` means that this
// attempt is over.
void DecorateUIModel::Buy(const FurnitureConfig& piece, std::function<void(bool)> done, std::function<void()> declined) {
    // Comes first, so that Apply can send an owned piece through here without paying again.
    if (IsBuyFurniture(piece.id)) return done(true);
    if (!UnlockItem(piece) || IsFree(piece)) return done(false);
    if (piece.advertising > 0) return Watch(piece, std::move(done), declined);

    const ItemChangeReasonArgs reason{ItemChangeReason::ItemChangeBuyDecoration, std::to_string(piece.id)};
    bool gems = piece.priceDiamond > 0;
    // The condition itself takes the payment, so success has to be followed by AddOwned.
    if (gems ? DiamondModel::Instance().CostDiamond(piece.priceDiamond, reason)
             : BillModel::Instance().CostBill(piece.priceBanknotes, reason)) {
        AddOwned(shownMapId, piece);
        return done(true);
    }
    // Too few gems open the store, and the answer is false without waiting for it. The player has
    // to buy the piece again afterwards.
    if (gems) {
        StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase, {});
        return done(false);
    }
    ResourceAbsentUIModel& exchange = ResourceAbsentUIModel::Instance();
    if (!exchange.CanTransition({ResourceAbsentUIModel::gBillRewardId})) {
        Log::Error("BillBuy, not can transition");
        return done(false);
    }
    // The row is copied, because Clear can release the tables before the answer comes.
    exchange.OpenAbsentTransition(ResourceAbsentUIModel::gBillRewardId, piece.priceBanknotes,
                                  [map = shownMapId, piece, done = std::move(done), declined = std::move(declined)](bool paid) {
                                      if (!paid) return declined();
                                      // CostBill is not called here: an answer of true counts as
                                      // the price paid.
                                      AddOwned(map, piece);
                                      done(true);
                                  });
}

void DecorateUIModel::Watch(const FurnitureConfig& piece, std::function<void(bool)> done, const std::function<void()>& declined) {
    constexpr auto position = RewardedVideoPositionEnum::E_Decorate;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_Decorate");
    AdLogicManager::Instance().ShouldShowRV(position, true);   // tells analytics why, if there is none
    bool shown = AdLogicManager::Instance().TryShowRewardedVideo(position, [map = shownMapId, piece, done = std::move(done)](bool watched) {
        // A video that is broken off adds nothing to the count.
        if (!watched) return done(false);
        auto& videos = PlayerSave().MapFurniture.GetOrAdd(map).Advertising;
        auto found = std::ranges::find_if(videos, [&piece](StorageFurniture* each) { return each->FurnitureId == piece.id; });
        // The record is made with the first video watched, and later ones raise its count.
        StorageFurniture& record = found == videos.end() ? videos.Add() : **found;
        record.FurnitureId = piece.id;
        ++record.Advertising;
        AdLogicManager::ReportReward(position, {.data1 = std::to_string(piece.id)});
        // With a price of three videos, the first two answer false and the third gives the piece.
        bool enough = record.Advertising >= piece.advertising;
        if (enough) AddOwned(map, piece);
        done(enough);
    });
    // By now `done` has been moved into the video's callback, so a video that could not be shown
    // is answered through `declined`.
    if (!shown) declined();
}

// What has been there from the beginning belongs to the player, and all that they own counts for the reputation.
void DecorateUIModel::TakeDefaults() {
    for (const DecorateCategory& category : decorateCategories) {
        // A category with a saved piece is skipped, so a standard piece never replaces the
        // player's choice.
        if (InUse(category.row->categoryName) >= 0) continue;
        const auto pieces = tables->GetFurnitureByCategory(category.row->categoryName);
        auto standard = std::ranges::find(pieces, 1, &FurnitureConfig::defaultpoint);
        // Without a row whose defaultpoint is 1, the category stays without a saved piece.
        if (standard == pieces.end()) continue;
        Take(**standard);
        Use(**standard);
    }
    StorageFurnitureData& room = SavedFurniture();
    for (int id : room.Buys)
        if (!room.AddPrestige.Contains(id)) room.AddPrestige.Add(id);
}

// ---- The editor

bool DecorateUIModel::OpenDecorate(int mapId) {
    // A negative id stands for the restaurant the player is in.
    if (mapId < 0) mapId = ClientMgr::Instance().CurrGameOutId();
    // Clear leaves mapRootName alone, so the root's name from the last InitDecorate can be used
    // again here.
    InitDecorate(mapId, std::string(mapRootName));
    // InitDecorate returns no result. An empty list means that it failed or that no category has a
    // place for its button.
    if (decorateCategories.empty()) return false;
    uiController = DecorateUIController::Open();
    if (!uiController) return false;
    // While the player looks around. Otherwise a new piece would leave a gap until its picture has been read.
    Atlases::Instance().Load(fmt::format("Map{}GameAtlas/Furniture", mapId));
    // Has to follow InitDecorate, which finds the categories, and come before a preview, so that
    // there is a saved piece to go back to.
    TakeDefaults();
    MoveTo();
    ShowPeople(false);
    ShowDecorateCategory(true);
    // Comes last, since the guide points at a category's button, which has to be on show by then.
    StartGuide();
    return true;
}

void DecorateUIModel::CloseDecorate() {
    // Cleared first, so that a toggle or a guide step that still comes finds no window and stops.
    uiController = nullptr;
    StopAll();
    ResetDecorateCategory();
    // Has to follow ResetDecorateCategory, which shows the buttons again.
    ShowDecorateCategory(false);
    ResetSceneDisplay();
    ShowPeople(true);
}

// Guests and the chef would stand in front of the furniture.
void DecorateUIModel::ShowPeople(bool show) {
    Dining& hall = Dining::Instance();
    if (show) hall.Resume();
    else hall.Suspend();
    if (Node* host = decorateRoot ? decorateRoot->Find("Host") : nullptr) host->SetShown(show);
}

void DecorateUIModel::MoveTo(std::function<void()> done) {
    RestaurantView* view = mapRootNode ? mapRootNode->Get<RestaurantView>() : nullptr;
    // If there is nothing to scroll, `done` runs at once, so a caller is not left waiting.
    if (view && decorateRoot && decorateRoot->Find("ScreenPosition")) view->ScrollTo(0.15f, true, std::move(done));
    else if (done) done();
}

void DecorateUIModel::ShowDecorateCategory(bool show, const DecorateCategory* except) {
    for (const DecorateCategory& category : decorateCategories) {
        // Compares the rows and not the entries' addresses, because the toggles' handlers hold
        // copies of the entries.
        if (!category.anchor || (except && category.row == except->row)) continue;
        if (show) CommonUtils::TweenOpen(category.button->Owner());
        category.anchor->SetActive(show);
    }
}

void DecorateUIModel::OnToggle(const DecorateCategory& category) {
    // Without an open window a toggle changes nothing.
    if (!uiController || !category.anchor) return;
    MoveTo();
    // The tapped category's anchor has to stay active, since the list is placed on the seat below
    // it.
    ShowDecorateCategory(false, &category);
    uiController->ShowPage(*category.row, *category.anchor->Find("DecorateSeat"));
    Sound::Instance().PlayEffect("sfx_dekorasi_changebutton");
}

void DecorateUIModel::OpenPage(int pageId) {
    auto category = std::ranges::find(decorateCategories, pageId, [](const DecorateCategory& each) { return each.row->id; });
    if (category == decorateCategories.end() || !category->anchor) return;
    // Releases the old category's toggle and shows the new one's anchor, which was hidden while
    // another list was open.
    ResetDecorateCategory();
    ResetSceneDisplay();                             // ends the preview
    // Raises the toggle's handler, so the page opens through OnToggle just as after a tap.
    category->button->Set(true);
}

void DecorateUIModel::ResetDecorateCategory() {
    // Quietly, or a toggle that goes off would call ClosePage, and the list's Close would lead
    // back here.
    for (const DecorateCategory& category : decorateCategories)
        if (category.button) category.button->SetQuietly(false);
    ShowDecorateCategory(true);
}

// ---- The first time

const FurnitureConfig* DecorateUIModel::Gift() const {
    // Finds the first free piece that is not standard, in a category whose button exists. If there
    // is none, the result is null and the guide does not start.
    for (const DecorateCategory& category : decorateCategories)
        for (const FurnitureConfig* piece : tables->GetFurnitureByCategory(category.row->categoryName))
            if (IsFree(*piece) && category.anchor && !piece->defaultpoint) return piece;
    return nullptr;
}

bool DecorateUIModel::ShowGuild() const {
    bool now = DebugFlags::Current().AllFeatures || (CommonUtils::IsOpenFrom(1013) && !CommonUtils::IsOpenAfter(1013));
    // Gift is part of the test, so StartGuide can use its result without asking again.
    return now && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Decorate_Flow) && Gift();
}

static WorldGuideData Guide(int subStep, Node* target, int tutorialId, std::function<void()> callback) {
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_Decorate_Flow;
    guide.subStep = subStep;
    guide.target = target;
    guide.tutorialId = tutorialId;
    guide.isSave = false;
    guide.callback = std::move(callback);
    return guide;
}

void DecorateUIModel::StartGuide() {
    if (!ShowGuild()) return;
    // Gift found its piece by the name of one of these categories, so the search has a match.
    auto category = std::ranges::find_if(decorateCategories, [gift = Gift()](auto& each) { return each.row->categoryName == gift->categoryName; });
    WorldGuideManager::Instance().TryShowGuide(Guide(2, &category->button->Owner(), 11002, [this, button = category->button] {
        if (!button) return;
        // Opens the list through OnToggle, and PointAtPiece then looks for the gift's cell in it.
        button->Set(true);
        Run(PointAtPiece());
    }));
}

Routine DecorateUIModel::PointAtPiece() {
    co_await Seconds(0.1f);
    // The window or its list may have closed during the wait, so both the gift and its cell are
    // looked up afresh.
    const FurnitureConfig* gift = Gift();
    Node* cell = uiController && gift ? uiController->Cell(gift->id) : nullptr;
    if (!cell) co_return;
    // Keeps the id and not the row, which may be released before the player taps.
    std::function<void()> tapped = [this, id = gift->id] {
        if (!uiController) return;
        uiController->ClickItem(id);
        PointAtApply();
    };
    WorldGuideData guide = Guide(3, cell, 11003, tapped);
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void DecorateUIModel::PointAtApply() {
    // Needs an open window: the callback in PointAtPiece tests uiController before it calls this.
    WorldGuideManager::Instance().TryShowGuide(Guide(4, uiController->ApplyObject(), 11003, [this] {
        if (!uiController) return;
        // The answer is false if the list closes or the player tries another piece before paying.
        // The guide then goes no further.
        uiController->ManualApply([this](bool applied) {
            if (applied) PointAtLobby();
        });
    }));
}

void DecorateUIModel::PointAtLobby() {
    // By now AnswerApply has saved the piece and closed the list, so closing the window leaves the
    // new piece in the hall.
    if (uiController) uiController->CloseWindowWithinUIMgr();
    EventDispatcher::Raise(BackFromGuideEvent{GuideStepEnum::E_Decorate_Flow});
}
