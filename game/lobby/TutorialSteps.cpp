// Guides of the lobby and the world map: the first upgrades and levels, the way to the world, and what opens later.
#include "game/config/WorldConfigManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/lobby/UpgradePraise.h"
#include "game/lobby/worldmap/NewRestaurantController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/restaurant/ReputationInworldController.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/restaurant/oldupgrades/UpgradeCookerController.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/SpinController.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/world/ClientMgr.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"

using enum GuideStepEnum;

namespace {

MainUIController& Lobby() { return *MainUIController::Instance(); }
bool In(SceneType scene) { return SceneFsm::Instance().GetCurrSceneType() == scene; }
bool Done(GuideStepEnum step) { return WorldGuideManager::Instance().IsFinished(step); }
void Finish(GuideStepEnum step) { WorldGuideManager::Instance().SaveStep(step); }
bool InFirstRestaurant() { return In(SceneType::Game) && ClientMgr::Instance().CurrMapId() == 1; }
int NextLevel() { return ClientMgr::Instance().GetCurrLevelIdInCurMap(); }

// What the player is taught about, by the ids of the first restaurant's upgrades.
enum Lesson { Tray = 10, Decoration = 14, Cooker = 21, Drink = 22 };
// No guide for an upgrade that the player has, or that isn't for sale yet. While it is being delivered, the shop goes on with its lesson. The
// older shop has its own guides.
bool CanTeach(Lesson item) {
    const NewUpgradeShopItemModel* upgrade = NewUpgradeManager::Instance().GetModel(1).Find(item);
    return !UpgradeCookerController::HasShop(1) && upgrade && upgrade->Level <= 0 && (upgrade->Sending || upgrade->IsForSale());
}

CheckAnswer OpenUpgrades() {
    Lobby().OnClickUpgrade();
    return true;
}

}  // namespace

// ---- The world

// The player has won the first restaurant, but hasn't opened the next one.
static bool HasWonTheFirst() { return !ClientMgr::Instance().IsUnlock(2) && NextLevel() > 1020; }

// The keys of the next restaurant are complete.
CHECK_STEP(CheckUnlockMap) {
    ClientMgr& client = ClientMgr::Instance();
    const RestaurantModel* next = In(SceneType::Game) ? client.RestaurantToOpen() : nullptr;
    return next && next->StaticData->MapId == client.CurrMapId() + 1 && NewRestaurantController::Open(next->StaticData->MapId, true);
}

// The map's first restaurant if it has income to collect; otherwise null, and the guide comes on another visit.
static WorldPartController* RestaurantWithIncome() {
    const WorldController* world = WorldController::Instance();
    WorldPartController* first = world && !world->WorldPartControllers.empty() ? world->WorldPartControllers.front().Get() : nullptr;
    const ReputationModel* name = first && first->Reputation ? ReputationManager::Instance().GetModel(first->MapId) : nullptr;
    return name && name->Earns() && name->IdleLeft() <= 0 ? first : nullptr;
}

static bool ShowIncome(std::function<void()> next) {
    WorldPartController* first = RestaurantWithIncome();
    if (!first) return false;
    auto collect = [income = first->Reputation, next = std::move(next)] {
        if (income) income->Onclick();
        if (next) next();
    };
    return WorldGuideManager::Instance().TryShowGuide(
        {.step = E_UnlockWorld_2, .target = first->Reputation->ReputationButton(), .callback = collect, .tutorialId = 2003});
}

static void ShowWayBack() {
    WorldGuideManager::Instance().TryShowGuide({.step = E_UnlockWorld_3,
                                                .target = Lobby().DiningObj,
                                                .callback = [] { Lobby().OnClickDiningBtn(); },
                                                .tutorialId = 2004});
}

