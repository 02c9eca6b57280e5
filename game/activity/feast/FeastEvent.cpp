/*
 * Leads the player through a feast's own levels one at a time. No current level is stored: the
 * next one and the count are worked out from the map of won levels on each call, so the entry set
 * in OnGameWin is what moves the feast on. The hooks for a level's win, end, loss, retry and exit
 * choose the window or scene that follows. A win must be recorded before the victory window opens,
 * since that window counts it. After a loss, the start window and the failed window take turns
 * until the player plays or leaves.
 */
#include "game/activity/feast/FeastEvent.h"

#include "engine/motion/Tween.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/feast/FeastStartController.h"
#include "game/activity/feast/FeastWonController.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/LevelFailedUINewController.h"
#include "game/lobby/MainUIController.h"
#include "game/meta/achievement/AchievementsGroupController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

// ---- Its levels

// Kitchens are kept, since a running level holds its kitchen's tables, even if another feast has come by then.
const ActivityRestaurant* FeastEvent::Restaurant() const {
    // Map nodes stay where they are, so pointers handed out earlier remain valid when another
    // number is added. The number is both the key and what the kitchen is built from, and a
    // kitchen is built only on first use.
    static PerRun<std::map<int, ActivityRestaurant>> kitchens;
    int number = Rules().Kitchen;
    return number > 0 ? &kitchens->try_emplace(number, number).first->second : nullptr;
}

const std::vector<ActivityLevelConfig>& FeastEvent::Levels() const {
    static const std::vector<ActivityLevelConfig> none;
    return Restaurant() ? Restaurant()->Levels() : none;
}

const ActivityLevelConfig* FeastEvent::GetLevel() const {
    // Finds the first gap in playing order: with the first and third level won, the second comes
    // next. The result points into Levels(), so it is valid no longer than that list.
    const SavedMap<std::string, bool>& won = WonLevels();
    auto next = std::ranges::find_if(Levels(), [&](const ActivityLevelConfig& level) { return !won.Get(std::to_string(level.ActivityLevelId)); });
    return next == Levels().end() ? nullptr : &*next;
}

int FeastEvent::GetMaxLevelCount() const { return static_cast<int>(Levels().size()); }

int FeastEvent::GetLevelCompletedCount() const {
    const SavedMap<std::string, bool>& won = WonLevels();
    // Won ids that aren't in Levels() don't count, so this can't exceed GetMaxLevelCount().
    return static_cast<int>(std::ranges::count_if(Levels(), [&](const ActivityLevelConfig& level) {
        return won.Get(std::to_string(level.ActivityLevelId));
    }));
}

std::shared_ptr<const CopyConfig> FeastEvent::RulesOf(const ActivityLevelConfig& level) const {
    int id = GetLevelId(level.ActivityLevelId);
    // A feast without a kitchen of its own uses the tables of the map that its level id belongs
    // to.
    std::shared_ptr<const MapConfigSet> kitchen =
        Restaurant() ? Restaurant()->Tables()
                     : MapConfigManager::Instance().GetMapConfigSet(CommonUtils::GetConfigMapIdByLevelId(id));
    if (!kitchen) return nullptr;
    if (auto own = GetLevelConfig(id, level.ActivityLevelId, *kitchen)) return own;
    const CopyConfig* row = kitchen->GetCopyConfig(id);
    // Shares ownership of the whole table set while pointing at one row, so the row lives as long
    // as somebody holds the rules.
    return row ? std::shared_ptr<const CopyConfig>(kitchen, row) : nullptr;
}

// ---- The way through them

bool FeastEvent::OfferLevel(bool isAuto) { return FeastStartController::Open(*this, isAuto); }

void FeastEvent::Play() {
    if (UIManager::Instance().GetUIWindow(WindowPath("CollectionMainUI"))) OfferLevel(false);
    else OpenHome(false);
}

void FeastEvent::OfferNextLevel(const std::function<void()>& declined) {
    // If no window opens, nothing else would call `declined`, and the caller would wait in vain.
    // It must hold a function here.
    if (!FeastStartController::Open(*this, true, declined)) declined();
}

WorldGuideData FeastEvent::StartLesson() const { return {}; }

