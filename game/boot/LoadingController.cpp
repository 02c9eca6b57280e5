#include "game/boot/LoadingController.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Template.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/core/ConfigurationController.h"
#include "game/core/MusicUtils.h"
#include "game/downloads/AssetBundleEnum.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/ResourcesManager.h"
#include "game/downloads/VersionManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GGConfigManager.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/story/PlotConfigManager.h"
#include "game/level/story/StoryModel.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/lobby/NewEventModel.h"
#include "game/lobby/PrivacyPolicyController.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/bonus/ReturnBonusModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/net/APIManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/GMCommonConfigManager.h"
#include "game/net/PrivacyModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleModel.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/social/DeepLinkModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/mail/MailModel.h"
#include "game/ui/SetModel.h"
#include "game/ui/windows/ConflictDialogManager.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIRoot.h"
#include "game/wardrobe/create/SurnameConfigManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "game/world/MapDownloadMgr.h"
#include "platform/RemoteConfiguration.h"

namespace {

// Where the bar stands after each step, in percent.
constexpr float PATCH_VERSION_OVER = 5, APP_VERSION_CHECK_OVER = 10, RES_DOWNLOAD_OVER = 70, CONFIG_LOAD_OVER = 85, RES_PRELOAD_OVER = 100;

constexpr float tipSeconds = 5;

using Bundles = MapDownloadMgr::Bundles;

// What the target needs besides what every player has.
Bundles BundlesOf(const SceneParm& target) {
    Bundles bundles;
    auto add = [&](Bundles more) { std::ranges::move(more, std::back_inserter(bundles)); };
    if (auto* world = std::get_if<EnterWorldParm>(&target)) {
        add(MapDownloadMgr::WorldMapBundles(world->WorldId));
    } else if (auto* shop = std::get_if<EnterUpgradeShopParm>(&target)) {
        bundles.push_back(MapDownloadMgr::KitchenBundle());
        add(MapDownloadMgr::Named(GroupEnum::Map, {"ui/map{}.ab", "spriteatlas/map{}gameatlas.ab", "spriteatlas/map{}atlas.ab"}, shop->MapId));
    } else if (auto* game = std::get_if<EnterGameParm>(&target)) {
        int kitchen = CommonUtils::GetConfigMapIdByLevelId(game->LevelID), shown = CommonUtils::GetMapIdByLevelId(game->LevelID);
        if (int world = CommonUtils::GetWorldIdByMapId(kitchen)) add(MapDownloadMgr::WorldBundles(world));   // event restaurants have none
        bundles.push_back(MapDownloadMgr::KitchenBundle());
        add(MapDownloadMgr::MapBundles(kitchen));
        if (shown != kitchen) add(MapDownloadMgr::MapBundles(shown));
    }
    return bundles;
}

bool Offline() { return Device::Instance().network == NetworkKind::None || VersionManager::Instance().OfflineMode; }

// The restaurant that the last loading made. If it is still hidden when the next loading starts, its level never began.
PerRun<Ref<Node>> prepared;

// The player knows that some content can't be downloaded, and plays with what is here. They aren't asked again until they want
// something that is missing.
PerRun<bool> playsWithoutDownload;

// Of the remote configuration that the tables were read with.
PerRun<int> revision;

}  // namespace

bool LoadingController::CanOfflineEnter(const SceneParm& target) {
    return std::ranges::all_of(BundlesOf(target), [](const MapDownloadMgr::Bundle& each) { return FilePathTools::IsAvailable(each.name); });
}

// ---- The screen

void LoadingController::Started() {
    if (*prepared && !(*prepared)->Shown()) (*prepared)->Destroy();
    CommonUtils::StopMusic();
    if (Device::Instance().network == NetworkKind::None) VersionManager::Instance().StartOfflineMode();
    LocaleConfigManager::Instance().LoadBakLocale();
    UiLoadingController& screen = UiLoadingController::Instance();
    screen.ShowProgress(0);
    screen.ShowTip(GameTextUtils::GetRandomTip());
    Run(Load());
}

void LoadingController::Step() {
    UiLoadingController& screen = UiLoadingController::Instance();
    sinceTip += Clock::Instance().RealDelta();
    if (sinceTip > tipSeconds) {
        sinceTip = 0;
        screen.ShowTip(GameTextUtils::GetRandomTip());
    }
    if (displayProgress >= toProgress) return;
    float way = toProgress - displayProgress;
    if (toProgress >= RES_PRELOAD_OVER) {
        screen.SpeedUpLoadingAnimation(400);
        displayProgress = RES_PRELOAD_OVER;
    } else {
        float least = toProgress > RES_DOWNLOAD_OVER ? 1 : way < 0.5f ? 0.02f : 0.1f;
        displayProgress = std::min(100.0f, displayProgress + std::max(least, way * 0.1f));
    }
    screen.ShowProgress(displayProgress);
}

