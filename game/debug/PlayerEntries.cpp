// The player's save, clothes, rooms and consent.
#include "engine/Engine.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Particles.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/core/DebugFlags.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/debug/DebugTools.h"
#include "game/downloads/FilePathTools.h"
#include "game/lobby/PrivacyPolicyController.h"
#include "game/net/PrivacyModel.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/wardrobe/create/CreateRoleUIModel.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/world/ClientMgr.h"
#include "platform/LocalNotifications.h"

using DebugMenu::Close, DebugMenu::Tell;

// Also deletes the device's id, so that no login brings the old save back.
static void ForgetEverything() {
    NoticeController::Open(UIManager::Instance(), {.DescString = "Forget this player and end the game?",
                                                   .OKCallback = [] {
                                                       auto& save = StorageManager::Instance();
                                                       save.ClearAll();
                                                       ProfileSync::Instance().ResolveProfileConflict({save.ToJson(), 0, true}, true);
                                                       Files::Delete(Files::DataFolder() + "/device");
                                                       Preferences::Instance().Flush();
                                                       Engine::Current().Quit();
                                                   },
                                                   .HasCancelButton = true});
}

// As if the server had a different save; it is a copy of this device's.
static void Conflict(const std::string& force, const std::string&) {
    Close();
    ++StorageManager::Instance().LocalVersion;       // otherwise the player wouldn't be asked
    EventManager::TriggerInMainThread(ProfileConflictEvent{.ServerProfile = {.Json = StorageManager::Instance().ToJson(),
                                                              .Version = ProfileSync::Instance().RemoteVersionACK(),
                                                              .Force = !force.empty()}});
}

static void ForgetConsent() {
    PrivacyModel::Instance().SetPrivacyAgreed(false);
    StorageManager::Instance().SaveToLocal();
    Preferences::Instance().Flush();
    Engine::Current().Quit();
}

static std::string FilesIn(const std::string& folder) {
    std::string text;
    for (const FileEntry& file : Files::List(folder)) {
        std::string written = TimeSpanExtensions::GetDateTimeString(file.time / 1000);
        text += file.folder ? FilesIn(folder + "/" + file.name) : fmt::format("{} {} {}\n", file.name, file.size, written);
    }
    return text;
}

// Also copies the list.
static void TellDownloads() {
    std::string text = FilesIn(FilePathTools::persistentDataPath_Platform());
    Device::Instance().SetClipboard(text);
    Tell(text.empty() ? "None" : text);
}

// To see how much time they take, and what they cover.
static void HideParticles() {
    Close();
    for (Particles* each : UIRoot::Instance().Owner().GetAllBelow<Particles>()) each->Owner().SetActive(false);
}

static const DebugArea player("Player", {
    {"Forget everything", ForgetEverything},
    {"Another save on the server", "anything: it wins", Conflict},
    {"Log in on another device", [] { Close(); EventManager::TriggerInMainThread(AccountLoginOtherDeviceEvent{}); }},
    {"The storage is full", [] { EventManager::TriggerInMainThread(DiskFullEvent{}); }},
    {"Show the waiting screen", [] { Close(); WaitingManager::Instance().OpenWindow(10, 5); }},
    {"Show all lobby buttons", [] { Close(); DebugFlags::Current().AllFeatures = true; ClientMgr::Instance().BeforeEnterWorld({}); }},
    {"Country", "us", [](const std::string& code, const std::string&) { StorageManager::Instance().GetStorage<StorageCommon>().Country = code; }},
    {"Variant of the tables", "name", [](const std::string& name, const std::string&) {
         Close();
         GameConfigManager::SetConfigScheme(name);
         SceneFsm::Instance().BackToLogin();
     }},
    {"A notification in 5 seconds", [] { LocalNotifications::Instance().Schedule({.id = 1, .title = "Title", .message = "Message", .seconds = 5}); }},
    {"Send a test report", "data, data", [](const std::string& first, const std::string& second) {
         ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookBind, first, second);
     }},
    {"List downloaded files", TellDownloads},
    {"Show the keys of texts", [] { Close(); LocalizationManager::Instance().ForceShowKey(); SceneFsm::Instance().BackToLogin(); }},
    {"Ask for consent", [] { Close(); PrivacyPolicyController::TryToShowPrivacy(); }},
    {"Withdraw consent", ForgetConsent},
    {"Hide the particles", HideParticles},
    {"Hide these tools", [] { Close(); DebugTools::Hide(); }},
    {"Turn the log off", [] { Log::SetEnabled(false); }},
});

static const DebugArea look("Clothes and rooms", {
    {"Make a character", [] { Close(); CreateRoleUIModel::Instance().Open({}); }},
    {"Open the dress shop", [] { Close(); DressUIModel::Instance().OpenShop(); }},
    {"Furnish the first restaurant", [] { Close(); DecorateUIModel::Instance().OpenDecorate(1); }},
    {"Reset the furniture", [] { PlayerSave().MapFurniture.Clear(); Tell("OK"); }},
    {"Take off all clothes", [] {
         PlayerSave().RoleData.Parts.Clear();
         if (Role* cook = RoleManager::Instance().mainRole()) cook->Forget();
     }},
    {"Remove all owned clothes", [] { PlayerSave().RoleData.OwnedParts.Clear(); PlayerSave().RoleData.OwnedSuit.Clear(); }},
    {"Put on an unknown piece", [] { PlayerSave().RoleData.Parts.Set(9999, 9999); }},
    {"Take that piece off", [] { PlayerSave().RoleData.Parts.Remove(9999); }},
});
