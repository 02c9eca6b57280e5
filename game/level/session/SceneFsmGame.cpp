#include "game/level/session/SceneFsmGame.h"

#include "engine/motion/Animations.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "game/config/ItemTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/GameDay.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GameSoftGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/offers/BoostRecommendModel.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/roles/MasterTalkManager.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelBoosts.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/story/PlotManager.h"
#include "game/level/windows/GameFailMaskController.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelVictoryModel.h"
#include "game/level/windows/ReviveUIController.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/dining/Dining.h"
#include "game/save/StorageMaps.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/HidesScene.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

SceneFsmGame::SceneFsmGame() = default;
SceneFsmGame::~SceneFsmGame() = default;

// ---- The restaurant

void SceneFsmGame::Enter(SceneParm parm) {
    EnterGameParm& game = std::get<EnterGameParm>(parm);
    ClientMgr::Instance().IsLastLevelSuccess = ClientMgr::Instance().IsDoubleCoin = false;
    Init(game);
    GuildLeagueModel::Instance().GetBaseInfo();
}

// A restaurant without a kitchen gets that of another one, below its own ceiling.
static Node& FindKitchen(Node& restaurant) {
    if (Node* own = restaurant.Find("GameIn")) return *own;
    const ClientMgr& client = ClientMgr::Instance();
    Node* lent = Templates::Instance().Make(fmt::format("UI/Map{}/GameIn{}", client.CurrGameInId(), client.CurrGameOutId()), &restaurant);
    if (!lent) throw std::runtime_error("the restaurant has no kitchen");
    lent->SetName("GameIn");
    if (const Node* ceiling = restaurant.Find("Ceiling")) lent->SetIndex(ceiling->Index());
    return *lent;
}

void SceneFsmGame::Init(EnterGameParm& parm) {
    ActivityModel::Instance().TryPullActivityRes();
    CommonSaleModel::Instance().TryPullBundleRes();
    SpecialOfferSaleModel::Instance().TryPullBundleRes();
    AvatarConfig::Instance().ResetRandomNames();
    gameSpeedRatio = 1;
    state = State::Resting;
    SceneTotalElapseTime = AdditionalTime = 0;

    lvCollection = parm.LevelCollection;
    LevelCollection& level = *lvCollection;
    level.SceneFsmGame = this;
    if (level.IsOrdinary()) {
        ClientMgr::Instance().SetLastFightLevelId(level.LevelId);
        GameBIManager::Instance().EnterLevel(level, false);   // entering the restaurant counts as a try of its next level
    }
    if (!level.IsOrdinary() || level.IsMap99) GameGuideManager::Instance().SetGameGuideActionType(GameGuideActionType::Ignore);

    Node* root = Templates::Instance().Make("UI/MapCommon/MapRoot", &UIRoot::Instance().mRoot());
    if (!root || !parm.MapGoEntry) throw std::runtime_error("the restaurant has no scene");
    root->SetIndex(0);                               // windows lie above it
    MapRootController& view = root->Add<MapRootController>();
    level.MapRoot = view;
    view.Init(level);
    Node& kitchen = FindKitchen(*parm.MapGoEntry);
    view.SetChild(*parm.MapGoEntry, level.IsOrdinary());
    InitKitchen(kitchen);

    level.CustomerMgr = std::make_shared<CustomerManager>();
    level.CustomerMgr->Init(level);
    level.ComboMgr = std::make_shared<ComboManager>();
    level.ComboMgr->LevelCollection = &level;
    if (level.IsMap99) HelperManager::Instance().Enter("0");
    PlayMapMusic();
    Listen();
    boosts = std::make_unique<LevelBoosts>(level);
    if (!level.IsOrdinary()) return;                 // an event's level begins and ends in the kitchen: nobody sees the hall
    PrepareHall();
    MasterTalkManager::Instance().StartTalk();
}

void SceneFsmGame::InitKitchen(Node& kitchen) {
    DeskController& desk = kitchen.Add<DeskController>();
    lvCollection->DeskCtr = desk;
    desk.Init(*lvCollection);
    MasterComponent* chef = MasterComponent::Instance();
    if (chef && lvCollection->IsOrdinary()) chef->GoToHall();
}

void SceneFsmGame::PrepareHall() {
    const std::string& root = lvCollection->MapRoot->Owner().Name();
    int map = ClientMgr::Instance().CurrGameOutId(), world = CommonUtils::GetWorldIdByMapId(map);
    DecorateUIModel::Instance().InitDecorate(map, root);
    NewUpgradeManager::Instance().SendFacilityIds();
    Dining::Instance().PrepareFood(map);
    auto prepare = [world, map, root] {
        Dining::Instance().isRefresh = true;
        Dining::Instance().Prepare(world, map, root);
    };
    Tween::After(0, prepare).On(*lvCollection->DeskCtr);       // not on MapRoot, whose tweens are killed when a level begins at once
}

