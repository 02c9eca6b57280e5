/*
 * Shows the older upgrade shop of one restaurant and leads from there to buying. Init builds the
 * UpgradeShopModel, makes a cell for each of its items and listens for RefreshUpgradeShopEvent,
 * which a purchase raises; the handler redraws the bought item, moves the recommendation and
 * starts the lessons again. Cells point at items that the model owns, so the model must outlive
 * them. Close clears the lesson flags that StartGuider sets, then goes on to the waiting level or
 * back to the world.
 */
#include "game/restaurant/oldupgrades/UpgradeCookerController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/restaurant/oldupgrades/UpgradeGuider.h"
#include "game/restaurant/oldupgrades/UpgradeUIController.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/Notice3Controller.h"

WINDOW(UpgradeCookerController, "Common/UpgradeCooker", "Map1/UpgradeCooker", "Map2/UpgradeCooker", "Map3/UpgradeCooker")

static std::string PathOf(int mapId) { return fmt::format("Map{}/UpgradeCooker", mapId); }

// The template is looked up with "UI/" in front, while OpenWindow gets the path without it:
// "UI/Map2/UpgradeCooker" against "Map2/UpgradeCooker".
bool UpgradeCookerController::HasShop(int mapId) { return Templates::Instance().Has("UI/" + PathOf(mapId)); }

bool UpgradeCookerController::Open(int mapId, int levelId) {
    auto open = [=](UpgradeCookerController& shop) { shop.Init(mapId, levelId); };
    return HasShop(mapId) && UIManager::Instance().OpenWindow<UpgradeCookerController>(PathOf(mapId), UIWindowType::Fixed, open);
}

void UpgradeCookerController::Init(int mapId, int levelId) {
    levelJumpTo = levelId;
    if (auto* money = Owner().GetBelow<TopUIController>())
        money->SetData({.placement = MonetizationIAPEventPlacement::PlacementUpgradeDiamondIndicator});
    upgradeShopModel = std::make_unique<UpgradeShopModel>(mapId);
    int number = 0;
    for (auto& item : upgradeShopModel->ShopItemList) {
        // Places are child nodes named "1", "2" and so on, counted in the order of ShopItemList. A
        // change in ShowPriority therefore moves items to other places.
        Node* place = view.ItemsTransform->Find(std::to_string(++number));   // one without a place of its own follows the others
        MakeCell(*item, place ? *place : *view.ItemsTransform);
    }
    ShowRecommended();
    // By the time this event arrives, Upgrade has saved the new level and refreshed the item, so
    // the cell only has to be drawn again.
    Keep(EventDispatcher::Listen([this](const RefreshUpgradeShopEvent& event) {
        for (const Cell& cell : allItems) {
            if (cell.item->ID != event.ItemId) continue;
            Refresh(cell);
            Sound::Instance().PlayEffect("sfx_upgrade_unlock");
            CommonUtils::DoScale(*cell.view.transform);
        }
        ShowRecommended();
        Run(StartGuider());
    }));
    if (const WorldMapConfig* map = WorldConfigManager::Instance().GetWorldMapConfig(mapId)) CommonUtils::PlayMusic(map->BGMUpgrade);
    Run(StartGuider());
}

// Back to where the player came from.
void UpgradeCookerController::Close() {
    // A second call during closing would start the change of scene again.
    if (!IsOpen() || IsClosing()) return;
    WorldGuideManager& guides = WorldGuideManager::Instance();
    guides.On_E_UpgradeCooker = guides.On_E_UpgradeTray = false;
    ClientMgr::Instance().IsBackFromUpgrade = true;
    // A level id of 0 or less means that no level was waiting.
    if (levelJumpTo > 0) SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = levelJumpTo});
    else ClientMgr::Instance().BeforeEnterWorld({});
}

// ---- The items

void UpgradeCookerController::MakeCell(UpgradeShopItemModel& item, Node& place) {
    Cell cell{{}, &item};
    if (!cell.view.Make(&place)) return;
    // The item may be captured by reference because the model holds each one in its own
    // unique_ptr, so its address stays the same.
    cell.view.Button->OnClick([this, &item] { OnClick(item); });
    allItems.push_back(cell);
    Refresh(cell);
    // Refresh has to come first: it draws the item as open to buy, and Unpack then covers it with
    // the box.
    if (item.ItemState == UpgradeShopItemState::WillUnlock) Unpack(cell);
}

