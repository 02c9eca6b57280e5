#include "game/lobby/MainUIController.h"

#include "engine/core/Clock.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/core/EventManager.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/TopUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/story/PlotManager.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/RovaSprintGroupController.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/UpgradePraise.h"
#include "game/lobby/worldmap/Map99Button.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/bonus/DailyBonusModel.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/meta/bonus/WatchVideoUIController.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/meta/dailytask/TaskProgressController.h"
#include "game/net/APIManager.h"
#include "game/net/GMCommonConfigManager.h"
#include "game/net/ProfileSync.h"
#include "game/restaurant/DecorateUIController.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/restaurant/ReputationUIController.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/SpinController.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/friends/FBModel.h"
#include "game/social/friends/InviteBackgroundController.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/mail/MailModel.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "proto/user_complain.pb.h"

#include <climits>

WINDOW(MainUIController, MainUIController::Path)

static void Open(const char* window, UIWindowType type = UIWindowType::Normal) { UIManager::Instance().OpenWindow(window, type); }

MainUIController* MainUIController::Open() { return UIManager::Instance().OpenWindow<MainUIController>(Path, UIWindowType::Fixed); }
MainUIController* MainUIController::Instance() { return UIManager::Instance().GetUIWindow<MainUIController>(Path); }

void MainUIController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    // Not read by the game: for anybody who needs the player's number without the save.
    Preferences::Instance().SetText("harrowplayerid", std::to_string(CurrentPlayerId()));
    StartObj = *view.StartButtonTransform;
    UpgradeObj = *view.UpgradeButtonTransform;
    *NewUpGradeUIController::LobbyButton = UpgradeObj;
    WorldObj = *view.WorldButtonTransform;
    RovaObj = *view.RovaButtonTransform;
    ShopObj = *view.ShopButtonTransform;
    DressObj = *view.DressButtonTransform;
    AchievementObj = *view.AchievementButtonTransform;
    UnionObj = *view.UnionButtonTransform;
    LetterObj = *view.LetterButtonTransform;
    DiningObj = *view.ReturnButtonTransform;
    TaskObj = *view.TaskButtonTransform;
    DailyBonusObj = *view.SignInButtonTransform;
    RewardVideoObj = *view.RewardVideoButtonTransform;
    FaceBookObj = *view.FacebookButtonTransform;
    mHeadIcon = *view.HeadGroupTransform;
    TopUIController& money = *view.TopUIView.transform->Get<TopUIController>();
    money.SetData({}, true);
    money.SetBanknoteUIActive(false);
    BindButtons();
    BindLists();
    LoadHead();
    Keep(EventDispatcher::Listen([this](const RoleHeadChangeEvent&) { LoadHead(); }));
    Keep(EventDispatcher::Listen([this](const RefreshUpgradeShopEvent&) { ShowDelivery(); }));
    Keep(EventDispatcher::Listen([this](const RefreshMailboxVisible&) { RefreshMailbox(); }));
    Keep(EventDispatcher::Listen([this](const RefreshPurchaseStoreEvent&) { RefreshStarterPackBtn(); }));
    Keep(EventDispatcher::Listen([](const StoreLeftEvent&) {
        if (WatchVideoTaskModel::Instance().CanWatchAd()) WatchVideoUIController::Open(RewardedVideoPositionEnum::E_CloseStore);
    }));
    Keep(EventDispatcher::Listen([this](const ReputationChangedEvent& event) { RefreshReputation(event.MapId, true); }));
    Keep(EventDispatcher::Listen([this](const ShowDeliveryEvent& event) { HideFor(event.Seconds); }));
    Keep(EventDispatcher::Listen([](const DeliveryShownEvent&) { UpgradePraise::Show(); }));
    Keep(EventDispatcher::Listen([this](const RefreshLobbyEvent&) { SetButtonsActive(); }));
    Keep(EventDispatcher::Listen([this](const PlayNextLevelEvent&) { OnClickStart(); }));
    Keep(EventDispatcher::Listen([this](const BackFromGuideEvent& event) { GoOnAfterGuide(event.Step); }));
    Keep(EventManager::Instance().Listen([this](const GMCommonConfigRefreshEvent&) { SetButtonsActive(); }));
    Keep(UIManager::Instance().Changed.Add([this](bool) { CheckClose(); }));
    CheckClose();
    WaitForView();
    Resized();
    SetButtonsActive();
    today = GameDay::Number(GameDay::Guess());
    Tween::Every(1, [this] { UpdateTime(); }).On(*this);
}