// ---- The steps

Routine LoadingController::Load() {
    bool failed = false;
    try {
        co_await Prepare();
    } catch (...) {
        LogHandlerError("loading");
        failed = true;
    }
    if (failed) co_await Fail();
    co_await SceneWipe::Opened();                            // even a quick loading shows where the player is going
    toProgress = RES_PRELOAD_OVER;
    co_await Until([this] { return displayProgress >= toProgress; });
    ReturnBonusModel::Instance().CheckReturnBonus();
    SceneFsm::Instance().EnterTarget(target);
}

Routine LoadingController::Prepare() {
    co_await AskForConsent();
    VersionManager& versions = VersionManager::Instance();
    if (!SceneFsm::Instance().ClientInited && versions.IsNeedPatchVersionAfterOverLayInstall()) co_await PatchVersion();
    else co_await versions.CheckInInitialPacketExport(false);
    co_await CheckAppVersion();
    toProgress = APP_VERSION_CHECK_OVER;
    co_await CheckResources();
    toProgress = RES_DOWNLOAD_OVER;

    SceneFsm& scenes = SceneFsm::Instance();
    if (!scenes.ClientInited || *revision != RemoteConfiguration::Instance().Revision()) LoadConfig();
    if (GameConfigManager::Instance().MapConfigs.empty()) co_await Fail();   // the log says what is wrong with the tables
    scenes.ClientInited = true;
    RequestServerData();
    toProgress = CONFIG_LOAD_OVER;
    ResourcesManager::Instance().UnLoadAllCache();   // pictures of what was destroyed since this loading began

    auto load = [](const char* atlas, int id) { Atlases::Instance().Load(fmt::format(fmt::runtime(atlas), id)); };
    if (auto* world = std::get_if<EnterWorldParm>(&target)) {
        for (const char* atlas : {"World{0}BgAtlas/World{0}BgAtlas", "World{0}Atlas/World{0}Atlas", "WorldCommon"}) load(atlas, world->WorldId);
    } else if (auto* shop = std::get_if<EnterUpgradeShopParm>(&target)) {
        for (const char* atlas : {"Map{0}Atlas/Map{0}Atlas", "UpgradeCommon"}) load(atlas, shop->MapId);
    } else if (auto* activity = std::get_if<EnterActivityParm>(&target)) {
        ActivityUtils::LevelsOf(activity->ActivityType).Preload();
    } else if (auto* game = std::get_if<EnterGameParm>(&target)) {
        co_await PreloadGame(*game);
    }
    while (!Atlases::Instance().Ready()) co_await NextFrame();
}

Routine LoadingController::AskForConsent() {
    // Opens the window again if it closes without an answer. If it can't open, the game goes on without asking.
    while (PrivacyModel::Instance().ShouldShowPrivacy() && PrivacyPolicyController::TryToShowPrivacy()) co_await NextFrame();
}

// New remote values may decide which content the new build uses, so this waits up to 5 seconds for them.
Routine LoadingController::PatchVersion() {
    VersionManager& versions = VersionManager::Instance();
    if (versions.IsFirstInstall()) versions.StartProtect();
    double until = Clock::Instance().RealTime() + 5;
    ChangeableConfig& remote = ChangeableConfig::Instance();
    auto answered = std::make_shared<bool>(false);
    bool asked = remote.FetchDataAsync(true, [answered] { *answered = true; });
    co_await versions.PatchVersionAfterOverLayInstall();
    toProgress = PATCH_VERSION_OVER;
    while (asked && !*answered && !remote.HasNewRemoteData && Clock::Instance().RealTime() < until) co_await NextFrame();
}

Routine LoadingController::CheckAppVersion() {
    if (VersionManager::Instance().OfflineMode) co_return;
    auto result = std::make_shared<std::optional<AppUpdateResult>>();
    VersionManager::Instance().CheckAppVersion([result](AppUpdateResult known) { *result = known; });
    while (!*result) co_await NextFrame();
    if (**result != AppUpdateResult::Force) co_return;
    AskToUpdate();
    while (true) co_await NextFrame();   // no way on without the update
}

