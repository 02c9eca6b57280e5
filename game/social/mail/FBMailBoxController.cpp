// The letter box: letters from the game, and presents from friends.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/net/AccountManager.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/friends/FBModel.h"
#include "game/social/friends/Head.h"
#include "game/social/mail/MailController.h"
#include "game/social/mail/MailModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "proto/mail.pb.h"
#include "views/FBMailBoxItem2View.h"
#include "views/FBMailBoxItemView.h"
#include "views/FBMailBoxView.h"

using Tessaly::Network::API::Protocol::Mail;

namespace {

// Shows either the game's letters or friends' presents in one shared scroll area, depending on the
// tab. Choosing a tab draws what the models already hold and then asks for newer data, and their
// events redraw the list if it belongs to the tab shown. Each redraw copies the ids in row order,
// and a row looks up its letter or present by id when it is filled, so one that has gone in the
// meantime is simply not filled. A tap marks the entry as read, then opens the letter or answers
// the friend.
class FBMailBoxController : public WindowOf<FBMailBoxView> {
    void PrivateAwake() override {
        Keep(view.SystemButtonToggle->Changed.Add([this](bool on) { if (on) SelectTab(false); }));
        Keep(view.FriendButtonToggle->Changed.Add([this](bool on) { if (on) SelectTab(true); }));
        view.FBButtonButton->OnClick([] { ConnectUIController::Prompt(); });
        // Events for the tab that isn't shown need no redraw, as SelectTab draws it when it is
        // chosen. The listeners hold copies of this lambda, because the local one ends with
        // PrivateAwake.
        auto refresh = [this](bool ofFriends) { if (friends == ofFriends) Refresh(); };
        Keep(EventDispatcher::Listen([=, this](const RefreshSystemMailEvent&) {
            refresh(false);
            if (UIManager::Instance().Front() == this) MailController::Deliver();   // not over a letter that the player is reading
        }));
        Keep(EventDispatcher::Listen([=](const ClaimedSystemMailRewardEvent&) { refresh(false); }));
        Keep(EventDispatcher::Listen([=](const RefreshFriendMailEvent&) { refresh(true); }));
        Keep(EventDispatcher::Listen([=](const RefreshFacebookFriendsEvent&) { refresh(true); }));   // also raised if they can't be loaded
        if (!FBModel::IsAvailable()) {                       // no presents from friends, no tabs: the letters take their place
            view.TabsTransform->SetActive(false);
            view.LettersTransform->SetOffsets(view.LettersTransform->OffsetLow(), view.LettersTransform->OffsetHigh() + Vec2{0, 78});
        }
        // Set quietly because SelectTab is called directly below; if the toggle's handler ran too,
        // the letters would be drawn and requested twice.
        view.SystemButtonToggle->SetQuietly(true);
        SelectTab(false);
    }
    // The player may have read a letter or signed in since.
    void OnReloadWindow() override {
        // Only the friends are asked for again here; letters are redrawn from what MailModel
        // holds, which is enough to show one as read.
        if (friends) FBModel::Instance().RequestFacebookFriendsList();
        Refresh();
    }

    void SelectTab(bool ofFriends) {
        friends = ofFriends;
        // Drawn before the request, so that the player sees what is already there instead of
        // waiting for the answer.
        Refresh();
        if (friends) FBModel::Instance().RequestFacebookFriendsList();
        else MailModel::Instance().RequestMailList();
    }
    void Refresh() {
        bool signIn = friends && !AccountManager::Instance().HasBindFacebook();
        // Without a linked account neither list is filled. The count of 0 then also hides the
        // scroll area below, so rows of the other tab don't remain behind the sign-in part.
        size_t rows = signIn ? 0 : friends ? ShowPresents() : ShowLetters();
        view.SignInTransform->SetActive(signIn);
        // An empty friends' tab has three cases: while the lists are loading there is no notice,
        // if they never came the notice speaks of the connection, and if they are there it says
        // that the box is empty.
        bool known = !friends || FBModel::Instance().HasLists(), awaited = friends && FBModel::Instance().IsLoadingLists();
        view.EmptyTransform->SetActive(!signIn && rows == 0 && !awaited);
        view.EmptyWordsTextMesh->SetTerm(known ? "UI_Mail_Empty" : "UI_Common_NoInternet_Tips");
        view.LettersTransform->SetActive(rows > 0);
    }