// Draws one of three looks: a gift with a grey lock, the item with its price, or the item with a
// star when it is complete. WillUnlock counts as not locked here, so its price is already set
// behind the box.
void UpgradeCookerController::Refresh(const Cell& cell) {
    const UpgradeShopItemModel& item = *cell.item;
    bool locked = item.ItemState == UpgradeShopItemState::Locked;
    cell.view.CookerImage->SetSprite(locked ? "UICommon:icon_gift" : fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", item.Mapid, item.StaticData->Image));
    cell.view.StarTransform->SetActive(!locked && item.IsComplete());
    cell.view.StateTransform->SetActive(locked || !item.IsComplete());
    cell.view.StateImage->SetSprite(locked ? "UICommon:button_grey" : "UICommon:button_green");
    cell.view.StateIconImage->SetSprite(locked ? "UICommon:icon_lock" : CommonUtils::GetCurWorldCoinImage());
    cell.view.PriceText->SetText(locked ? "" : Utils::FormatNumber(item.CastCoin));
}

void UpgradeCookerController::ShowRecommended() {
    // Without a recommendation this is null, which equals no cell's item, so all marks are hidden.
    const UpgradeShopItemModel* best = upgradeShopModel->Recommended();
    for (const Cell& cell : allItems) cell.view.RecommendTransform->SetActive(cell.item == best);
}

void UpgradeCookerController::Unpack(const Cell& cell) {
    // Saved before the box opens, not after, so leaving the shop during the 1.5 seconds doesn't
    // bring the box back next time.
    cell.item->SaveIntroduced();
    cell.view.Button->SetInteractable(false);
    cell.view.BoxTransform->SetActive(true);
    cell.view.CookerTransform->SetActive(false);
    // Takes a copy of the view: `cell` is a local of MakeCell and is gone when this runs.
    auto open = [view = cell.view] {
        Sound::Instance().PlayEffect("sfx_upgrade_unlock");
        view.BoxTransform->SetActive(false);
        view.CookerTransform->SetActive(true);
        view.Button->SetInteractable(true);
        CommonUtils::DoScale(*view.transform);
    };
    Tween::After(1.5f, open).On(*cell.view.transform);
}

// Also serves as the callback of the lessons, so a guided tap does the same as a real one. A
// locked item only tells which level unlocks it.
void UpgradeCookerController::OnClick(UpgradeShopItemModel& item) {
    if (item.ItemState != UpgradeShopItemState::Locked) {
        UpgradeUIController::Open(UpgradeDetailModel(item, *upgradeShopModel->Tables));
        return;
    }
    Sound::Instance().PlayEffect("sfx_upgrade_locked");
    Notice3Controller::Open(item.UnlockLevelId, item.StaticData->Name);
}

// ---- Lessons: that upgrades help after a lost level, then the first grill, then the first tray

Routine UpgradeCookerController::StartGuider() {
    using enum GuideStepEnum;
    co_await NextFrame();
    WorldGuideManager& guides = WorldGuideManager::Instance();
    // The exchange clears the flag as it reads it, so this lesson is shown once and the others
    // wait for a later start.
    if (std::exchange(guides.On_E_Lost1101, false)) {
        guides.TryShowGuide({.step = E_Lost1101, .subStep = 2, .target = *view.transform, .callback = [] {}, .tutorialId = 9906, .hasCircle = true,
                             .showArrow = false, .radiusOffset = 5000});
        co_return;
    }
    if (upgradeShopModel->MapId != UpgradeGuider::MAP_ID) co_return;
    const UpgradeGuider& lessons = UpgradeGuider::Instance();
    // The grill comes first: the tray needs E_UpgradeCooker to be finished, so the two can't both
    // be true. CanShowSteakGrillGuider may save that step itself, when the grill is already
    // bought, which is why it runs before the tray is checked.
    bool cooker = !guides.IsFinished(E_UpgradeCooker) && lessons.CanShowSteakGrillGuider();
    bool tray = guides.IsFinished(E_UpgradeCooker) && !guides.IsFinished(E_UpgradeTray) && lessons.CanShowSteakPlateGuider();
    if (!cooker && !tray) co_return;
    int id = cooker ? UpgradeGuider::UPGRADE_COOKER_ID : UpgradeGuider::UPGRADE_TRAY_ID;
    auto cell = std::ranges::find(allItems, id, [](const Cell& each) { return each.item->ID; });
    // Leaves before the flags are set, so they don't announce a lesson that has no cell to point
    // at.
    if (cell == allItems.end()) co_return;
    guides.On_E_UpgradeCooker = cooker;
    guides.On_E_UpgradeTray = tray;
    std::function<void()> tap = [this, item = cell->item] { OnClick(*item); };
    WorldGuideData guide{.step = cooker ? E_UpgradeCooker : E_UpgradeTray,
                         .subStep = 2,
                         .target = *cell->view.transform,
                         .callback = tap,
                         .isSave = false};
    guide.hasCircle = true;
    guides.TryShowGuide(guide);
}