// What the player can collect or win today comes first.
static void ArrangeDailyButtons(MainUIController& lobby) {
    auto place = [](Node& tile, bool first) { tile.SetIndex(first ? 0 : INT_MAX); };
    place(*lobby.TaskObj, DailyTaskModel::Instance().GetFinishDailyTaskNum() < DailyTaskModel::Slots);
    place(*lobby.DailyBonusObj, DailyBonusModel::Instance().CheckIsHaveCanClaim());
}

void MainUIController::Init(std::shared_ptr<LevelCollection> next) {
    level = next;
    std::string number = next ? std::to_string(CommonUtils::GetLevelIndex(next->LevelId)) : "";
    view.StartLevelText->SetText(Text("&key.UI_GameStart_Level", number));
    SetButtonsActive();
    view.TopUIView.transform->Get<TopUIController>()->SetCoinUIActive(!isMap99());   // coins buy nothing on map 99
    ActivityButtonListController->ReloadFromData();
    ArrangeDailyButtons(*this);                      // there may be a new one
    RovaSprintGroupController& strip = *view.RovaSprintGroupView.transform->Get<RovaSprintGroupController>();
    if (isMap99()) strip.Init(ClientMgr::MAP_99_ID);
    else strip.Owner().SetActive(false);
}

bool MainUIController::isMap99() const {
    std::shared_ptr<LevelCollection> next = level.lock();
    return next && next->IsMap99;
}
bool MainUIController::IsMap99Done() const {
    const ClientMgr& client = ClientMgr::Instance();
    return isMap99() && (client.IsFinishMap99() || client.IsMap99Over());
}
bool MainUIController::OnMap() const { return SceneFsm::Instance().GetCurrSceneType() == SceneType::World; }
bool MainUIController::InKitchen() const { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && !isMap99(); }

// ---- Buttons

void MainUIController::BindButtons() {
    view.StartButtonButton->OnClick([this] { OnClickStart(); });
    view.StartGrayButtonButton->OnClick([this] {
        view.GrayBubbleTransform->SetActive(true);
        BubbleCloseButtonController::Open(*this, [this] { view.GrayBubbleTransform->SetActive(false); }, 5, true);
    });
    view.UpgradeButtonButton->OnClick([this] { OnClickUpgrade(); });
    view.WorldButtonButton->OnClick([this] { OnClickWorldBtn(); });
    view.ReturnButtonButton->OnClick([this] { OnClickDiningBtn(); });
    view.HeadGroupButton->OnClick([this] { OnClickHead(); });
    view.HeadGroupButton->SetEnabled(true);
    view.ReputationGroupButton->OnClick([] { ReputationUIController::Open(ClientMgr::Instance().CurrMapId()); });
    view.SetButtonButton->OnClick([] { ::Open("Common/Set"); });
    view.ShopButtonButton->OnClick([this] { OnClickShopBtn(); });
    view.TaskButtonButton->OnClick([] { ::Open("Common/DailyTask"); });
    view.SignInButtonButton->OnClick([] {
        ::Open("Common/DailyBonusUI", UIWindowType::PopupTip);
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventTapMenuDaiyBonus);
    });
    view.RovaButtonButton->OnClick([this] { OnClickMap99(); });
    view.StarterPackButtonButton->OnClick([] { StarterPackModel::Instance().TryOpenDialog(false); });
    view.RewardVideoButtonButton->OnClick([] {
        Sound::Instance().PlayEffect("sfx_button_l");
        ::Open("Common/WatchVideoUI");
    });
    view.FacebookButtonButton->OnClick([] { ConnectUIController::Prompt(); });
    view.InviteButtonButton->OnClick([] { InviteBackgroundController::Open(InviteTab::Invite); });
    view.LetterButtonButton->OnClick([] { ::Open("Common/FBMailBox"); });
    view.UnionButtonButton->OnClick([] { GuildHelper::Instance().EnterGuild(); });
    view.AchievementButtonButton->OnClick([this] { OnClickAchievementBtn(); });
    view.FriendButtonButton->OnClick([] { InviteBackgroundController::Open(InviteTab::Invite, "lobby"); });
    view.DressButtonButton->OnClick([this] { OnClickDressBtn(); });
}

