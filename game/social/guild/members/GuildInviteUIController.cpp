/*
 * Lets a guild member pick players from two tabs and invite them in one request. Choosing a tab
 * shows what its page already holds and asks the server if that page is empty; on the normal tab,
 * drawing the last row asks for more, so scrolling drives the paging. A reply is merged into its
 * own page and redrawn only if that tab is still the one shown. The selection is shared by both
 * tabs and kept by uid. A guide of four steps runs over the same controls and can itself select
 * the first row and send.
 */
#include "game/social/guild/members/GuildInviteUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/AccountManager.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildRequest.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"
#include "views/PlayerListCellView.h"

using namespace Tessaly::Network::API::Protocol;

WINDOW(GuildInviteUIController, "Guild/GuildInviteUI")

void GuildInviteUIController::Open() {
    // The guide begins half a second later, and StartGuide looks up its targets only when it is
    // called, so it works with the rows that exist by then.
    UIManager::Instance().OpenWindow<GuildInviteUIController>("Guild/GuildInviteUI", UIWindowType::PopupTip, [](GuildInviteUIController& window) {
        Tween::After(0.5f, [&window] { window.StartGuide(0); }).On(window);
    });
}

void GuildInviteUIController::PrivateAwake() {
    Keep(view.NormalPlayerToggleToggle->Changed.Add([this](bool on) { if (on) Switch(false); }));
    Keep(view.FriendToggleToggle->Changed.Add([this](bool on) { if (on) Switch(true); }));
    view.InviteButtonButton->OnClick([this] { ClickOnInvite(); });
    view.InviteButtonButton->SetInteractable(false);         // until a player is selected
    view.ShareToggleButton->OnClick([] {
        ShareModel::Instance().MessengerInvite();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventSocialInviteSystem);
    });
    // Once the prompt has closed, the current tab is chosen again, so that the check for a linked
    // account is repeated and the list can replace the sign-in part.
    view.BindButtonButton->OnClick([this] {
        ConnectUIController::Prompt();
        UIManager::Instance().WhenClosed(ConnectUIController::PromptPath, *this, [this] { Switch(friends); });
    });
    // This has to follow the handlers above: turning the toggle on is what runs Switch(false) and
    // asks for the first players.
    view.NormalPlayerToggleToggle->Set(true);
}

void GuildInviteUIController::Switch(bool toFriends) {
    friends = toFriends;
    bool linked = !friends || AccountManager::Instance().HasBindFacebook();
    view.SignInTransform->SetActive(!linked);
    view.PlayerListTransform->SetActive(linked);
    // Hidden here as well as in Refresh, because an account that isn't linked returns on the next
    // line and never gets there.
    view.NoFriendsTransform->SetActive(false);
    if (!linked) return;
    // Asked before Refresh, so that `loading` is already set and the notice for an empty list
    // stays hidden while the answer is awaited.
    if (CurrentPage().players.empty()) Request(friends);
    Refresh(true);
}

// One request at a time for each tab. Of friends there is only one page.
void GuildInviteUIController::Request(bool ofFriends) {
    Page& page = ofFriends ? fbPlayers : normalPlayers;
    // Sets the flag and tests its old value in one go. Both callbacks below have to clear it, or
    // this tab could never ask again.
    if (std::exchange(page.loading, true)) return;
    constexpr int perPage = 10;
    CGetRecommandPlayerList request;
    request.set_offset(ofFriends ? 0 : page.offset);
    request.set_count(perPage);
    request.set_is_fb(ofFriends);
    AskGuild(
        *this, request,
        [this, ofFriends, &page](const SGetRecommandPlayerList& reply) {
            page.loading = false;
            // Counts what was sent, not what was kept. If 2 of 10 players are known already, the
            // page grows by 8 but the offset by 10, so the next request starts after all that the
            // server has sent.
            page.offset += reply.players_size();
            size_t before = page.players.size();
            for (const RecommandPlayerInfo& player : reply.players())
                if (std::ranges::none_of(page.players, [&](const auto& known) { return known->uid() == player.uid(); }))
                    page.players.push_back(std::make_shared<RecommandPlayerInfo>(player));
            // With 10 players before and a reply of 10 known ones, nothing is redrawn. A first
            // reply that is empty has `before` at 0, so it does redraw, and the notice for an
            // empty list can appear.
            bool same = before > 0 && page.players.size() == before;   // to show the last row again would ask again at once
            if (ofFriends == friends && !same) Refresh(false);
        },
        [&page] { page.loading = false; });
}

