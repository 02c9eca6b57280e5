#include "game/social/friends/InviteBackgroundController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/AccountManager.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/friends/FBModel.h"
#include "game/social/friends/Head.h"
#include "game/social/friends/InviteFriend.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"
#include "views/InviteItemView.h"

WINDOW(InviteBackgroundController, "Common/InviteBackground")

static bool SignedIn() { return AccountManager::Instance().HasBindFacebook(); }

static void AskToSignIn() {
    ConnectUIController::Prompt();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventBindFacebookPop, "invite", "", "", "", true);
}

InviteBackgroundController* InviteBackgroundController::Open(InviteTab tab, const std::string& entrance) {
    if (!entrance.empty()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventSocialPop, entrance);
    return UIManager::Instance().OpenWindow<InviteBackgroundController>("Common/InviteBackground", UIWindowType::PopupTip, [tab](auto& window) {
        window.SelectTab(SignedIn() ? tab : InviteTab::Invite);
        if (window.selectTabType == InviteTab::Invite) window.Run(window.RunGuide());
    });
}

void InviteBackgroundController::PrivateAwake() {
    const std::pair<Toggle*, InviteTab> tabs[] = {
        {&*view.StorButtonToggle, InviteTab::Send}, {&*view.DiamondButtonToggle, InviteTab::Ask}, {&*view.InviteTabToggle, InviteTab::Invite}};
    for (auto [toggle, tab] : tabs) Keep(toggle->Changed.Add([this, tab = tab](bool on) { if (on) SelectTab(tab); }));
    view.ToInviteButton->OnClick([this] { SelectTab(InviteTab::Invite); });
    view.SendallButtonButton->OnClick([this] { OnButtonAllClick(); });
    view.InviteByLinkButton->OnClick([this] { Invite(false); });
    view.InviteBySocialButton->OnClick([this] { Invite(true); });
    view.LoginButtonButton->OnClick(AskToSignIn);
    Keep(EventDispatcher::Listen([this](const RefreshFacebookFriendsEvent&) { Refresh(); }));
    Keep(EventDispatcher::Listen([this](const SentToFriendGiftEvent&) { Refresh(); }));
    view.DescribeText->SetText(HowTo());
    inviteFriend = view.MainGroupTransform->Add<InviteFriend>();
}

// The player may have signed in since.
void InviteBackgroundController::OnReloadWindow() {
    FBModel::Instance().RequestFacebookFriendsList();
    Refresh();
}

std::string InviteBackgroundController::HowTo() const {
    int level = GameConfigManager::Instance().GlobalConfig.InviteRewardLevel;
    return Text("UI_social_invite_howto_msg", CommonUtils::GetDisplayIDByLevelId(level));
}

// ---- Tabs

void InviteBackgroundController::SelectTab(InviteTab tab) {
    if (tab == selectTabType) return;
    selectTabType = tab;
    view.StorButtonToggle->SetQuietly(tab == InviteTab::Send);
    view.DiamondButtonToggle->SetQuietly(tab == InviteTab::Ask);
    view.InviteTabToggle->SetQuietly(tab == InviteTab::Invite);
    Refresh();
    FBModel::Instance().RequestFacebookFriendsList();
    if (tab == InviteTab::Invite) inviteFriend->EnterInviteFriend();
}

void InviteBackgroundController::Refresh() {
    bool invites = selectTabType == InviteTab::Invite, signIn = !invites && !SignedIn();
    friends = invites || signIn                  ? std::vector<std::string>()
              : selectTabType == InviteTab::Send ? FBModel::Instance().FBFriendsSendingTo()
                                                 : FBModel::Instance().FBFriendsAskingFor();
    view.InviteTransform->SetActive(invites);
    view.InviteByLinkTransform->SetActive(invites);
    view.InviteBySocialTransform->SetActive(invites);
    view.ToInviteTransform->SetActive(!invites);
    view.LoginButtonTransform->SetActive(signIn);
    view.SendallButtonTransform->SetActive(!friends.empty());
    view.SendallButtonButton->SetInteractable(true);
    view.AllWordTextMesh->SetTerm(selectTabType == InviteTab::Send ? "UI_button_send_all" : "UI_button_ask_all");
    view.FriendsTransform->SetActive(!friends.empty());
    view.EmptyTransform->SetActive(signIn || (!invites && friends.empty() && !FBModel::Instance().IsLoadingLists()));
    bool known = FBModel::Instance().HasLists();
    const char* nobody = !known ? "UI_Common_NoInternet_Tips" : FBModel::Instance().HasFriends() ? "UI_Friends_AllDone" : "UI_Friends_None";
    view.EmptyWordsTextMesh->SetTerm(signIn ? "UI_Mail_SignIn" : nobody);
    ShowFriends();
}