void MainUIController::BindLists() {
    view.TaskProgressTransform->Add<TaskProgressController>();
    DailyTaskModel::Instance().checkTime = 0;
    ActivityButtonListController = &view.RightListScrollRectContent->Add<::ActivityButtonListController>();
    ActivityButtonListController->MainUIController = this;
    ActivityButtonListController->ReloadFromData();          // before SetButtonsActive puts the daily ones in order
}

static void GoHome(std::function<void(LevelCollection&)> entered = {}) {
    ClientMgr& client = ClientMgr::Instance();
    int mapId = client.HomeMapId();
    client.EnterGameScene(CommonUtils::GetWorldIdByMapId(mapId), client.GetCurrLevelIdByMapId(mapId), std::move(entered));
}

// On the world map, and when map 99 is won or its time is over, the player starts from their own restaurant.
void MainUIController::OnClickStart() {
    std::shared_ptr<LevelCollection> next = level.lock();
    if (!next || IsMap99Done())
        return GoHome([](LevelCollection&) {
            MainUIController* lobby = Instance();
            if (!lobby) return;
            // The dining hall, where stories take place, is ready one frame later. Presents that have come on the way are seen first,
            // and no lesson or notice of the lobby comes between.
            Tween::After(0, [lobby] {
                auto window = CheckChainModel::Instance().ExpectWindow();
                CommonGetRewardController::Open({}, OwnedBy(*lobby, [lobby, window] { lobby->OnClickStart(); }));
            }).On(*lobby);
        });
    std::function<void()> play = OwnedBy(*this, [next] { EnterGamePreController::Play(next); });
    if (!PlotManager::Instance().StartNextStory(play)) play();   // the player may have tapped before the lobby has told the next story
}

void MainUIController::StartGameWithGuide() {
    if (std::shared_ptr<LevelCollection> next = level.lock()) EnterGamePreController::Play(next, true);
    else OnClickStart();
}

void MainUIController::OnClickUpgrade() {
    if (!UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")) NewUpGradeUIController::Open();
}

void MainUIController::OnClickWorldBtn() { ClientMgr::Instance().BeforeEnterWorld({}); }

void MainUIController::OnClickDiningBtn() { GoHome(); }

void MainUIController::OnClickMap99() { ClientMgr::Instance().EnterMap99GameScene(); }

void MainUIController::OnClickShopBtn() {
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::None, {.placement = MonetizationIAPEventPlacement::PlacementLobbyShop});
}

void MainUIController::OnClickHead() { DressUIModel::Instance().OpenShop(); }

// The lobby is hidden while the player moves furniture, and comes back afterwards.
void MainUIController::OnClickDressBtn() {
    if (!DecorateUIModel::Instance().OpenDecorate(ClientMgr::Instance().CurrMapId())) return;
    CloseWindowWithinUIMgr(false);
    UIManager::Instance().WhenClosed(DecorateUIController::Path, *this, [] {
        if (!UIManager::Instance().IsChangingScene()) Open();
    });
}

void MainUIController::OnClickAchievementBtn() { ::Open("Common/AchievementsGroup"); }

// ---- Which buttons are shown

void MainUIController::SetButtonsActive() {
    ClientMgr& client = ClientMgr::Instance();
    const bool map99 = isMap99(), restaurant = SceneFsm::Instance().GetCurrSceneType() == SceneType::Game;
    struct {
        Node& button;
        bool shown;
    } buttons[] = {
        {*view.StartButtonTransform, restaurant},
        {*view.UpgradeButtonTransform, InKitchen()},
        {*view.DressButtonTransform, InKitchen()},
        {*view.ReturnButtonTransform, OnMap() || map99},
        {*view.ReputationGroupTransform, restaurant},
        {*view.UnionButtonTransform, !map99 && GuildModel::Instance().ShouldShowGuildIcon()},
        {*view.FriendButtonTransform, !map99 && FBModel::IsAvailable()},
        {*view.AchievementButtonTransform, !map99 && AchievementModel::Instance().ShouldShowAchievementIcon()},
        {*view.TaskButtonTransform, !map99 && DailyTaskModel::Instance().ShouldShowTaskIcon()},
        {*view.SignInButtonTransform, DailyBonusModel::Instance().ShouldShowDailyBonusIcon()},
        {*view.FacebookButtonTransform, FBModel::Instance().ShouldShowFBBindingIcon()},
        {*view.InviteButtonTransform, FBModel::IsAvailable() && !FBModel::Instance().ShouldShowFBBindingIcon()},
        {*view.RovaButtonTransform, !map99 && GMCommonConfigManager::Instance().GetBool("openMap99", false) && Map99Button::IsUnlocked()},
    };
    for (auto& [button, shown] : buttons) button.SetActive(shown);
    ArrangeDailyButtons(*this);

    if (restaurant) {
        StoreSaleModel::Instance().SetRedPoint();
        // Brings up rewards that were still due when the player left.
        if (ReputationModel* name = ReputationManager::Instance().GetModel(client.CurrMapId())) name->Refresh();
        RefreshReputation(client.CurrMapId(), false);
        RedPointCenter::Instance().Set("world", client.HasNewRestaurant());
        RedPointCenter::Instance().Set("guild.new", !PlayerSave().Guild.Joined);
    }
    RefreshWorldButton();
    RefreshStarterPackBtn();
    RefreshMailbox();
    FreshFree();
    ShowMap99Time();
    ShowDelivery();
}