// Leads along the street to its end, where the keys are explained, back to the income of its first restaurant, and from the map to the
// player's own restaurant.
static CheckAnswer ShowWorld() {
    Finish(E_UnlockWorld);                           // the player has found the way
    if (ReputationModel* name = ReputationManager::Instance().GetModel(1)) name->EndIdleTime();
    WorldController::Instance()->ScrollMapController->GlideTo(1, 3);
    return CheckAnswer::After(3, [] {
        Ref<WorldController> map = WorldController::Instance();
        if (!map || map->WorldPartControllers.empty()) return false;
        WorldGuideData last{.step = E_UnlockWorld_1,
                            .target = map->WorldPartControllers.back()->Owner(),
                            .tutorialId = 2002,
                            .fullClick = true,
                            .showMask = false,
                            .showArrow = false};
        last.callback = [map] {
            if (!map) return;
            map->ScrollMapController->GlideTo(0, 2);
            BubbleCloseButtonController::Open(*map, [] {
                if (!ShowIncome(ShowWayBack)) ShowWayBack();
            }, 2.1f, false);
        };
        return WorldGuideManager::Instance().TryShowGuide(last);
    });
}

CHECK_STEP(CheckUnlockWorld) {
    ClientMgr& client = ClientMgr::Instance();
    bool won = HasWonTheFirst();
    if (In(SceneType::Game)) {
        if (won && !Done(E_UnlockWorld) && Lobby().WorldObj->Active())
            return CheckAnswer::Guide({.step = E_UnlockWorld, .target = Lobby().WorldObj, .callback = [] {
                Lobby().OnClickWorldBtn();
                ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideWholeBlock);
            }, .tutorialId = 2001});
        if (client.IsNewHere() && !Done(E_UnlockFirstMap_2))
            return CheckAnswer::Guide({.step = E_UnlockFirstMap_2, .target = Lobby().StartObj, .callback = [] { Lobby().StartGameWithGuide(); },
                                       .tutorialId = 2041,
                                       .isOval = true,   // a circle would include the lowest button of the right column
                                       .ArrowType = GuideArrowType::LeftArrow});
        return false;
    }
    const WorldController* map = WorldController::Instance();
    if (!map) return false;
    if (won && !Done(E_UnlockWorld_1)) return ShowWorld();
    int opened = CheckChain::Instance()->OpenAnimationMapId;
    WorldPartController* part = opened == -1 ? nullptr : map->Part(opened);
    Node* door = part ? part->Owner().Find("RenderNode") : nullptr;
    auto enter = [part = Ref<WorldPartController>(part)] {
        if (part) part->OnBtnEnter();
    };
    if (door && !Done(E_UnlockFirstMap_1))
        return CheckAnswer::Guide({.step = E_UnlockFirstMap_1, .target = door, .callback = enter, .tutorialId = 2031});
    if (Done(E_UnlockWorld_2) || !RestaurantWithIncome()) return false;
    map->ScrollMapController->GlideTo(0);            // the player may have left the map at its other end
    return CheckAnswer::After(0.6f, [] { return ShowIncome({}); });
}

// The keys of the map's last restaurant open no further door: they pay for the bus at the end of the map.
CHECK_STEP(CheckNewWorld) {
    ClientMgr& client = ClientMgr::Instance();
    bool opens = !Done(E_OpenNewWorld) && client.CurrWorldId() == 1 && client.WorldIdMax() <= 1 && WorldModel::Exists(2) &&
                 WorldModel::FareTo(2).CanPay();
    if (!opens) return false;
    if (In(SceneType::Game))
        return Lobby().WorldObj->Active() ? CheckAnswer::Guide({.step = E_OpenNewWorld, .subStep = 1, .target = Lobby().WorldObj,
                                                                .callback = [] { Lobby().OnClickWorldBtn(); }, .tutorialId = 2111, .isSave = false})
                                          : false;
    const WorldController* map = WorldController::Instance();
    Ref<WorldPartController> end = map ? map->LastPart() : nullptr;
    if (!end || !end->NextButton()) return false;
    map->ScrollMapController->GlideTo(1, 1);
    return CheckAnswer::After(1, [end] {
        auto leave = [end] {
            if (end) end->OnBtnNextWorld();
        };
        return end && WorldGuideManager::Instance().TryShowGuide({.step = E_OpenNewWorld, .subStep = 2, .target = end->NextButton(),
                                                                  .callback = leave, .tutorialId = 2121, .isSave = false});
    });
}

