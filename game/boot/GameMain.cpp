#include "game/boot/GameMain.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/data/Preferences.h"
#include "engine/sound/Sound.h"
#include "game/boot/SDKEventsHandler.h"
#include "game/boot/SceneFsm.h"
#include "game/config/LocalizationManager.h"
#include "game/core/QualityManager.h"
#include "game/core/SystemInformation.h"
#include "game/lobby/SetModel.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/ResourcesManager.h"
#include "game/save/StorageManager.h"
#include "game/services/ChangeableConfig.h"
#include "game/services/CrashlyticsInit.h"
#include "game/services/DeepLinkPlugin.h"
#include "game/services/NotificationManager.h"
#include "game/services/ZIRA.h"
#include "game/services/ads/AdLogicManager.h"
#include "game/shop/store/Orders.h"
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
    ResourcesManager::Instance();            // from here on the content is what was downloaded
    StorageManager::Instance().Init();
    LocalizationManager::Instance().MatchLanguage();
    SystemInformation::Instance();           // the first login tells the advertising id
    APIManager::Instance();                  // whether there is a network, which the first loading asks
    AccountManager::Instance();
    APIManager::Instance().InitWebsocket();
    SetModel::Instance().Init();
    UIRoot::Instance();
    DeepLinkPlugin::Instance();              // hears of the links that lead here
    Orders::Instance();                      // delivers what was paid for in earlier runs
}

void GameMain::Started() {
    NotificationManager::ClearNotifications();   // of the last run
    SceneFsm::Instance().InitState();
    Run([]() -> Routine {
        co_await EndOfFrame();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGameStart);
    });
}

// Counts the runs in which values from afar have come; the store knows its players by it.
void GameMain::Step() {
    if (RFMWeightChangedFlag || !ChangeableConfig::Instance().HasNewRemoteData) return;
    RFMWeightChangedFlag = true;
    auto& preferences = Preferences::Instance();
    preferences.SetInt("RFMWeight", preferences.GetInt("RFMWeight") + 1);
}

void GameMain::OnFocus(bool gained) {
    if (gained) NotificationManager::ClearNotifications();
}

void GameMain::OnPause(bool paused) {
    Device::Instance().KeepAwake(!paused);
    if (paused) {
        AdLogicManager::Instance().RecordBackgroundTime();
        if (!Engine::Current().Covered()) NotificationManager::PushLocalNotifications();   // else he is still before it
        Sound::Instance().PauseEffects();
        return;
    }
    if (APIManager::Instance().HasLogin()) APIManager::Instance().HeartBeat();   // it may have been long
    Sound::Instance().ResumeMusic();
    Sound::Instance().ResumeEffects();
    NotificationManager::ClearNotifications();
    if (Clock::Instance().Time() > 5) AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_Background);
}

void GameMain::OnQuit() { NotificationManager::PushLocalNotifications(); }

void GameMain::OnLowMemory() { ResourcesManager::Instance().UnLoadAllCache(); }