CheckAnswer FeastEvent::GuideToAlbum(GuideStepEnum step, int tutorialId) const {
    auto* lobby = MainUIController::Instance();
    if (!lobby || WorldGuideManager::Instance().IsFinished(step)) return false;
    WorldGuideData guide{.step = step, .target = lobby->AchievementObj, .tutorialId = tutorialId, .hasCircle = true, .radiusScale = 1.3f};
    guide.callback = &AchievementsGroupController::OpenAlbums;
    // Runs after this method has returned, hence the copy of the guide. Only a guide that really
    // came up is reported.
    return CheckAnswer::After(0.6f, [this, guide] {
        bool shown = WorldGuideManager::Instance().TryShowGuide(guide);
        if (shown) Report(OpsEventAction::PopFinalReward, true);
        return shown;
    });
}

int FeastEvent::CountTry(int activityLevelId) {
    SavedMap<int, int>& tries = LevelTries();
    tries.Set(activityLevelId, tries.Get(activityLevelId) + 1);
    return tries.Get(activityLevelId);
}

// The key must match the one GetLevel looks up: the decimal id as text. Winning a level again sets
// the same entry, so it counts once.
void FeastEvent::OnGameWin(LevelCollection& level) { WonLevels().Set(std::to_string(level.ActivityLevelId), true); }

// In place of the usual victory window, ShowAfterVictory opens the feast's own.
bool FeastEvent::OnGameEnd(LevelCollection& level) {
    CommonUtils::StopMusic();
    if (const char* music = VictoryMusic()) CommonUtils::PlayMusicOnce(music);
    else Sound::Instance().PlayEffect("sfx_ui_GameVictory_Begin");
    ActivityUtils::ShowAfterVictory(level, OwnedBy(*level.MapRoot, [&level] {
        if (!UIManager::Instance().IsChangingScene()) level.MapRoot->Leave();   // otherwise the next level is loading
    }));
    return true;
}

bool FeastEvent::ShowAfterVictory(LevelCollection& level, const std::function<void()>& next) {
    // On false no window has been opened and `next` stays uncalled.
    return !level.IsOrdinary() && IsShown() && FeastWonController::Open(*this, level, next);
}

// The retry button keeps shaking, as a reminder.
bool FeastEvent::OnGameFail(LevelCollection& level) {
    auto* window = LevelFailedUINewController::Open(level);
    Node* retry = window ? window->Owner().FindBelow("RetryButton") : nullptr;
    if (retry) Tween::Every(2, [retry] { Tween::ShakeScale(*retry, 2); }).Delay(2).On(*retry);
    return window;
}

// The player chooses boosts again for the next try.
bool FeastEvent::OnClickRetry(LevelCollection& level) {
    std::function<void()> givenUp = OwnedBy(*level.MapRoot, [this, &level] {
        if (level.SceneFsmGame->IsGameEnd()) OnRetryGivenUp(level);       // otherwise the next try is running
    });
    if (!IsActivityOpened()) {
        level.MapRoot->Leave();
        return true;
    }
    // A loss marks nothing as won, so GetLevel still finds the lost level. Handing over its
    // collection lets the play button restart it instead of loading a level.
    return FeastStartController::Open(*this, false, givenUp, level.SceneFsmGame->lvCollection);
}

void FeastEvent::OnRetryGivenUp(LevelCollection& level) {
    // Without a failed window the player would be stuck in a finished level, so it is left.
    if (!OnGameFail(level)) level.MapRoot->Leave();
}

// Doesn't offer the next level at home: that was done when this one was won.
bool FeastEvent::OnClickExit(LevelCollection&) {
    if (HasScene() || !IsShown()) {
        ActivityUtils::GoHome(ActivityType(), false);
    } else {
        UiLoadingController::SetLoadingTemplate(LoadingPicture());
        ClientMgr::Instance().BeforeEnterWorld({.HomeOf = ActivityType()});
    }
    return true;
}

static constexpr auto comingHome = InterstitialEnumeration::E_ReturnChooseScene;

void FeastEvent::AllowAdvertAtHome() {
    AdLogicManager& adverts = AdLogicManager::Instance();
    if (adverts.ShouldShowInterstitial(comingHome)) adverts.ReturnChooseSceneState = true;
}

bool FeastEvent::OpenHome(bool recommendLevel) {
    AdLogicManager& adverts = AdLogicManager::Instance();
    // AllowAdvertAtHome only sets this flag. It is cleared before the advert is tried, so one
    // permission brings at most one attempt, however often home is opened.
    if (std::exchange(adverts.ReturnChooseSceneState, false)) adverts.TryShowInterstitial(comingHome);
    bool opened = CollectionMainUIController::Open(*this, "lobby");
    if (opened && recommendLevel) OfferLevel(true);
    return opened;
}
