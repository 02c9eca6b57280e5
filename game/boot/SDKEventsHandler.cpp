#include "game/boot/SDKEventsHandler.h"

#include "engine/data/Preferences.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/DelayActionManager.h"
#include "game/core/EventManager.h"
#include "game/downloads/DownloadFinishEvent.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/Arriving.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/video/CGVideoManager.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/BIManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ZIRA.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/social/DeepLinkModel.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/friends/FBModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/mail/MailModel.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ChooseProgressController.h"
#include "game/world/ClientMgr.h"

static void Report(GameEventType type, const std::string& data1 = {}, const std::string& data2 = {}) {
    ZIRA::Instance().SendGameEvent(type, data1, data2);
}

// Forgets what the server has sent for the player.
static void ForgetPlayer() {
    MailModel::Instance().Clear();
    FBModel::Instance().ClearFriendListAndGiftList();
    GuildModel::Instance().Forget();
    ContactUsModel::Instance().Clear();
}

// These open in the middle of something else: at first their buttons ignore taps.
static void OpenNotice(SDKEventsHandler& owner, NoticeUIData words) {
    if (NoticeController* notice = NoticeController::Open(owner, std::move(words))) notice->IgnoreTapsBriefly();
}

void SDKEventsHandler::Created() {
    auto on = [this](auto react) { Keep(EventManager::Instance().Listen(std::move(react))); };
    on([this](const ProfileConflictEvent& event) { OnProfileConflict(event); });
    on([this](const AccountLoginOtherDeviceEvent&) {
        RequireConfirmation({"UI_errmsg_duplicate_login_native", [] { SceneFsm::Instance().BackToLogin(); }});
    });
    on([this](const ReauthFacebookAccessTokenConfirmEvent&) {
        OpenNotice(*this, {.DescString = Text("UI_facebook_reauth"),
                           .OKCallback = [] { AccountManager::Instance().ReauthFacebookToken([](bool) {}); },
                           .HasCancelButton = true});
    });
    on([this](const ProfileReplacedEvent& event) { OnProfileReplaced(event); });
    on([](const PlayerChangedEvent&) { ForgetPlayer(); });
    on([](const LoginEvent&) { Report(GameEventType::GameEventLoginGameServer); });
    on([](const ProfileFetchedEvent&) { Report(GameEventType::GameEventGetProfileFinish); });
    on([](const ProfileCreatedEvent&) { Report(GameEventType::GameEventCreateProfileFinish); });
    on([](const ProfileResolvedEvent& event) { Report(GameEventType::GameEventResolveProfile, event.server ? "True" : "False"); });
    on(OnCheckUpdate);
    on([this](const DownloadFileEvent& event) { OnDownloadFile(event); });
    on([](const DeepLinkEvent& event) { DeepLinkModel::Instance().OnWorking(event); });
    on([](const FirebaseInstanceIdReceived& event) {
        BIManager::Instance().SendCommonGameEvent(CommonGameEventType::FirebaseIdUpdated, {event.FirebaseInstanceId});
        ChangeableConfig::Instance().FetchDataAsync(false);
    });
    on([](const NativeVersionChanged& event) {
        BIManager::Instance().SendCommonGameEvent(CommonGameEventType::NativeVersionChanged, {event.OldVersion, event.NewVersion});
    });
    on([this](const DiskFullEvent&) { NotifyOnce("UI_storagefull_notice_text"); });
    on([](const AssetCheckClearEvent&) { UIRoot::Instance().Owner().Destroy(); });
    on([this](const ConfirmWindowEvent& event) { NotifyOnce(event.message); });
}

// Each file that doesn't fit on the disk is reported at each attempt, but the player sees one notice. It may open while the game
// loads, and the next scene's windows must not hide it.
void SDKEventsHandler::NotifyOnce(const std::string& text) {
    if (!shown.insert(text).second) return;
    OpenNotice(*this, {.DescString = Text(text), .IsHighSortingOrder = true});
    UIManager::Instance().WhenClosed("Common/Notice", *this, [this] { shown.clear(); });
}

void SDKEventsHandler::RequireConfirmation(Confirmation notice) {
    unconfirmed.push_back(std::move(notice));
    ShowConfirmation();
}

void SDKEventsHandler::ShowConfirmation() {
    OpenNotice(*this, {.DescString = Text(unconfirmed.back().key),
                       .OKCallback =
                           [this] {
                               for (Confirmation& answered : std::exchange(unconfirmed, {})) answered.done();
                           },
                       .HasCloseButton = false,
                       .IsLockSystemBack = true,
                       .IsHighSortingOrder = true});
}

// A change of scene closes all windows, also a locked notice; it is opened again here.
void SDKEventsHandler::Step() {
    if (!unconfirmed.empty() && !UIManager::Instance().GetUIWindow("Common/Notice")) ShowConfirmation();
    // Once there is room again, the next full disk is reported, and restaurants are downloaded by themselves again.
    const bool full = Preferences::Instance().DiskFull();
    if (std::exchange(wasFull, full) && !full) toldOfSave = VersionManager::Instance().ToldOfFullDisk = false;
    if (full && !toldOfSave) WarnOfFullDisk();
}

// From here on progress can't be saved. The player is told between two levels, when they can make room.
void SDKEventsHandler::WarnOfFullDisk() {
    const SceneFsm& scenes = SceneFsm::Instance();
    SceneType scene = scenes.GetCurrSceneType();
    if (scene == SceneType::None || scene == SceneType::Loading || scenes.IsLeaving()) return;
    if (scene != SceneType::Login && !CheckChainModel::IsLobbyFree()) return;
    toldOfSave = VersionManager::Instance().ToldOfFullDisk = true;
    NotifyOnce("UI_storagefull_save_text");
}

