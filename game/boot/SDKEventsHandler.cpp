#include "game/boot/SDKEventsHandler.h"

#include "engine/data/Preferences.h"
#include "game/activity/checkchain/CheckChainModel.h"
#include "game/activity/framework/ActivityModel.h"
#include "game/boot/DownloadFinishEvent.h"
#include "game/boot/SceneFsm.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/DelayActionManager.h"
#include "game/core/EventManager.h"
#include "game/core/SDKEvents.h"
#include "game/guide/video/CGVideoManager.h"
#include "game/lobby/ChooseProgressController.h"
#include "game/lobby/ConnectUIController.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/VersionManager.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/UpdateCheckManager.h"
#include "game/save/ProfileSync.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/BIManager.h"
#include "game/services/ChangeableConfig.h"
#include "game/services/ZIRA.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/social/DeepLinkModel.h"
#include "game/social/friends/FBModel.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/mail/MailModel.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"

static void Report(GameEventType type, const std::string& data1 = {}, const std::string& data2 = {}) {
    ZIRA::Instance().SendGameEvent(type, data1, data2);
}

// What the server has told of him.
static void ForgetPlayer() {
    MailModel::Instance().Clear();
    FBModel::Instance().ClearFriendListAndGiftList();
    GuildModel::Instance().Forget();
    ContactUsModel::Instance().Clear();
}

// All of these come in the middle of something else: no tap that was meant for that answers them.
static void Tell(SDKEventsHandler& owner, NoticeUIData words) {
    if (NoticeController* notice = NoticeController::Open(owner, std::move(words))) notice->RestButtons();
}