// ---- Guides that are started elsewhere: nothing opens before them
static CheckAnswer WaitFor(GuideStepEnum step) { return WorldGuideManager::Instance().CurrentStep() == step ? CheckAnswer::Rest() : false; }

CHECK_STEP(CheckRoundCompletedGuider) { return WaitFor(E_UnlockRound); }
CHECK_STEP(CheckHourlyBonusGuider) { return WaitFor(E_HourlyBonus); }
CHECK_STEP(CheckCollectFragGuider) { return WorldGuideManager::Instance().On_E_CollectFrag ? CheckAnswer::Rest() : false; }
CHECK_STEP(CheckReUnlockLvGuider) { return WaitFor(E_ReUnlockLv); }

// ---- The first upgrades, and the first levels

static CheckAnswer GuideToUpgrades(GuideStepEnum step, int tutorial, std::function<void()> then = [] { Lobby().OnClickUpgrade(); }) {
    return CheckAnswer::Guide({.step = step, .subStep = 1, .target = Lobby().UpgradeObj, .callback = std::move(then),
                               .tutorialId = tutorial, .isSave = false, .ArrowType = GuideArrowType::TopArrow});
}

// A hand taps on the button, without blocking the lobby.
static CheckAnswer HintAtStartButton() {
    return CheckAnswer::After(0.6f, [] {
        Lobby().StartGameSoftGuide();
        return CheckAnswer::Rest();
    });
}

CHECK_STEP(CheckNewUpgradeDrink) {
    if (!InFirstRestaurant()) return false;
    int next = NextLevel();
    if (next == 1002 && !Done(E_NewUpgradeDrink) && CanTeach(Drink)) return GuideToUpgrades(E_NewUpgradeDrink, 5001);
    if (next == 1003 && !(Done(E_NewUpgradeTray) && Done(E_NewUpgradeTray_0)) && CanTeach(Tray)) return GuideToUpgrades(E_NewUpgradeCommon, 5011);
    if (next == 1006 && !(Done(E_NewUpgradeCooker) && Done(E_NewUpgradeCooker_0)) && CanTeach(Cooker))
        return GuideToUpgrades(E_NewUpgradeCommon, 5021, [] {
            Lobby().OnClickUpgrade();
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideSecondVoziverw);
        });
    if (std::optional<WorldGuideData> praise = UpgradePraise::Next())        // if queued, it comes by itself after the delivery
        return UpdateCheckManager::Instance().IsQueued(UpdateCheckType::deliverGuide) ? CheckAnswer::Rest() : CheckAnswer::Guide(*praise);
    if (next == 1004 && !Done(E_ChooseLv))
        return CheckAnswer::Guide({.step = E_ChooseLv, .subStep = 2, .target = Lobby().StartObj, .callback = [] { Lobby().OnClickStart(); },
                                   .ArrowType = GuideArrowType::LeftArrow});

    const ClientMgr& client = ClientMgr::Instance();
    bool fresh = next == 1001 && client.FirstTimeIntoGame, chose = client.IsForceQuitGame || client.IsUpgradeFromFail || client.IsRetryFromFail;
    if (next > 1005 || fresh || chose) return false;
    return CheckAnswer::After(0.6f, [next] {
        Lobby().StartGameGuide(next > 1003);
        return WorldGuideManager::Instance().IsRunning();
    });
}

CHECK_STEP(CheckLevel8Upgrade) {
    bool taught = Done(E_NewUpgradeDecoration) && Done(E_NewUpgradeDecoration_0);
    return InFirstRestaurant() && NextLevel() == 1010 && !taught && CanTeach(Decoration) ? OpenUpgrades() : false;
}