void InviteBackgroundController::ShowFriends() {
    LongList::Show<InviteItemView>(*view.FriendsScrollRect, friends.size(), [this](InviteItemView& row, int index) {
        const std::string& id = friends[static_cast<size_t>(index)];
        const FacebookFriendInfoModel* person = FBModel::Instance().FindFriend(id);
        if (!person) return;
        bool sends = selectTabType == InviteTab::Send;
        row.NameText->SetPlainText(person->Name);
        CommonUtils::ShowFriend(*row.HeadGroupView.IconImage, person);
        row.ButtonWordTextMesh->SetTerm(sends ? "UI_Friends_SendOne" : "UI_Friends_AskOne");
        row.ButtonButton->SetInteractable(true);
        row.ButtonButton->OnClick([id, sends, button = Ref<Button>(*row.ButtonButton)] {
            button->SetInteractable(false);                  // until the answer has come
            ZIRA::Instance().SendGameEvent(sends ? GameEventType::GameEventSocialSend : GameEventType::GameEventSocialAsk);
            if (sends) FBModel::Instance().SendGifts({id});
            else FBModel::Instance().AskGifts({id});
        });
    });
}

void InviteBackgroundController::OnButtonAllClick() {
    view.SendallButtonButton->SetInteractable(false);        // until the answer has come
    bool sends = selectTabType == InviteTab::Send;
    ZIRA::Instance().SendGameEvent(sends ? GameEventType::GameEventSocialSendAll : GameEventType::GameEventSocialAskAll);
    if (sends) FBModel::Instance().SendGifts(friends);
    else FBModel::Instance().AskGifts(friends);
}

// ---- Inviting

void InviteBackgroundController::Invite(bool bySocialNetwork) {
    if (bySocialNetwork && !SignedIn()) AskToSignIn();
    else inviteMessengerSuccess = ShareModel::Instance().SystemInvite();
    ZIRA::Instance().SendGameEvent(bySocialNetwork ? GameEventType::GameEventSocialInviteFacebook : GameEventType::GameEventSocialInviteSystem);
}

void InviteBackgroundController::OnPause(bool paused) {
    if (paused || !std::exchange(inviteMessengerSuccess, false)) return;
    NoticeController::Open(*this, {.DescString = HowTo()});
}

// ---- The guide through the tabs; it starts over each time until the player has seen all of it

// Waits until the player has taken the rewards for friends who have joined.
Routine InviteBackgroundController::RunGuide() {
    co_await Seconds(0.2f);
    co_await Until([this] { return !inviteFriend->IsLoading(); });
    for (int frame = 0; frame < 2; ++frame) co_await EndOfFrame();   // the reward window needs these to open
    co_await Until([] { return !UIManager::Instance().GetUIWindow(CommonGetRewardController::Path); });
    ShowGuide(1);
}

void InviteBackgroundController::ShowGuide(int step) {
    static constexpr int texts[] = {0, 8002, -1, 8003, -1, 8004};
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_FriendInviteAskSend;
    guide.subStep = step;
    guide.tutorialId = texts[step];
    guide.isSave = step == 5;
    guide.target = Owner();
    if (guide.tutorialId < 0) {
        InviteTab next = step == 2 ? InviteTab::Ask : InviteTab::Send;
        guide.target = step == 2 ? *view.DiamondButtonTransform : *view.StorButtonTransform;
        guide.isOval = true;
        guide.radiusScale = 1.2f;
        guide.callback = [this, next, step] {
            SelectTab(next);
            ShowGuide(step + 1);
        };
    } else {
        guide.fullClick = true;
        guide.showArrow = false;
        guide.radiusScale = 0;
        guide.callback = [this, step] { if (step < 5) ShowGuide(step + 1); };
    }
    if (!WorldGuideManager::Instance().IsFinished(guide.step)) WorldGuideManager::Instance().TryShowGuide(guide);
}