void SDKEventsHandler::Created() {
    auto on = [this](auto react) { Keep(EventManager::Instance().Listen(std::move(react))); };
    on([this](const ProfileConflictEvent& event) { OnProfileConflict(event); });
    on([this](const AccountLoginOtherDeviceEvent&) {
        LockedNotice({"UI_errmsg_duplicate_login_native", [] { SceneFsm::Instance().BackToLogin(); }});
    });
    on([this](const ReauthFacebookAccessTokenConfirmEvent&) {
        Tell(*this, {.DescString = Text("UI_facebook_reauth"),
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
    on([this](const DiskFullEvent&) { Notice("UI_storagefull_notice_text"); });
    on([](const AssetCheckClearEvent&) { UIRoot::Instance().Owner().Destroy(); });
    on([this](const ConfirmWindowEvent& event) { Notice(event.message); });
}

// Each file that finds no room on the disk reports it, at each attempt: the player reads it once. That may begin while the game
// loads, and the next scene's windows must not hide it.
void SDKEventsHandler::Notice(const std::string& text) {
    if (!shown.insert(text).second) return;
    Tell(*this, {.DescString = Text(text), .IsHighSortingOrder = true});
    UIManager::Instance().WhenClosed("Common/Notice", *this, [this] { shown.clear(); });
}

void SDKEventsHandler::LockedNotice(Locked notice) {
    locked.push_back(std::move(notice));
    ShowLocked();
}

void SDKEventsHandler::ShowLocked() {
    Tell(*this, {.DescString = Text(locked.back().key),
                 .OKCallback =
                     [this] {
                         for (Locked& answered : std::exchange(locked, {})) answered.done();
                     },
                 .HasCloseButton = false,
                 .IsLockSystemBack = true,
                 .IsHighSortingOrder = true});
}

// A change of scene that was under way takes all windows along; this one comes again.
void SDKEventsHandler::Step() {
    if (!locked.empty() && !UIManager::Instance().GetUIWindow("Common/Notice")) ShowLocked();
    // Once there is room again, the next time is news, and restaurants come by themselves again. It is also news that his save
    // finds none, when all he has read before was about a download.
    bool full = Preferences::Instance().DiskFull(), reads = full && shown.contains("UI_storagefull_notice_text");
    if (std::exchange(wasFull, full) != full && !reads) VersionManager::Instance().ToldFull = false;
    if (full) TellFullDisk();
}

// What he plays from here on does not outlast the game. He reads it between two levels, when he can make room.
void SDKEventsHandler::TellFullDisk() {
    const SceneFsm& scenes = SceneFsm::Instance();
    SceneType scene = scenes.GetCurrSceneType();
    if (scene == SceneType::None || scene == SceneType::Loading || scenes.IsLeaving()) return;
    if (scene != SceneType::Login && !CheckChainModel::IsLobbyFree()) return;
    if (!std::exchange(VersionManager::Instance().ToldFull, true)) Notice("UI_storagefull_notice_text");
}

// At the title, in a lobby where nothing else is open, or where he has just linked the account that has another game: that window
// opens over many others, also over a lost level when he has no energy for the next try.
static bool CanChoose() {
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Login) return true;
    const UIManager& windows = UIManager::Instance();
    return dynamic_cast<const ConnectUIController*>(windows.Front()) ||
           (!ClientMgr::Instance().IsInGame() && windows.OnlyThisUI(CheckChainModel::Lobby()));
}

// Then nothing of this device would be lost. Where the other one is less far, he may have chosen the wrong save there.
static bool GoesOnFromHere(const Profile& server) {
    std::optional<ChooseProgressData> there = ChooseProgressData::Read(server.Json);
    return !ProfileSync::Instance().HasNews() && there && there->MaxLevel >= ClientMgr::Instance().MaxLevel();
}

// Until somebody takes it the conflict is reported again and again. So it waits for a moment in which the player can choose.
void SDKEventsHandler::OnProfileConflict(const ProfileConflictEvent& event) {
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    // At the title one save may have come already, which the next loading reads; and the other device has gone on since.
    bool inited = SceneFsm::Instance().ClientInited || scene == SceneType::Login;
    if (CGVideoManager::Instance().IsVideoPlaying() || !inited || scene == SceneType::Loading) return;
    bool paid = StorageManager::Instance().GetStorage<StorageCommon>().RevenueCount > 0u;
    if (ClientMgr::Instance().MaxLevel() == 0 && !paid) {   // there is nothing to lose here
        event.Taken = ProfileSync::Instance().ResolveProfileConflict(event.ServerProfile, true);
        return;
    }
    if (!CanChoose()) {
        StorageManager::Instance().PlayedBefore = 0;   // he plays
        return;
    }
    if (!ProfileSync::Instance().IsConflictFresh()) return;
    event.Taken = (GoesOnFromHere(event.ServerProfile) && ProfileSync::Instance().ResolveProfileConflict(event.ServerProfile, true)) ||
                  ChooseProgressController::Open(event.ServerProfile);
}

// Who has put this device aside may have played on another one. What the game does by itself until that is known is nothing to lose.
void SDKEventsHandler::OnPause(bool paused) {
    auto& save = StorageManager::Instance();
    if (paused || !CanChoose() || ProfileSync::Instance().HasNews()) return;
    const bool played = save.PlayedBefore == 0;      // else he has only seen the title, or the server is being asked already
    if (played) save.ComeBack();
    ProfileSync::Instance().GetOrCreateProfile(*this, [&save, played](bool) { if (played) save.PlayedBefore = 0; });
}

void SDKEventsHandler::OnProfileReplaced(const ProfileReplacedEvent& event) {
    AchievementModel::Instance().RefreshAllEventListener();
    DailyTaskModel::Instance().RefreshAllEventListener();
    SpecialOfferSaleModel::Instance().ResetUserGroup();
    ActivityModel::Instance().Forget();
    NewUpgradeManager::Instance().Forget();
    UpdateCheckManager::Instance().Forget();
    ForgetPlayer();
    ClientMgr::Instance().Clear();   // or the old world would be written into the new save
    auto again = [] {
        SceneFsm::Instance().ClientInited = false;
        LocalizationManager::Instance().MatchLanguage();
        SceneFsm::Instance().BackToLogin();
    };
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Login) SceneFsm::Instance().ClientInited = false;
    else if (event.clear) again();
    else LockedNotice({"UI_profile_force_use_server_profile_desc", again});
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
        if (!VersionManager::Instance().ToldFull) Notice("UI_storagefull_notice_text");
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