CHECK_STEP(CheckNewUpgradeDecoration2) {
    if (UpgradePraise::AreLessonsOver() && UpdateCheckManager::Instance().IsQueued(UpdateCheckType::deliverGuide))
        return CheckAnswer::Rest();                  // the hand comes by itself after the delivery
    return UpgradePraise::EndLessons() ? HintAtStartButton() : false;
}

// ---- Upgrades for players who lose

// The holiday kitchen has none.
static bool OffersUpgrades() { return In(SceneType::Game) && !ClientMgr::Instance().IsMap99; }

// If the last three lost levels were the same one, and there is an upgrade to recommend.
CHECK_STEP(CheckOpenUpgrade) {
    ClientMgr& client = ClientMgr::Instance();
    std::vector<int>& failed = client.FailLevelID;
    if (!OffersUpgrades() || failed.size() < 3 || std::count(failed.end() - 3, failed.end(), failed.back()) < 3) return false;
    if (CommonUtils::GetRecommendCookerId(client.CurrMapId()) < 1) return false;
    failed.clear();
    return OpenUpgrades();
}

CHECK_STEP(CheckFailUpgrade) {
    auto& maps = PlayerSave().UpgradeData.MapUpgradeData;
    StorageCookUpgradeData* map = maps.Find(std::to_string(ClientMgr::Instance().CurrMapId()));
    if (!OffersUpgrades() || !map || !map->OpenUpgrade) return false;
    map->OpenUpgrade = false;
    return OpenUpgrades();
}

// ---- What opens later

// The head icon leads to the dress shop, where the guide goes on.
CHECK_STEP(CheckDressGuide) {
    if (!In(SceneType::Game) || !DressUIModel::Instance().ShowGuild()) return false;
    return CheckAnswer::Guide({.step = E_Open_Dress, .subStep = 1, .target = Lobby().mHeadIcon,
                               .callback = [] { DressUIModel::Instance().OpenShop(); }, .tutorialId = 7001, .isSave = false});
}

// The same for the furniture.
CHECK_STEP(CheckDecorateGuide) {
    if (!In(SceneType::Game) || !DecorateUIModel::Instance().ShowGuild()) return false;
    return CheckAnswer::After(0.6f, [] {
        DecorateUIModel::Instance().MoveTo();        // takes half a second
        return CheckAnswer::After(0.5f, [] {
            return WorldGuideManager::Instance().TryShowGuide({.step = E_Decorate_Flow, .subStep = 1, .target = Lobby().DressObj,
                                                               .callback = [] { Lobby().OnClickDressBtn(); }, .tutorialId = 11001, .isSave = false});
        });
    });
}

CHECK_STEP(CheckGuildGuider) {
    bool found = GuildModel::Instance().MayBeMember();       // without the guide
    if (found || !Lobby().UnionObj->ActiveInTree() || Done(E_GuildStart)) return false;
    return CheckAnswer::Guide({.step = E_GuildStart, .target = Lobby().UnionObj, .callback = [] { GuildHelper::Instance().EnterGuild(); }, .tutorialId = 6001});
}

// Points to the shop, which then leads the player to the wheel.
CHECK_STEP(CheckSpin) {
    if (!SpinController::IsNew()) return false;
    return CheckAnswer::Guide({.step = E_Spin, .subStep = 1, .target = Lobby().ShopObj, .callback = [] { Lobby().OnClickShopBtn(); },
                               .tutorialId = 15001, .isSave = false, .ArrowType = GuideArrowType::LeftArrow});
}

CHECK_STEP(CheckMap99Guide) {
    if (!In(SceneType::Game) || !Lobby().RovaObj->Active() || Done(E_Map99)) return false;
    Lobby().RovaObj->SetIndex(0);
    return CheckAnswer::Guide({.step = E_Map99, .target = Lobby().RovaObj, .callback = [] { Lobby().OnClickMap99(); }, .tutorialId = 16001,
                               .ArrowType = GuideArrowType::RightArrow});
}