// The button to the map shows once there is somewhere else to go. The dock is hidden with its last button.
void MainUIController::RefreshWorldButton() {
    ClientMgr& client = ClientMgr::Instance();
    bool somewhere = client.GetCurWorldMaxUnlockMap(client.CurrWorldId()) > 1 || client.CurrMapId() > 1 || client.GetCurrLevelIdByMapId(1) > 1020;
    view.WorldButtonTransform->SetActive(InKitchen() && (somewhere || client.RestaurantToOpen()));
    view.DockTransform->SetActive(std::ranges::any_of(view.DockTransform->Children(), &Node::Active));
    HighlightNextStep();
}

void MainUIController::HighlightNextStep() {
    bool restaurant = InKitchen() && ClientMgr::Instance().HasNewRestaurant();
    Breathing::Set(*view.WorldButtonTransform, restaurant);
    Breathing::Set(*view.StartButtonTransform, !restaurant);
}

void MainUIController::RefreshStarterPackBtn() {
    const StarterPackModel& pack = StarterPackModel::Instance();
    view.StarterPackButtonTransform->SetActive(pack.CheckIfCanOpen(false));
    view.StarterPackWordTextMesh->SetTerm(pack.CheckCanGetReward() ? "UI_lobby_present" : "UI_lobby_offer");
}

void MainUIController::RefreshMailbox() {
    view.LetterButtonTransform->SetActive(MailModel::Instance().HasMails() || FBModel::Instance().HasGifts());
    MailModel::Instance().CheckIsHaveNoReadSystemMails();
    FBModel::Instance().CheckIsNoReadHaveFriendGifts();
}

void MainUIController::RefreshRewardVideoBtn() {
    WatchVideoTaskModel& videos = WatchVideoTaskModel::Instance();
    view.RewardVideoButtonTransform->SetActive(videos.IsRVUnlocked());
    if (!videos.IsRVUnlocked()) return;
    videos.TryResetTask();
    // Only one gift is advertised at a time, and the free wheel comes first.
    const RewardsConfig* reward = videos.CanWatchAd() && !SpinController::IsFree() ? videos.GetCurrentReward() : nullptr;
    view.VideoIconImage->SetSprite(reward ? reward->AtlasPath + ":" + reward->Image : "UICommon:icon_video");
}

void MainUIController::FreshFree() {
    view.FreeBubbleTransform->SetActive(SpinController::IsFree());
    RefreshRewardVideoBtn();
}

void MainUIController::LoadHead() {
    RoleManager::Instance().GetMainRoleIconAsync([window = Ref<MainUIController>(this)](SpriteRef head) {
        if (window) window->UpdateHead(head);
    });
}

void MainUIController::UpdateHead(SpriteRef head) {
    if (head) view.HeadIconImage->SetSprite(std::move(head));
}

// Asks whether support has answered a letter.
void MainUIController::RefreshContactUsRedPoint() {
    using namespace Tessaly::Network::API::Protocol;
    APIManager::Instance().Send(
        ContactUsModel::Instance(), CCheckUserComplainMessage(),
        [](const SCheckUserComplainMessage& reply) {
            if (!reply.result()) return;
            RedPointCenter::Instance().Set("setting.contact_us", 1);
            ContactUsModel::Instance().NeedRefreshMsgList = true;
        });
}

// ---- Reputation