// Not for an event's level: it begins at once, with the kitchen's music.
void SceneFsmGame::PlayMapMusic() {
    const WorldMapConfig* map = lvCollection->WorldMapConfig;
    if (map && lvCollection->IsOrdinary()) CommonUtils::PlayMusic(map->MapMusic);
}

void SceneFsmGame::Exit() {
    subscriptions.clear();
    boosts.reset();
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    if (lvCollection) {
        if (lvCollection->DeskCtr) lvCollection->DeskCtr->TearDown();
        if (lvCollection->MapRoot) lvCollection->MapRoot->Owner().Destroy();
    }
    GameGuideManager::Instance().SetGameGuideActionType(GameGuideActionType::Normal);
    GameGuideManager::Instance().OnGuideEnded();
    GameGuideManager::Instance().LevelCollection.reset();
    DecorateUIModel::Instance().Clear();
    Dining::Instance().ClearData();
    MasterTalkManager::Instance().StopTalk();
    ClientMgr::Instance().SetInGame(false);
    ClientMgr::Instance().IsMap99 = false;
    lvCollection.reset();
}

// ---- What happens in the restaurant

void SceneFsmGame::Listen() {
    auto on = [this](auto handler) { subscriptions.push_back(GameEventDispatcher::Listen(std::move(handler))); };
    LevelCollection& level = *lvCollection;
    auto hud = [&level] { return level.GameUICtr.Get(); };

    on([](const GameStartEvent&) { Dining::Instance().DestroySpecialCustomers(); });
    on([this](const GameEndEvent&) { OnGameEnd(); });
    on([this](const GamePauseEvent&) { Pause(); });
    on([this](const GameResumeEvent&) { Resume(); });
    on([this](const GameResetEvent&) { OnGameReset(); });
    on([this, &level](const GameRefreshEvent& event) {
        // A retry stays at the same level, even if that is an earlier one, offered again.
        level.Switch(event.Retry ? level.LevelId : ClientMgr::Instance().GetCurrLevelIdInCurMap());
        OnGameReset();
    });

    on([&level, hud](const ProvideFoodEvent& event) {
        level.LevelResult->OnProvideFood(event.FoodId);
        if (hud()) hud()->OnProvideFood(*event.Guest);
        level.ComboMgr->AddCombo(*event.Guest);
    });
    on([&level, hud](const ComboEvent& event) {
        level.LevelResult->OnCombo(event.Count);
        if (hud()) hud()->OnCombo(*event.Guest, event.Count);
        event.Guest->AddComboEffect(event.Count);
    });
    auto settle = [&level, hud](Customer& guest) {
        level.LevelResult->OnOrderFinish(guest);
        if (hud()) hud()->OnOrderFinish(guest);
    };
    on([settle](const OrderFinishEvent& event) { settle(*event.Guest); });
    on([settle](const OrderHalfDoneEvent& event) { settle(*event.Guest); });
    on([&level, hud](const CollectGoldEvent& event) {
        level.LevelResult->OnCollectGold(*event.Guest);
        if (hud()) hud()->OnCollectGold(*event.Guest);
        if (event.Guest->TableComponent) event.Guest->TableComponent->OnCollectGold();
    });
}

void SceneFsmGame::Update(float seconds) {
    if (!lvCollection) return;
    seconds *= gameSpeedRatio;
    LevelCollection& level = *lvCollection;
    // The level stands still below a window, so that nobody loses guests while reading.
    if (state == State::Running && GameUIController::IsCovered()) Halt(State::Covered);
    else if (state == State::Covered && !GameUIController::IsCovered()) GoOn();
    if (state == State::Running) {
        if (!GameGuideManager::Instance().StopsLevelTime()) SceneTotalElapseTime += seconds;
        auto tick = [this, seconds](auto& part) {    // each may pause or end the level
            if (state == State::Running) part.Tick(seconds);
        };
        tick(*level.DeskCtr);
        level.DeskCtr->RoleTick(seconds);
        tick(*level.CustomerMgr);
        if (level.GameUICtr) tick(*level.GameUICtr);
        tick(*level.ComboMgr);
    } else if (IsStory()) {
        level.DeskCtr->RoleTick(seconds);
    }
    // The restaurant stands still behind a window that dims or hides it: otherwise all of it would be drawn again in each frame. Not while
    // the story is told, though: its dialogue takes all taps until its guests have walked in, so the player couldn't close that window.
    const bool still = !PlotManager::Instance().IsRunning() && (BGComment::IsDark() || HidesScene::Any());
    Animations::Instance().PauseBelow(still && level.MapRoot ? &level.MapRoot->Owner() : nullptr);
    Dining::Instance().isRefresh = !IsStart();
    Dining::Instance().OnUpdate(still ? 0 : seconds);
}

// Two windows don't count: the start window, which still closes on the way into the kitchen, and the one that shows what has lost the level.
bool SceneFsmGame::IsCooking() const {
    if (!ClientMgr::Instance().IsInGame()) return false;
    return state == State::Resting || UIManager::Instance().GetUIWindow(GameFailMaskController::Path) || !GameUIController::IsCovered();
}

