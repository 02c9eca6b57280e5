#include "game/boot/GameMain.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Scene.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "engine/sound/Sound.h"
#include "game/ads/AdLogicManager.h"
#include "game/boot/NotificationManager.h"
#include "game/boot/SDKEventsHandler.h"
#include "game/config/LocalizationManager.h"
#include "game/core/QualityManager.h"
#include "game/core/SystemInformation.h"
#include "game/downloads/ResourcesManager.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/ProfileSync.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/CrashlyticsInit.h"
#include "game/services/DeepLinkPlugin.h"
#include "game/services/SDK.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/ui/SetModel.h"
#include "game/ui/windows/UIRoot.h"

void GameMain::Start() {
    Node& node = Scene::Instance().Make("GameMain");
    node.KeepAcrossScenes();
    node.Add<QualityManager>();
    node.Add<SDKEventsHandler>();
    node.Add<GameMain>();
    node.Add<CrashlyticsInit>();
}

void GameMain::Created() {
    Device::Instance().KeepAwake(true);
    ResourcesManager::Instance();            // from here on downloaded content is used as well
    StorageManager::Instance().Init();
    ProfileSync::Instance();                 // finds out what the server has of the save
    LocalizationManager::Instance().MatchLanguage();
    SystemInformation::Instance();           // asks for the advertising id, which the first login copies into the save
    Http::Instance().userAgent = DeviceHelper::GetUserAgent();
    SDK::Instance();                         // finds out where the player came from
    APIManager::Instance();                  // finds out whether there is a network, for the first loading
    AccountManager::Instance();
    APIManager::Instance().InitWebsocket();
    SetModel::Instance().Init();
    UIRoot::Instance();
    DeepLinkPlugin::Instance();              // receives links that open the game
    Orders::Instance();                      // delivers what was paid for in earlier runs
}

void GameMain::Started() {
    NotificationManager::ClearNotifications();   // those of the last run
    SceneFsm::Instance().InitState();
    Run([]() -> Routine {
        co_await EndOfFrame();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGameStart);
    });
}

// Counts the runs that received remote values. Purchases add to this number, too; above 1, the store judges players by their payments.
void GameMain::Step() {
    if (rfmWeightChangedFlag || !ChangeableConfig::Instance().HasNewRemoteData) return;
    rfmWeightChangedFlag = true;
    auto& preferences = Preferences::Instance();
    preferences.SetInt("RFMWeight", preferences.GetInt("RFMWeight") + 1);
}

void GameMain::OnFocus(bool gained) {
    Device::Instance().KeepAwake(gained);
    if (gained) NotificationManager::ClearNotifications();
}

void GameMain::OnPause(bool paused) {
    Device::Instance().KeepAwake(!paused && Engine::Current().Focused());
    if (paused) {
        AdLogicManager::Instance().RecordBackgroundTime();
        if (!Engine::Current().Covered()) NotificationManager::PushLocalNotifications();   // if covered, the player is still here
        Sound::Instance().PauseEffects();
        return;
    }
    if (APIManager::Instance().HasLogin()) APIManager::Instance().HeartBeat();   // the pause may have been long
    Sound::Instance().ResumeMusic();
    Sound::Instance().ResumeEffects();
    NotificationManager::ClearNotifications();
    if (Clock::Instance().Time() > 5) AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_Background);
}

void GameMain::OnQuit() { NotificationManager::PushLocalNotifications(); }

void GameMain::OnLowMemory() { ResourcesManager::Instance().UnLoadAllCache(); }