void MainUIController::RefreshReputation(int mapId, bool animated) {
    const ReputationModel* model = OnMap() ? nullptr : ReputationManager::Instance().GetModel(mapId);
    if (!model) return view.ReputationGroupTransform->SetActive(false);
    RedPointCenter::Instance().Set("reputation", model->HasReward());
    const std::vector<Node*>& stars = view.GradeTransform->Children();
    for (size_t i = 0; i < stars.size(); ++i)
        stars[i]->Get<Image>()->SetSprite(static_cast<int>(i) < model->ShowLevel() ? "UICommon:icon_star" : "UICommon:icon_star_empty");

    int now = model->ShowCurExp(), need = model->ShowCurNeedExp();
    int before = std::exchange(oldReputation, now), wanted = std::exchange(oldReputationNeed, need);
    if (now != before || need != wanted) counting.Kill();   // it would end with outdated numbers
    auto show = [this, now, need] {
        view.ReputationText->SetText(need > 0 ? fmt::format("{}/{}", now, need) : "Max");
        view.ReputationFillImage->SetFill(need > 0 ? Ratio(now, need) : 1);
    };
    if (!animated || need <= 0 || before >= now || now >= wanted) return show();
    EffectManager::Instance().FlyReputation(Owner(), {}, view.GradeTransform->World(), 2);
    counting = Sequence().Wait(1.3f).Append(Tween::Value(before, now, 1, [this, need](int shown) {
        view.ReputationText->SetText(fmt::format("{}/{}", shown, need));
        view.ReputationFillImage->SetFill(Ratio(shown, need));
    })).Call(show).On(*this);
}

// ---- Each second

// Once map 99 is won or its time is over, a grey button replaces the start button and says when the next kitchen is ready.
void MainUIController::ShowMap99Time() {
    view.StartGrayButtonTransform->SetActive(IsMap99Done());
    if (!isMap99()) return;
    view.StartButtonTransform->SetActive(!IsMap99Done());
    const ClientMgr& client = ClientMgr::Instance();
    std::string left = CommonUtils::FormatLongToTimeStr(client.GetMap99CD() * 1000);
    view.GrayTimeText->SetText(client.IsMap99Over() ? Text("UI_Map99_ready") : Text("&key.UI_Map99_Tutorial_2", left));
}

// Once an upgrade is delivered, its next step can be bought, so this updates the badge too.
void MainUIController::ShowDelivery() {
    if (InKitchen()) RedPointCenter::Instance().Set("newupgrade", CommonUtils::GetRecommendCookerId(ClientMgr::Instance().CurrMapId()) != 0);
    auto left = [] { return NewUpgradeManager::Instance().GetLastTime(); };
    view.CountDownTransform->SetActive(left() > 0);
    if (left() > 0) CommonUtils::CountDown(*view.DeliveryTimeText, left, [this] { ShowDelivery(); });
}

void MainUIController::UpdateTime() {
    ShowMap99Time();
    const RedPointCenter& marks = RedPointCenter::Instance();
    if (marks.Get("store") || marks.Get("storeNewRova")) StoreSaleModel::Instance().SetRedPoint();   // the sale may just have ended
    if (ClientMgr::Instance().IsInGame()) return;
    CheckDay();
    HelpToStart();
}

// On a new day, runs the same checks as on arrival in the lobby.
void MainUIController::CheckDay() {
    if (ProfileSync::Instance().Busy() || !CheckChain::Instance()) return;   // the save may still change: another device may have a newer one
    int now = GameDay::Number(GameDay::Guess());
    if (std::exchange(today, now) != now) CheckChain::Instance()->Check();
}

// Up to level 30 of the first restaurant, a hand points at the start button if the player hesitates, sooner for newer players.
void MainUIController::HelpToStart() {
    int next = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    if (OnMap() || covered || ClientMgr::Instance().CurrMapId() != 1 || next > 1030) return;
    float patience = next < 1011 ? 5 : next < 1021 ? 10 : 15;   // seconds
    if (++onClickTime < patience) return;
    onClickTime = 0;
    StartGameSoftGuide();
}

// The tap that ends a lesson, and so brings the hand, doesn't take it away again.
void MainUIController::Step() {
    WaitForView();
    const Input& input = Input::Instance();
    if (input.Touches().empty()) return;
    onClickTime = 0;
    if (input.WentDown() && hintFrame != Clock::Instance().Frame()) StopGameSoftGuide();
}