std::optional<Vec2> SceneFsmGame::Focus() const {
    MasterComponent* chef = MasterComponent::Instance();
    return chef ? std::optional(chef->PositionOnScreen()) : std::nullopt;
}

void SceneFsmGame::SetSpeedRatio(float ratio) {
    if (ratio > 0) gameSpeedRatio = ratio;
}

// ---- How the level stands

void SceneFsmGame::BeginLevel() { Halt(State::Paused); }

// Windows over a level that has ended neither stop the chef, who acts out the result, nor start the level again.
void SceneFsmGame::Pause() {
    if (IsStart() && !IsGameEnd()) Halt(State::Paused);
}

void SceneFsmGame::Resume() {
    if (IsStart() && !IsGameEnd()) GoOn();
}

void SceneFsmGame::OnRevive() {
    if (IsStart()) GoOn();
}

void SceneFsmGame::GiveUp() {
    if (IsStart()) Halt(State::Over);
}

void SceneFsmGame::ReturnToLobby() { state = State::Returning; }
void SceneFsmGame::Rest() { state = State::Resting; }

void SceneFsmGame::Halt(State reason) {
    state = reason;
    PauseKitchen(true);
}

void SceneFsmGame::GoOn() {
    state = State::Running;
    PauseKitchen(false);
}

void SceneFsmGame::PauseKitchen(bool paused) {
    auto hold = [paused](auto& part) {
        if (paused) part.Pause();
        else part.Resume();
    };
    hold(*lvCollection->DeskCtr);
    hold(*lvCollection->CustomerMgr);
    if (lvCollection->GameUICtr) hold(*lvCollection->GameUICtr);
    hold(GameSoftGuideManager::Instance());
    GameItemPool::Instance().ShowFlights(!paused);
}

// ---- The end of a level

void SceneFsmGame::OnGameEnd() {
    if (!IsStart() || IsGameEnd()) return;
    state = State::Over;                             // a second end changes nothing
    LevelCollection& level = *lvCollection;
    LevelResult& result = *level.LevelResult;
    level.DeskCtr->CollectAllGold();
    GameSoftGuideManager::Instance().OnGameEnd();
    if (result.MissingSatisfied() > 0) result.TriggeredFailedType = GameFailedTypeEnum::E_VerySatisfied;
    if (result.OnGameEnd()) OnGameWin();
    else OnGameFail();
    result.TellGuild();
}

void SceneFsmGame::OnGameWin() {
    Halt(State::Over);
    LevelCollection& level = *lvCollection;
    ActivityUtils::LevelsOf(level).GiveBack(level);  // a won level costs no energy
    LevelVictoryModel::Instance().SaveResult(level);
    if (BoostRecommendModel::IsCounted(level)) BoostRecommendModel::Instance().RecoverContinuousFailureNum();
    if (level.IsOrdinary()) EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::LevelSuccess, .ParamId = level.LevelId});
    level.MapRoot->OnGameWin();
}

void SceneFsmGame::OnGameFail() {
    Halt(State::Lost);
    LevelCollection& level = *lvCollection;
    if (level.IsOrdinary() && !level.IsMap99) {
        ClientMgr::Instance().FailLevelID.push_back(level.LevelId);
        SuggestUpgrade();
    }
    auto offer = [this, &level] {
        if (!WaitsForRevive()) return;               // a purchase has revived the level by now
        if (level.LevelResult->CanStillBeWon() && ReviveUIController::Open(level)) return;
        ActivityUtils::ShowLosses(level);
        level.MapRoot->OnGameFail();
    };
    GameFailMaskController::Open(level, OwnedBy(*level.MapRoot, offer));
}

// At most once a day in each restaurant.
void SceneFsmGame::SuggestUpgrade() {
    StorageCookUpgradeData& map = ClientMgr::Instance().GetStorageCookUpgradeData(ClientMgr::Instance().CurrMapId());
    if (map.OpenUpgrade || GameDay::IsToday(map.FailTime)) return;
    map.FailTime = GameDay::Now();
    map.OpenUpgrade = true;
}

// ---- Before the next try

void SceneFsmGame::OnGameReset() {
    LevelCollection& level = *lvCollection;
    gameSpeedRatio = 1;
    UIWindow* failed = UIManager::Instance().GetUIWindow("Common/LevelFailedUINew");
    if (failed && !failed->IsClosing()) failed->CloseWindowWithinUIMgr();
    if (IsStart()) Halt(State::Paused);              // also after its end
    AvatarConfig::Instance().ResetRandomNames();
    if (level.IsOrdinary()) ClientMgr::Instance().SetLastFightLevelId(level.LevelId);
    SceneTotalElapseTime = AdditionalTime = 0;
    level.ResetByGame({});
    level.DeskCtr->ResetByGame();
    level.CustomerMgr->ResetByGame();
    level.ComboMgr->ResetByGame();
    if (level.GameUICtr) level.GameUICtr->ResetByGame();
    PlayMapMusic();
    Resume();
}
