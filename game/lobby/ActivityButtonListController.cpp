#include "game/lobby/ActivityButtonListController.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Template.h"
#include "game/downloads/DownloadFinishEvent.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/lobby/MainUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

void ActivityButtonListController::Created() {
    Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) { ReloadFromData(); }));
    Keep(EventDispatcher::Listen<SaleUpdateEvent>([this](const SaleUpdateEvent&) { ReloadFromData(); }));
    Keep(EventDispatcher::Listen<DownloadFinishEvent>([this](const DownloadFinishEvent&) { ReloadFromData(); }));
    Tween::Every(1, [this] { Update(); }).On(*this);
}

// The node that holds the buttons of this side; null if it isn't there.
static Node* ListOf(const ActivityButtonEntry& entry, Node& right, MainUIController* lobby) {
    return entry.side == ActivityButtonSide::Right ? &right : lobby && lobby->TaskObj ? lobby->TaskObj->Parent() : nullptr;
}

// Something new has arrived, so buttons that couldn't be made before may work now.
void ActivityButtonListController::ReloadFromData() {
    for (auto& [at, place] : places) place.failed = false;
    Update();
}

void ActivityButtonListController::Update() {
    const std::vector<ActivityButtonEntry>& entries = ActivityButtonEntry::All();
    const bool inLobby = SceneFsm::Instance().GetCurrSceneType() != SceneType::Activity;
    bool made = false;
    for (size_t kind = 0; kind < entries.size(); ++kind) {
        const ActivityButtonEntry& entry = entries[kind];
        size_t count = 0;
        if (inLobby || entry.order >= ActivityButtonEntry::FirstSale) Guarded("a button of the lobby", [&] { count = entry.count(); });
        for (size_t number = 0; number < count || places.contains({kind, number}); ++number) {
            Place& place = places[{kind, number}];
            if (number >= count && place.button) place.button->Owner().Destroy();
            if (number < count && !place.button && !place.failed) made |= Make(entry, number, place);
            if (place.button) Guarded("a button of the lobby", [&] { place.button->Refresh(); });
        }
    }
    if (made) Arrange();
}

// The order doesn't depend on what the buttons have to show, so that players find each where it was. The lobby itself arranges its left side.
void ActivityButtonListController::Arrange() {
    std::vector<Node*> seasons, offers, own;
    for (auto& [at, place] : places) {
        const ActivityButtonEntry& entry = ActivityButtonEntry::All()[at.first];
        auto& kin = entry.order < ActivityButtonEntry::FirstOffer ? seasons : offers;
        if (place.button && entry.side == ActivityButtonSide::Right) kin.push_back(&place.button->Owner());
    }
    for (Node* tile : Owner().Children())
        if (!std::ranges::count(seasons, tile) && !std::ranges::count(offers, tile)) own.push_back(tile);
    std::vector<Node*> all = std::move(seasons);
    for (const auto* more : {&own, &offers}) all.insert(all.end(), more->begin(), more->end());
    for (Node* tile : all) tile->SetIndex(INT_MAX);
}

// A button whose template is missing doesn't affect the others.
bool ActivityButtonListController::Make(const ActivityButtonEntry& entry, size_t number, Place& place) {
    Node* list = ListOf(entry, Owner(), MainUIController.Get());
    Node* node = list ? Templates::Instance().Make("UI/" + entry.path(), list) : nullptr;
    if (node) {
        place.button = entry.add(*node);
        place.button->Number = number;
    }
    place.failed = !node || !place.button->Bind();
    if (node && place.failed) node->Destroy();
    return !place.failed;
}

bool ActivityButtonListController::TryShowGuide() {
    return std::ranges::any_of(places, [](const auto& each) { return each.second.button && each.second.button->TryShowGuide(); });
}

CHECK_STEP(CheckActivityButtonGuide) {
    auto* lobby = MainUIController::Instance();
    return lobby && lobby->ActivityButtonListController && lobby->ActivityButtonListController->TryShowGuide();
}
