#include "game/lobby/LoginController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/WindowIcon.h"
#include "engine/ui/Controls.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/ServerClock.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/video/CGVideoManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/lobby/MainUIController.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/PlayerPropertiesManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/SDK.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/wardrobe/create/CreateRoleUIModel.h"
#include "game/world/ChooseProgressController.h"
#include "game/world/ClientMgr.h"
#include "platform/SocialAccess.h"

WINDOW(LoginController, "Common/Login")

static constexpr float loginTimeout = 60;   // seconds for a login; requests to the server time out before that

// What every new player gets.
static void GiveStartingGoods() {
    const ItemChangeReasonArgs reason{ItemChangeReason::CreateProfile};
    const GameConfigManager& tables = GameConfigManager::Instance();
    DiamondModel::Instance().AddDiamond(tables.GlobalConfig.GemInitialAmount, reason);
    CoinModel::Instance().AddCoinByWorldId(1, tables.GlobalConfig.CoinInitialAmount, reason);   // whatever world the last save was in
    EnergyModel::Instance().AddEnergy(tables.GlobalConfig.MaxUserEnergy, reason);
    PlayerSave().LastAddEnergyTime = APIManager::Instance().GetServerTime();
    for (const BoostConfig& boost : tables.BoostConfigs)
        if (boost.InitAmount > 0) StoreUIModel::Instance().AddBoost(boost.BoostId, boost.InitAmount, reason);
}

LoginController* LoginController::Open() {
    return UIManager::Instance().OpenWindow<LoginController>("Common/Login", UIWindowType::Fixed, [](LoginController& window) {
        window.RefreshFacebookButton();
        // New players needn't tap Play, and don't see it. Others must: another device may have taken over their game.
        const bool plays = PlayerSave().RoleData.CreatedTime == 0 && ClientMgr::Instance().MaxLevel() == 0;
        window.view.PlayButtonTransform->SetActive(!plays);
        if (plays) window.Play();
    });
}

void LoginController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.PlayButtonButton->OnClick([this] { Play(); });
    view.FacebookButtonButton->OnClick([this] { BindFacebook(); });
    view.LoginButtonButton->OnClick([this] { ConnectUIController::Open(OwnedBy(*this, [this] { EnterWithAccount(); })); });
    CreateRoleUIModel::Instance().SignIn = OwnedBy(*this, [this] { BindFacebook(); });
    // The server may replace the save by a new one.
    Keep(EventManager::Instance().Listen([](const ProfileReplacedEvent&) { StorageManager::Instance().RunOnce(GiveStartingGoods); }));
}

void LoginController::Started() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventLoginScreen);
    if (Node* burger = Owner().FindBelow("Burger")) ShowAsIcon(*burger);
    StorageManager::Instance().RunOnce(GiveStartingGoods);
}

void LoginController::RefreshFacebookButton() {
    view.FacebookButtonTransform->SetActive(SocialAccess::Instance().Supported() && !AccountManager::Instance().HasBindFacebook());
}

void LoginController::Lock(bool locked) {
    view.PlayButtonButton->SetInteractable(!locked);
    view.FacebookButtonButton->SetInteractable(!locked);
}

void LoginController::Play() {
    Lock(true);
    Run(LogIn());
}