void GuildInviteUIController::Refresh(bool fromTop) {
    auto show = [this](PlayerListCellView& cell, int place) { ShowPlayer(cell, static_cast<size_t>(place)); };
    LongList& list = LongList::Show<PlayerListCellView>(*view.PlayerListScrollRect, CurrentPage().players.size(), show);
    // Only a change of tab goes back to the top; a further page leaves the player where they were
    // scrolling.
    if (fromTop) list.ScrollTo(0);
    view.NoFriendsTransform->SetActive(!CurrentPage().loading && CurrentPage().players.empty());
}

void GuildInviteUIController::ShowPlayer(PlayerListCellView& cell, size_t place) {
    const RecommandPlayerInfo& player = *CurrentPage().players[place];
    cell.NameText->SetPlainText(player.name());
    cell.NoteText->SetPlainText(player.fb_name());
    cell.SmilesText->SetText(Utils::FormatNumber(player.smile()));
    GuildHelper::Instance().SetHead(*cell.HeadGroupView.IconImage, player.dress());
    // The box is set from `selected` before the handler is added, so drawing a row doesn't change
    // the selection.
    cell.SelectToggleToggle->SetQuietly(selected.contains(player.uid()));
    cell.SelectToggleToggle->Changed.Add([this, uid = player.uid()](bool on) {
        if (on) selected.insert(uid);
        else selected.erase(uid);
        view.InviteButtonButton->SetInteractable(!selected.empty());
    }).Forever();
    // Drawing the last row, place 9 of 10 for example, asks for the next page. While a request is
    // under way, Request returns at once, so drawing it again does no harm.
    if (!friends && place + 1 == CurrentPage().players.size()) Request(false);
}

void GuildInviteUIController::ClickOnInvite() {
    // The guide calls this without the button, so the selection can be empty even though the
    // button would be disabled.
    if (selected.empty()) return;
    CInviteJoinGuild request;
    for (uint64_t uid : selected) request.add_uids(uid);
    AskGuild(*this, request, [this](const SInviteJoinGuild&) { Close(); }, [this] { Close(); });
}

// Points to the list, the friends, a player to select, and the button. The guide catches the taps, so its callback selects and sends.
void GuildInviteUIController::StartGuide(int part) {
    static constexpr GuideStepEnum steps[] = {GuideStepEnum::E_GuildInviteNormal, GuideStepEnum::E_GuildFriendInvite,
                                              GuideStepEnum::E_GuildChooseInvite, GuideStepEnum::E_GuildSendInvite};
    // Ends the chain, also when every step was passed over: part 3 calls part 4, which returns
    // here.
    if (part >= static_cast<int>(std::size(steps))) return;
    auto* list = view.PlayerListTransform->Get<LongList>();
    // Null while there is no list or no first row. Part 2 then has no target of its own and its
    // callback selects nothing.
    Node* row = list ? list->CellOf(0) : nullptr;
    Node* targets[] = {&*view.PlayerListTransform, &*view.FriendToggleTransform, row ? row->FindBelow("SelectToggle") : nullptr,
                       &*view.InviteButtonTransform};
    WorldGuideData guide{.step = steps[part], .tutorialId = 6012 + part, .fullClick = part < 2, .showArrow = false};
    if (targets[part]) guide.target = *targets[part];
    guide.callback = [this, part, tick = Ref<Node>(targets[2])] {
        // Set runs the handler from ShowPlayer, so the uid is in `selected` before part 3 sends
        // it. The Ref is tested because the row may be gone by the time of the tap.
        if (part == 2 && tick) tick->Get<Toggle>()->Set(true);
        if (part == 3) return ClickOnInvite();
        StartGuide(part + 1);
    };
    // A step that isn't shown is passed over in favour of the next, unless another guide is
    // running; then the chain stops here.
    if (!WorldGuideManager::Instance().TryShowGuide(guide) && !WorldGuideManager::Instance().IsRunning()) StartGuide(part + 1);
}