void LoadingController::AskToUpdate() {
    NoticeController::Open(*this, {.DescString = Text("UI_update_app_desc_text"),
                                   .OKCallback =
                                       [this] {
                                           ZIRA::Instance().SendGameEvent(GameEventType::GameEventCheckUpdateOpenStore);
                                           Device::Instance().OpenPage(
                                               LocalizationManager::LocalizedPage(ConfigurationController::Instance().UPDATE_URL));
                                           AskToUpdate();
                                       },
                                   .HasCloseButton = false,
                                   .IsLockSystemBack = true});
}

Routine LoadingController::CheckResources() {
    VersionManager& versions = VersionManager::Instance();
    bool here = CanOfflineEnter(target);
    if (here && *playsWithoutDownload) co_return;
    if (versions.ProtectMode && !here) versions.EndProtect();
    bool offline = Offline();
    auto loaded = std::make_shared<std::optional<bool>>();
    versions.LoadVersionFile([loaded](bool success) { *loaded = success; });
    while (!*loaded) co_await NextFrame();
    if (offline ? !here : !**loaded) co_await Fail();
    if (offline) co_return;

    Bundles bundles = BundlesOf(target);
    bundles.insert(bundles.begin(), {{GroupEnum::Common, {}}, {GroupEnum::Config, {}}});
    co_await Download(MapDownloadMgr::Fetch(bundles));
    co_await Read(BundlesOf(target));
    co_await Download(MapDownloadMgr::Fetch(BundlesOf(target)));   // damaged ones have been deleted: fetch them again
}

// Reads them in the background, so that making the scene doesn't stall the game.
Routine LoadingController::Read(Bundles bundles) {
    auto left = std::make_shared<size_t>(bundles.size());
    for (const MapDownloadMgr::Bundle& bundle : bundles) ResourcesManager::Instance().LoadAssetBundleAsync(bundle.name, [left](bool) { --*left; });
    while (*left > 0) co_await NextFrame();
}

Routine LoadingController::Download(std::vector<DownloadManager::InfoRef> downloads) {
    if (downloads.empty()) UiLoadingController::Instance().SpeedUpLoadingAnimation(3);
    while (!std::ranges::all_of(downloads, &DownloadInfo::isFinished)) {
        int64_t done = 0, all = 0;
        for (auto& each : downloads) {
            if (each->downloadedSize >= each->downloadSize) continue;
            done += each->downloadedSize;
            all += each->downloadSize;
        }
        if (all > 0)
            toProgress = APP_VERSION_CHECK_OVER +
                         static_cast<float>(done) / static_cast<float>(all) * (RES_DOWNLOAD_OVER - APP_VERSION_CHECK_OVER);
        co_await NextFrame();
    }
    auto succeeded = [](auto& each) { return each->result == DownloadResult::Success; };
    auto newTables = [succeeded](auto& each) { return succeeded(each) && each->fileName.starts_with("configs/"); };
    // New windows and kitchens need the new tables. These are read even if another download has failed: the next try won't fetch them
    // again.
    if (std::ranges::any_of(downloads, newTables)) SceneFsm::Instance().ClientInited = false;
    if (!std::ranges::all_of(downloads, succeeded)) co_await Fail();
}

// Each group needs the ones before it; within a group the order does not matter.
void LoadingController::LoadConfig() {
    *revision = RemoteConfiguration::Instance().Revision();

    // Tables for the whole game
    RoleManager::Instance().InitConfig();
    GGConfigManager::Instance().ReadData();
    PlotConfigManager::Instance().InitConfigs();
    SurnameConfigManager::Instance().InitConfig();
    DollConfigManager::Instance().InitConfig();
    GalleryConfigManager::Instance().InitActivityConfigs();
    LocaleConfigManager::Instance().InitConfigs();
    ConflictDialogManager::InitConfigs();
    NPCConfigManager::Instance().InitConfigs();
    WorldConfigManager::InitConfigs();
    StoryModel::Instance().InitConfigs();
    GuildModel::Instance().InitConfigs();
    GameConfigManager::InitConfigs();

    // The restaurants, and the player's language
    SetModel::Instance().Init();
    LocalizationManager::Instance().MatchLanguage();   // the save may be another one than at the start
    ActivityRestaurant::InitConfigs();
    MapConfigManager::Instance().InitConfigs();
    AvatarConfig::Instance().Init();
    AdLogicModel::Instance().GetRemoteConfig();
    AdvertisingBuffManager::Instance().InitConfigs();

    // The player's progress
    ActivityModel::Instance().OnNewTables();
    AchievementModel::Instance().Init();
    StoreSaleModel::Instance().Init();
    DailyTaskModel::Instance().Init();
    GMCommonConfigManager::Instance().Init();
    ReputationManager::Instance().Init();
    NewUpgradeManager::Instance().Init();
    ClientMgr::Instance().Init();
}

