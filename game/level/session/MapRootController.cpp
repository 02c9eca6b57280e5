#include "game/level/session/MapRootController.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "engine/ui/ScrollView.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/ads/VIPModel.h"
#include "game/config/ItemTables.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/level/customers/Avatar.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GameSoftGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/offers/AdvertisingBuffController.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/offers/BoostRecommendModel.h"
#include "game/level/roles/HelperComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/roles/MasterTalkManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameTargetShowUIController.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelFailedUINewController.h"
#include "game/level/windows/LevelVictoryUIController.h"
#include "game/restaurant/dining/Dining.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

void MapRootController::Resized() {
    RestaurantView::Resized();
    if (!level || !level->SceneFsmGame->IsStart()) return;
    SetScale(LevelZoom());
    scrollRect->SetHorizontal(1);
}

// ---- Into the level

void MapRootController::Enter(bool sameCards) {
    Dining::Instance().RemoveArrivingGuests();
    MasterTalkManager::Instance().StopTalk();
    ClientMgr& client = ClientMgr::Instance();
    client.SetInGame(true);
    client.IsForceQuitGame = client.IsRetryFromFail = false;
    client.IsLastLevelSuccess = client.IsDoubleCoin = false;
    CheckChainModel::Instance().NoCheck21 = false;   // it only applied until the level begins
    StopAll();
    Tweens::Of(*this).Kill();
    GameEventDispatcher::Dispatch(LeaveLobbyEvent{});
    scrollRect->SetDirections(false, false);
    level->SceneFsmGame->Rest();
    if (BoostRecommendModel::IsCounted(*level)) BoostRecommendModel::Instance().AddContinuousFailureNum();
    GameGuideManager::Instance().LevelCollection = level->SceneFsmGame->lvCollection;
    GameGuideManager::Instance().ResetSpecialGuide(level->LevelId);
    Run(Begin(sameCards));
}

static void GoToKitchen() {
    if (MasterComponent* chef = MasterComponent::Instance()) chef->GoToKitchen();
}

Routine MapRootController::Begin(bool sameCards) {
    float seconds = std::max(std::abs(1 - scrollRect->Position().x) * (Narrow() ? 1.2f : 1), 0.2f);
    Tween scrolls = Glide(1, seconds);
    Tween::After(seconds / 2, GoToKitchen).On(*this);
    co_await Ended(scrolls);

    Animator* curtain = level->IsMap99 ? level->DeskCtr->DeccurtainAnimator.Get() : nullptr;
    if (curtain && curtain->Owner().Active()) {
        curtain->SetEnabled(true);
        PlayerSave().Map99Opened = true;
        co_await Seconds(curtain->Length());
        curtain->Owner().SetActive(false);
    }
    if (zoom != LevelZoom()) {
        Tween zooms = Tween::Value(zoom, LevelZoom(), 0.5f, [this](float scale) { SetScale(scale); }).Ease(Ease::InOutSine).On(*this);
        co_await Ended(zooms);
    }
    co_await SceneWipe::Opened();                    // an event's level comes behind it, and slow pictures keep it closed
    SetScale(LevelZoom());                           // the window may have been resized since

    // The boosts were chosen after the kitchen was last made ready.
    level->DeskCtr->ResetByGame();
    level->SceneFsmGame->BeginLevel();
    GameEventDispatcher::Dispatch(GameStartEvent{});
    HelperManager::Instance().Enter(level->mHelperID);
    GameSoftGuideManager::Instance().OnGameStart(*level);
    ActivityUtils::OnLevelBegin(*level);
    level->GameUICtr = GameUIController::Open(*level);
    if (sameCards) ShowTarget();
    else TryOpeningAd([this] { ShowTarget(); });
}

void MapRootController::ShowTarget() {
    if (const WorldMapConfig* map = level->GameInWorldMapConfig) CommonUtils::PlayMusic(map->MapMusic, map->VavorevMusic);
    std::function<void()> begin = [this] {
        GameGuideManager::Instance().OnGameEvent({.GuideEventType = GGEventTypeEnum::LevelStart, .ParamId = level->LevelId});
        GameEventDispatcher::Dispatch(GameResumeEvent{});
    };
    GameTargetShowUIController::Open(*level, OwnedBy(*this, begin));
}

// Cards may help with the level, above all after losses in its restaurant.
void MapRootController::TryOpeningAd(std::function<void()> done) {
    AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
    help.ClearInfo();
    auto wanted = [this, &help] {
        bool video = AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_LevelStartOrRetry, true);
        if (!video && !VIPModel::Instance().IsVIP()) return false;
        if (help.ShouldOpenUI()) return true;
        int failed = GameHelper::GetLastFailures(CommonUtils::GetMapIdByLevelId(level->LevelId));
        const UserClassConfig* buyer = RewardAdConfigManager::Instance().GetUserClassConfig(StoreUIModel::Instance().GetClientType());
        return failed >= (buyer ? buyer->PreLevelAd : 0) &&
               std::ranges::any_of(level->CopyConfig->AdsStartFailCount, [failed](int count) { return failed >= count; });
    };
    if (!wanted()) return done();
    AdvertisingBuffController::Open(*level, OwnedBy(*this, std::move(done)));
}

// ---- Out of the level

void MapRootController::Exit() {
    UIManager::Instance().CloseWindow("Common/GameUI");
    level->SceneFsmGame->ReturnToLobby();
    std::vector<DiningGuest> guests;
    for (auto& guest : level->CustomerMgr->CustomerDiningList)
        if (guest->Avatar) guests.push_back({guest->Avatar->OriginalName, &guest->Avatar->Figure()});
    Dining::Instance().EnterDining(guests);
    HelperManager::Instance().Exit();
    Run(Return());
}