// The lobby takes no taps while the view is still on its way to the hall, and while news is looked for there. The last one counts after that,
// unless something has opened.
void MainUIController::WaitForView() {
    UpdateTaps();
    if (!ClientMgr::Instance().IsInGame() && !CheckChainModel::Instance().checking()) {
        Ref<Button> button = std::exchange(tapped, {});
        PointerEvent press;
        if (button && button->Running() && CheckChainModel::IsLobbyFree()) button->OnPointer(PointerKind::Submit, press);
    } else if (Input::Instance().WentDown() && !covered) {
        tapped = {};
        for (Button* each : Owner().GetAllBelow<Button>(false)) {
            Vec2 point;
            bool hit = Screen::Instance().ToNode(each->Owner(), Input::Instance().Position(), point) && each->Owner().Rect().Contains(point);
            if (hit) tapped = each;
        }
    }
}

void MainUIController::UpdateTaps() {
    CanvasGroup& all = *Owner().Get<CanvasGroup>();
    all.Interactable = !covered;
    all.BlocksTaps = !covered && !ClientMgr::Instance().IsInGame();
}

void MainUIController::StartGameSoftGuide() {
    if (view.HintTransform->Active() || WorldGuideManager::Instance().IsRunning()) return;
    view.HintTransform->SetActive(true);
    hintFrame = Clock::Instance().Frame();
    hint = Tween::MoveAnchored(*view.HintTransform, view.HintTransform->Anchored() + Vec2{-34, 22}, 0.5f).Ease(Ease::InOutSine).BackAndForth();
}

void MainUIController::StopGameSoftGuide() {
    if (!view.HintTransform->Active()) return;
    hint.Kill();
    view.HintTransform->SetAnchored({-70, 30});
    view.HintTransform->SetActive(false);
}

void MainUIController::StartGameGuide(bool goesOn) {
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_StartGameCommon;
    guide.target = *view.StartButtonTransform;
    guide.isSave = false;
    guide.ArrowType = GuideArrowType::LeftArrow;
    guide.callback = [this, goesOn] {
        if (goesOn) StartGameWithGuide();
        else OnClickStart();
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// After the guide about furniture, Pip has a last word.
void MainUIController::GoOnAfterGuide(GuideStepEnum step) {
    if (step != GuideStepEnum::E_Decorate_Flow) return StartGameSoftGuide();
    WorldGuideManager::Instance().TryShowGuide({.step = step,
                                                .subStep = 5,
                                                .target = *view.StartButtonTransform,
                                                .callback = [this] { StartGameSoftGuide(); },
                                                .tutorialId = 11004,
                                                .fullClick = true,
                                                .showMask = false,
                                                .showArrow = false});
}

// ---- Layout

void MainUIController::Resized() {
    if (!view.transform) return;
    float size = CommonUtils::GetUISizeScale();
    for (Node* corner : {&*view.LeftTopTransform, &*view.TopTransform, &*view.RightTopTransform, &*view.LeftTransform, &*view.RightTransform,
                         &*view.LeftBottomTransform, &*view.RightBottomTransform, &*view.StripTransform})
        corner->SetScale(size);
}

void MainUIController::HideFor(float seconds) {
    hiddenOnRequest = true;
    CheckClose();
    Tween::After(seconds, [this] {
        hiddenOnRequest = false;
        CheckClose();
    }).On(*this);
}

void MainUIController::PopIn() {
    if (covered) return;
    CanvasGroup& all = *Owner().Get<CanvasGroup>();
    all.Alpha = 0;
    hiding.Kill();
    hiding = Tween::Fade(all, 1, 0.2f);
}

void MainUIController::CheckClose() {
    bool others = hiddenOnRequest || !UIManager::Instance().OnlyThisUI({Path, "Common/Waiting", "Common/CommonTextUI", "Common/WorldScrollMap",
                                                                        "Common/TipBox", "Common/TipReward"});
    if (std::exchange(covered, others) == others) return;
    UpdateTaps();                                           // rewards that come before the next Step already fly to the lobby's bar
    CanvasGroup& all = *Owner().Get<CanvasGroup>();
    hiding.Kill();
    float alpha = others ? 0 : 1;
    // The coins of a won level belong to the lobby. They land first, and are counted.
    float flight = others ? EffectManager::Instance().SecondsInFlight() : 0;
    if (IsOpen()) hiding = Tween::Fade(all, alpha, 0.16f).Delay(flight > 0 ? flight + 0.6f : 0.05f);
    else all.Alpha = alpha;                                 // on a retry, the level's window opens before the lobby
}