// Nobody waits for the answers.
void LoadingController::RequestServerData() {
    SaleModel::RequestSeasons();
    if (APIManager::Instance().HasLogin()) {
        DeepLinkModel::Instance().TryClaimCoupon();
        MailModel::Instance().RequestMailList();             // so that the first lobby knows them
    }
    NewEventModel::Instance().GetUpdateInfo();
    WorldGuideManager::Instance().HideGuide();
    GameGuideManager::Instance().OnGuideEnded();
    GalleryActivityModelManager::Instance().Init();
    ChangeableConfig::Instance().FetchDataAsync(false);
}

// Level, lobby and restaurant are each made in a frame of their own, so that the bar keeps moving.
Routine LoadingController::PreloadGame(EnterGameParm& game) {
    game.LevelCollection = std::make_shared<::LevelCollection>();
    auto ready = std::make_shared<bool>(false);
    game.LevelCollection->PrepareInit(game.LevelID, game.ActivityLevelId, game.ActivityType, [ready] { *ready = true; });
    co_await NextFrame();

    bool ordinary = game.LevelCollection->IsOrdinary();      // an event's level neither starts from the lobby nor ends there
    int map = CommonUtils::GetMapIdByLevelId(game.LevelID);
    // The player's furniture is only asked for when the restaurant is shown, which would then wait for its pictures.
    const StorageFurnitureData* furniture = ordinary ? PlayerSave().MapFurniture.Find(map) : nullptr;
    if (furniture && !furniture->CategoryFurniture.Empty()) Atlases::Instance().Load(fmt::format("Map{}GameAtlas/Furniture", map));
    if (MainUIController* lobby = ordinary ? MainUIController::Open() : nullptr) lobby->Owner().SetShown(false);
    co_await NextFrame();

    std::string path = fmt::format("UI/Map{0}/map{0}", map);
    auto read = std::make_shared<bool>(false);
    ResourcesManager::Instance().LoadResourceAsync(path, AssetKind::Template, [read](AssetRef) { *read = true; });
    while (!*read) co_await NextFrame();
    Node* restaurant = Templates::Instance().Make(path, &UIRoot::Instance().mRoot());
    if (!restaurant) co_await Fail();
    restaurant->SetShown(false);
    game.MapGoEntry = *prepared = restaurant;

    while (!*ready) co_await NextFrame();
    if (!game.LevelCollection->CopyConfig) co_await Fail();
}

// ---- When something is missing

Routine LoadingController::Fail() {
    TipNetworkError();
    while (true) co_await NextFrame();
}

void LoadingController::TipNetworkError() {
    DownloadManager::Instance().AbortAllDownloadTask();
    VersionManager::Instance().EndProtect();                 // the server may offer other content at the next try
    // A full disk was reported, but this notice covers that one.
    const char* text = VersionManager::Instance().ToldOfFullDisk ? "UI_storagefull_notice_text" : "UI_download_resources_error";
    NoticeController::Open(*this, {.DescString = Text(text),
                                   .OKCallback =
                                       [this] {
                                           *playsWithoutDownload = false;
                                           VersionManager::Instance().ToldOfFullDisk = false;
                                           SceneFsm::Instance().ChangeScene(target);
                                       },
                                   .OKButtonText = Text("UI_button_retry_text"),
                                   .HasCancelButton = true,
                                   .CancelCallback = [this] { OfflineBackToWorld(); },
                                   .CancelButtonText = Text("UI_button_ok"),
                                   .HasCloseButton = false,
                                   .NoTweenClose = true,
                                   .IsLockSystemBack = true});
}

// On to the target if it is the title, or if all of it is here; to the world map if not, or if that was tried before.
void LoadingController::OfflineBackToWorld() {
    bool tried = std::exchange(*playsWithoutDownload, true);
    if (std::holds_alternative<std::monostate>(target) || (CanOfflineEnter(target) && !tried)) {
        SceneFsm::Instance().ChangeScene(target);
    } else {
        EnterWorldParm world{.WorldId = ClientMgr::Instance().CurrWorldId()};
        if (!CanOfflineEnter(world)) world.WorldId = 1;
        ClientMgr::Instance().BeforeEnterWorld(world);
    }
    VersionManager::Instance().StartOfflineMode();
}