// Zooms out of the kitchen, then scrolls to the hall while the lobby opens.
Routine MapRootController::Return() {
    float drawsBack = zoom == 1 ? 0 : 0.5f;
    if (const WorldMapConfig* map = level->WorldMapConfig) CommonUtils::PlayMusic(map->MapMusic);
    if (drawsBack > 0) {
        Tween zooms = Tween::Value(zoom, 1.0f, drawsBack, [this](float scale) { SetScale(scale); }).Ease(Ease::InOutSine).On(*this);
        co_await Ended(zooms);
    }
    Sound::Instance().ReleaseEffects();              // fades out all sounds, so it comes before those of the coins
    GameEventDispatcher::Dispatch(ReturnToLobbyEvent{});
    co_await Seconds(0.1f);
    co_await SceneWipe::Opening();                   // the lobby's pictures may take their time
    Tween scrolls = Glide(1 - WayToHall(), 0.5f);
    if (MasterComponent* chef = MasterComponent::Instance()) chef->LeaveKitchen();
    co_await Ended(scrolls);
    co_await SceneWipe::Opened();                    // a slow one still covers windows that would open now
    co_await Until([] { return EffectManager::Instance().SecondsInFlight() < 0.3f; });   // until then, a window would cover the won coins
    Atlases::Instance().ForgetUnused();              // those of windows opened earlier; the lobby holds its own by now
    scrollRect->SetDirections(true, false);
    ClientMgr::Instance().SetInGame(false);
    GameEventDispatcher::Dispatch(BackInLobbyEvent{});
    MasterTalkManager::Instance().StartTalk();
    co_await Seconds(2);
    level->SceneFsmGame->Rest();
}

// ---- How it ended

// The chef and the helper act it out, then `done` is called, and they stay in that mood.
void MapRootController::Perform(const std::string& action, const std::string& mood, std::function<void()> done) {
    if (level->GameUICtr) level->GameUICtr->SlideOut();
    HelperManager::Instance().Reset();
    if (HelperComponent* helper = HelperManager::Instance().Main()) helper->PlayAction(mood, 0);
    HelperManager::Instance().PlayActionOnce(action);
    MasterComponent* chef = MasterComponent::Instance();
    if (!chef) return done();
    chef->Reset();
    chef->PlayAction(mood, 0);
    chef->PlayActionOnce(action, 0, OwnedBy(*this, std::move(done)));
}

// An event's own window opens at once.
void MapRootController::OnGameWin() {
    auto end = [this] {
        if (ActivityUtils::LevelsOf(*level).ShowsBonuses()) OpenVictoryWindow();
        else ActivityUtils::ShowBeforeVictory(*level, [this] { OpenVictoryWindow(); });
    };
    if (!level->IsOrdinary()) {
        if (level->GameUICtr) level->GameUICtr->SlideOut();
        return end();
    }
    Atlases::Instance().Load("Victory");             // while the chef celebrates
    Sound::Instance().PlayEffect("sfx_common_LevelVictory");
    Perform("success", "idle", [this, end] { Tween::After(0.2f, end).On(*this); });
}

void MapRootController::OpenVictoryWindow() {
    if (!ActivityUtils::LevelsOf(*level).OnGameEnd(*level)) Run(Celebrate());
}

Routine MapRootController::Celebrate() {
    MasterComponent* chef = MasterComponent::Instance();
    if (SceneWipe* wipe = UIRoot::Instance().Wipe(); wipe && chef) wipe->Close(chef->PositionOnScreen());
    co_await SceneWipe::Closed();
    if (!LevelVictoryUIController::Open(*level)) Leave();
}

void MapRootController::OnGameFail() {
    level->SceneFsmGame->GiveUp();
    ActivityUtils::OnLevelLost(*level, false);
    Perform("failure", "sad", [this] {
        std::function<void()> next = [this] {
            if (ActivityUtils::LevelsOf(*level).OnGameFail(*level) || LevelFailedUINewController::Open(*level)) return;
            level->LevelResult->SendEvent(false);
            Leave();
        };
        GameGuideManager::Instance().OnGameEvent(
            {.GuideEventType = GGEventTypeEnum::PopLevelFailedUI, .ParamId = level->LevelId, .EndAction = OwnedBy(*this, next)});
    });
}

void MapRootController::Leave(int coins) {
    if (!level->IsOrdinary()) return ActivityUtils::LeaveLevel(*level);
    Arriving kept = std::exchange(level->LevelResult->ComingCoins, {});
    level->LevelResult->ComingBox = {};
    GameEventDispatcher::Dispatch(GameRefreshEvent{});
    Exit();
    if (coins > 0 && !level->IsMap99) Run(FlyCoins(coins, std::move(kept)));   // the lobby of map 99 doesn't show them
}

// The lobby's currency bar appears a moment later.
Routine MapRootController::FlyCoins(int coins, Arriving kept) {
    double limit = Clock::Instance().Time() + 3;
    co_await Until([limit] { return TopUIController::InsUi() || Clock::Instance().Time() > limit; });
    co_await NextFrame();                            // its parts have no layout before that
    co_await SceneWipe::Opened();
    TopUIController* bar = TopUIController::InsUi();
    if (!bar) co_return;
    constexpr float flight = 0.6f;
    EffectManager::Instance().FlyCoins({}, bar->CoinPosition(), flight, coins);
    co_await Seconds(flight);
    kept = {};                                       // the number rises as soon as the first coin has landed
}