Routine LoginController::LogIn() {
    WaitingManager::Instance().OpenWindow(loginTimeout, 0.5f);
    // A new player goes on to a window that covers this one. On a slow machine, it would be seen without its wall for a moment.
    if (!CreateRoleUIModel::Instance().IsCreated()) {
        Atlases::Instance().Load("UICommon/Frame");
        Atlases::Instance().Load("DressUI/Room");
    }
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventLoginPlayStart);
    auto result = std::make_shared<std::optional<bool>>();
    AccountManager::Instance().Login(*this, [result](bool success) { *result = success; });
    // The time in which the player chooses between two saves doesn't count. After `loginTimeout` the game begins without the server.
    for (float waited = 0; !*result && waited < loginTimeout; co_await NextFrame())
        if (!ChooseProgressController::IsOpenWindow()) waited += Clock::Instance().RealDelta();
    bool success = result->value_or(false);
    ZIRA::Instance().SendGameEvent(success ? GameEventType::GameEventLoginPlayFinish : GameEventType::GameEventLoginPlayFailure);
    if (success) {
        SDK::Instance().TrackSocialLogin();
        PlayerPropertiesManager::Instance().Init();
    } else {
        ServerClock::Instance().NoteNoAnswer();
    }
    for (int frame = 0; frame < 60 && !Atlases::Instance().Ready(); ++frame) co_await NextFrame();
    WaitingManager::Instance().CloseWindow();
    CreateRole();
}

void LoginController::BindFacebook() {
    Lock(true);
    WaitingManager::Instance().OpenWindow(loginTimeout);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventLoginFacebookStart);
    AccountManager::Instance().BindFacebook(*this, [this](bool success) {
        WaitingManager::Instance().CloseWindow();
        if (!success) {
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventLoginFacebookFailure);
            Lock(false);
            NoticeController::Open(*this, {.DescString = Text("UI_bind_fb_fail_authen_error_text")});
            return;
        }
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventLoginFacebookFinish);
        SDK::Instance().TrackSocialLogin();
        view.FacebookButtonTransform->SetActive(false);
        const CreateRoleUIModel& character = CreateRoleUIModel::Instance();
        CommonUtils::ShowCommonTip(character.IsWaiting() && !character.IsCreated() ? "UI_LinkAccount_New" : "UI_LinkAccount_Success");
        PlayerPropertiesManager::Instance().Init();
        // A player who is creating a character goes on from that window, with the account's character or the new one.
        if (!CreateRoleUIModel::Instance().IsWaiting() && !UIManager::Instance().IsChangingScene()) CreateRole();
    });
}

void LoginController::EnterWithAccount() {
    RefreshFacebookButton();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventEnterGameLoadingStart);
    CreateRoleUIModel::Instance().Open([](bool created) {
        PlayerPropertiesManager::Instance().Init();
        StoreUIModel::Instance().TryGetNewStoreTest();
        EnterAfterLogin(created);
    });
}

void LoginController::CreateRole() {
    CreateRoleUIModel::Instance().Open([](bool created) {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventEnterGameLoadingStart);
        EnterAfterLogin(created);
    });
    if (CreateRoleUIModel::Instance().IsWaiting()) CGVideoManager::Instance().PreloadVideo();   // the film follows the making of the cook
}

static void EnterRestaurant(bool created) {
    ClientMgr& client = ClientMgr::Instance();
    if (!created) return client.EnterCurGameScene();
    client.EnterCurGameScene([](LevelCollection& level) {
        if (level.MapRoot) level.MapRoot->ScrollTo(1, false);
        if (MainUIController* lobby = MainUIController::Instance()) lobby->OnClickStart();
    });
}

void LoginController::EnterAfterLogin(bool created) {
    StorageManager::Instance().LastPlayedBeforeReturn = 0;   // the player is playing now
    ClientMgr& client = ClientMgr::Instance();
    const bool film = CGVideoManager::Instance().ShouldShowCGVideo();
    created = created || (film && client.MaxLevel() == 0);   // the game was closed during the film: still a new player
    client.FirstTimeIntoGame = created;
    auto& store = StoreUIModel::Instance();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRfmTypeLogin, std::to_string(store.GetClientType()), store.GetPlayerPurchaseTypeName());
    if (!film) return EnterRestaurant(created);
    auto& windows = UIManager::Instance();
    windows.CloseWindow("Common/Login");
    windows.OpenWindow("Common/CurtainUI", UIWindowType::Normal);
    CGVideoManager::Instance().PlayVideo(UIRoot::Instance().mRoot(), [created] {
        PlayerSave().PlayCG = true;
        EnterRestaurant(created);
    });
}