    size_t ShowLetters() {
        // The rows go by this copy of the ids, so their order holds until the next redraw even if
        // the model changes.
        mails.clear();
        for (auto& [id, mail] : MailModel::Instance().GetMails()) mails.push_back(id);
        LongList::Show<FBMailBoxItem2View>(*view.LettersScrollRect, mails.size(), [this](FBMailBoxItem2View& row, int index) {
            FillLetter(row, mails[static_cast<size_t>(index)]);
        });
        return mails.size();
    }
    static void FillLetter(FBMailBoxItem2View& row, const std::string& id) {
        std::shared_ptr<const Mail> mail = MailModel::Instance().Find(id);
        if (!mail) return;
        bool read = MailModel::Instance().GetIsReadStateById(id);
        RewardList rewards = MailModel::RewardsOf(*mail);
        row.NameText->SetPlainText(MailModel::GetSystemMailTitle(*mail));
        std::string note = MailController::TimeLeft(*mail);
        // The time left goes before the word for a read letter, which is shown only if there is no
        // time to tell.
        if (note.empty() && read) note = Text("UI_Mail_Read");
        row.NoteText->SetText(note);
        // Without a note, the name's lower edge moves from 40 to 10 and takes up the room that the
        // note would have had.
        row.NameTransform->SetOffsets({row.NameTransform->OffsetLow().x, note.empty() ? 10.0f : 40.0f}, row.NameTransform->OffsetHigh());
        row.NewTransform->SetActive(!read);
        row.IconImage->SetSprite(read ? "Mail:envelope_open" : "Mail:envelope");
        row.Image->SetSprite(rewards.Empty() ? "UICommon:card" : "UICommon:card_green");
        row.ButtonImage->SetSprite(rewards.Empty() ? "UICommon:button_blue" : "UICommon:button_green");
        row.DiamondBGTransform->SetActive(!rewards.Empty());
        // Only the first reward is shown in the row. The test is needed because an empty list has
        // no first element to read.
        if (!rewards.Empty())
            CommonUtils::SetRewardIconAndCountAuto(*row.DiamondBGView.IconImage, &*row.DiamondBGView.AmountText,
                                                   rewards.begin()->first, rewards.begin()->second, -1, "");
        // The handler keeps the id instead of the letter, which may have been replaced by the time
        // of the tap. The letter is marked before the check for unread ones, so that the check can
        // take it into account.
        row.ButtonButton->OnClick([id, badge = Ref<Node>(*row.NewTransform)] {
            MailModel::Instance().SetIsReadStateById(id, true);
            MailModel::Instance().CheckIsHaveNoReadSystemMails();
            badge->SetActive(false);
            MailController::Open(id, UIWindowType::PopupTip);
        });
    }

    size_t ShowPresents() {
        // Cleared even if the friends aren't known yet, so that no earlier presents stay in the
        // list.
        presents.clear();
        if (FBModel::Instance().HasFriends())                // otherwise all of them would seem to be from strangers
            for (auto& [id, gift] : FBModel::Instance().FBGifts()) presents.push_back(id);
        LongList::Show<FBMailBoxItemView>(*view.LettersScrollRect, presents.size(), [this](FBMailBoxItemView& row, int index) {
            FillPresent(row, presents[static_cast<size_t>(index)]);
        });
        return presents.size();
    }
    static void FillPresent(FBMailBoxItemView& row, const std::string& id) {
        const FBModel::FacebookGift* gift = FBModel::Instance().FBGifts().Find(id);
        if (!gift) return;
        const FacebookFriendInfoModel* from = FBModel::Instance().FindFriend(gift->from);   // null if they are no friends any more
        row.NameText->SetPlainText(from ? from->Name : Text("UI_mailbox_no_friend"));
        // `asked` tells a friend's plea for help from a present. A plea gets the plain card, a
        // blue button and no energy icon; a present gets the green ones and shows what it holds.
        row.NoteText->SetTerm(gift->asked ? "UI_mailbox_panel_needhelp_text" : "UI_mailbox_panel_info_text");
        CommonUtils::ShowFriend(*row.HeadGroupView.IconImage, from);
        row.Image->SetSprite(gift->asked ? "UICommon:card" : "UICommon:card_green");
        row.ButtonImage->SetSprite(gift->asked ? "UICommon:button_blue" : "UICommon:button_green");
        row.ButtonWordTextMesh->SetTerm(gift->asked ? "UI_mailbox_panel_help_text" : "UI_mailbox_panel_accept_btn");
        row.DiamondBGTransform->SetActive(!gift->asked);
        row.NewTransform->SetActive(!MailModel::Instance().GetIsReadStateById(id));
        // A row that is drawn again while its answer is still under way stays locked, so the same
        // present can't be answered twice from here.
        row.ButtonButton->SetInteractable(!FBModel::Instance().IsAnswering(id));
        Ref<Node> energy = *row.DiamondBGView.IconTransform, badge = *row.NewTransform;
        // `id` and `asked` are copied because `gift` points into the model and is only used while
        // the row is filled.
        row.ButtonButton->OnClick([id, asked = gift->asked, energy, badge, button = Ref<Button>(*row.ButtonButton)] {
            MailModel::Instance().SetIsReadStateById(id, true);
            FBModel::Instance().CheckIsNoReadHaveFriendGifts();
            badge->SetActive(false);
            if (asked) FBModel::Instance().ReplyGift(id);
            else FBModel::Instance().ClaimGift(id, energy->World());
            // Read again after the call, so the button is locked only if an answer is really under
            // way and stays usable otherwise.
            button->SetInteractable(!FBModel::Instance().IsAnswering(id));
        });
    }

    // Tells which tab is shown, and so which of the two lists of ids below the rows belong to.
    bool friends = false;
    std::vector<std::string> mails, presents;                // by row
};
WINDOW(FBMailBoxController, "Common/FBMailBox")

}  // namespace