// Whether the player can choose a save now: at the title, in the lobby if no other window is open, or in the window that links an
// account, which may have another save. That one opens over many others, even over a lost level.
static bool CanChoose() {
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Login) return true;
    const UIManager& windows = UIManager::Instance();
    return dynamic_cast<const ConnectUIController*>(windows.Front()) ||
           (!ClientMgr::Instance().IsInGame() && windows.OnlyThisUI(CheckChainModel::LobbyWindows()));
}

// Whether taking the server's save loses nothing here. If it is less far, the player may have chosen the wrong one on the other device.
// If its version is lower than one that the server has had, somebody has put back an older copy of the server's data.
static bool CanAdoptServerSave(const Profile& server) {
    const ProfileSync& sync = ProfileSync::Instance();
    std::optional<ChooseProgressData> there = ChooseProgressData::Read(server.Json);
    return !sync.HasUnsentProgress() && server.Version >= sync.RemoteVersionACK() && there && there->MaxLevel >= ClientMgr::Instance().MaxLevel();
}

// The event is raised again until it is handled, so the conflict can wait for a moment in which the player can choose.
void SDKEventsHandler::OnProfileConflict(const ProfileConflictEvent& event) {
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    // At the title ClientInited is false if a save was just replaced. There can be another conflict even then: the other device may have
    // played on since.
    bool inited = SceneFsm::Instance().ClientInited || scene == SceneType::Login;
    if (CGVideoManager::Instance().IsVideoPlaying() || !inited || scene == SceneType::Loading) return;
    bool paid = StorageManager::Instance().GetStorage<StorageCommon>().RevenueCount > 0u;
    if (ClientMgr::Instance().MaxLevel() == 0 && !paid) {   // no progress on this device to lose
        event.Handled = ProfileSync::Instance().ResolveProfileConflict(event.ServerProfile, true);
        return;
    }
    if (!CanChoose()) {
        StorageManager::Instance().LastPlayedBeforeReturn = 0;   // the player is playing
        return;
    }
    if (!ProfileSync::Instance().IsConflictFresh()) return;
    event.Handled =
        (CanAdoptServerSave(event.ServerProfile) && ProfileSync::Instance().ResolveProfileConflict(event.ServerProfile, true)) ||
        ChooseProgressController::Open(event.ServerProfile);
}

// The player may have played on another device since. Until the server answers, what the game changes by itself isn't progress.
void SDKEventsHandler::OnPause(bool paused) {
    auto& save = StorageManager::Instance();
    if (paused || !CanChoose() || ProfileSync::Instance().HasUnsentProgress()) return;
    const bool played = save.LastPlayedBeforeReturn == 0;   // if not, the player only saw the title, or the server is being asked
    if (played) save.PlayerReturned();
    ProfileSync::Instance().GetOrCreateProfile(*this, [&save, played](bool) { if (played) save.LastPlayedBeforeReturn = 0; });
}

void SDKEventsHandler::OnProfileReplaced(const ProfileReplacedEvent& event) {
    AchievementModel::Instance().RefreshAllEventListener();
    DailyTaskModel::Instance().RefreshAllEventListener();
    SpecialOfferSaleModel::Instance().ResetUserGroup();
    ActivityModel::Instance().Forget();
    NewUpgradeManager::Instance().Forget();
    UpdateCheckManager::Instance().Forget();
    ForgetPlayer();
    Arriving::Forget();
    ClientMgr::Instance().Clear();   // otherwise the old world would be written into the new save
    auto again = [] {
        SceneFsm::Instance().ClientInited = false;
        LocalizationManager::Instance().MatchLanguage();
        SceneFsm::Instance().BackToLogin();
    };
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Login) SceneFsm::Instance().ClientInited = false;
    else if (event.clear) again();
    else RequireConfirmation({"UI_profile_force_use_server_profile_desc", again});
}

void SDKEventsHandler::OnCheckUpdate(const CheckUpdateEvent& event) {
    static constexpr const char* results[] = {"Newest", "Suggested", "Force"};
    switch (event.checkUpdateEventType) {
    case CheckUpdateEventType::CHECK_UPDATE_EVENT_TYPE_START: return Report(GameEventType::GameEventCheckUpdateStart);
    case CheckUpdateEventType::CHECK_UPDATE_EVENT_TYPE_FINISH:
        return Report(GameEventType::GameEventCheckUpdateFinish, results[static_cast<size_t>(event.updateResult)]);
    case CheckUpdateEventType::CHECK_UPDATE_EVENT_TYPE_FAILURE: return Report(GameEventType::GameEventCheckUpdateFailure, event.error);
    }
}

void SDKEventsHandler::OnDownloadFile(const DownloadFileEvent& event) {
    if (event.stage == "DiskFullException") {
        if (!VersionManager::Instance().ToldOfFullDisk) NotifyOnce("UI_storagefull_notice_text");
        return;
    }
    std::string bytes = std::to_string(event.bytesDownloaded);
    if (event.stage == "failure") Report(GameEventType::GameEventDownloadFailure, event.name, bytes);
    if (event.stage != "finish") return;
    Report(GameEventType::GameEventDownloadFinish, event.name, bytes);
    DelayActionManager::Instance().DebounceInMainThread("DownloadFinish", 1000, [] {
        ActivityModel::Instance().CheckActivityResState();
        SpecialOfferSaleModel::Instance().CheckActivityResState();
        CommonSaleModel::Instance().CheckActivityResState();
        EventDispatcher::Raise(DownloadFinishEvent{});
    });
}
