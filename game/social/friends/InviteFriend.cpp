/*
 * Turns the server's list of invited friends into reward places and pays the player for friends
 * who have played far enough. The answer to EnterInviteFriend goes to SetPlaces, which orders the
 * friends, fixes what each place is worth and draws the rows; then Pay gives out what is still
 * owed. Pay saves each friend's amount in InviteFriendRewards, and SetPlaces reads it back to
 * restore the order. Names and heads arrive later, row by row.
 */
#include "game/social/friends/InviteFriend.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/Presents.h"
#include "game/economy/RewardUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/social/PlayerInfoModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/LevelUtils.h"
#include "proto/account.pb.h"
#include "proto/zq9_api.pb.h"
#include "views/InviteBackgroundItem1View.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr uint32_t farEnough = 2;

void InviteFriend::EnterInviteFriend() {
    // Only a successful answer sets `acquireData`, so after an error the next call asks again;
    // `loading` stops a second request during the first.
    if (loading || acquireData) return;
    loading = true;
    WaitingManager::Instance().OpenWindow(30, 1, *this);
    APIManager::Instance().Send(
        *this, CListInvited(),
        [this](const SListInvited& reply) {
            loading = false;
            acquireData = true;
            WaitingManager::Instance().CloseWindow();
            SetPlaces(reply);
            Owner().Get<LongList>()->ScrollTo(static_cast<float>(FirstFree()));
            Pay();
        },
        [this](ErrorCode code, const std::string&, const SListInvited*) {
            loading = false;
            WaitingManager::Instance().CloseWindow();
            GuildHelper::Instance().ShowErrorTip(code);
        });
}

// Friends who were paid for come first, each in the place they were paid for; then those to pay for now, the last one first; then those
// who haven't played far enough yet.
void InviteFriend::SetPlaces(const SListInvited& reply) {
    const GlobalConfig& rules = GameConfigManager::Instance().GlobalConfig;
    const auto& paid = PlayerSave().InviteFriendRewards;
    places.clear();
    for (const SListInvited::Invited& each : reply.invited())
        places.push_back({each.player_id(), each.finished() == farEnough, paid.Get(std::to_string(each.player_id()))});
    // Paid friends sort by the amount they got, so 10, 15 and 20 come back in that order. The two
    // largest ints keep the unpaid and the unfinished behind them.
    auto rank = [](const Place& place) { return place.finished && place.diamonds > 0 ? place.diamonds : place.finished ? INT_MAX - 1 : INT_MAX; };
    std::ranges::stable_sort(places, {}, rank);
    // equal_range relies on the order just made with the same `rank`. Only the group to pay now is
    // turned round.
    std::ranges::reverse(std::ranges::equal_range(places, INT_MAX - 1, {}, rank));
    int limit = std::max(rules.inviteFriendCanAddUpLimit, 1);
    // One place more than there are friends, so that FirstFree finds one with player 0: with a
    // limit of 5, 3 friends give 5 places and 7 friends give 8.
    size_t all = std::max(static_cast<size_t>(limit), places.size() + 1);
    places.resize(all);
    // Recorded amounts stay; the others follow from the position and stop growing at the limit.
    // With a start of 10, a step of 5 and a limit of 3, the places give 10, 15, 20, 20.
    for (int i = 0; i < static_cast<int>(all); ++i)
        if (Place& place = places[static_cast<size_t>(i)]; place.diamonds == 0)
            place.diamonds = rules.inviteFriendStartReward + rules.inviteFriendRewardAdd * std::min(i, limit - 1);
    Show();
}

void InviteFriend::Pay() {
    auto& paid = PlayerSave().InviteFriendRewards;
    for (const Place& place : places) {
        std::string player = std::to_string(place.player);
        if (!place.finished || place.diamonds < 1 || paid.Contains(player)) continue;
        // This record prevents a second payment the next time, and its amount is the sort key in
        // SetPlaces.
        paid.Set(player, place.diamonds);
        CommonUtils::AddReward(DiamondReward, place.diamonds, {ItemChangeReason::Iap});
        Presents::Show(RewardList{{DiamondReward, place.diamonds}});
    }
}

// `stays`: whether the row still shows this player when the answers arrive.
static void ShowPlayer(InviteBackgroundItem1View& row, uint64_t player, std::function<bool()> stays) {
    row.NameText->SetPlainText("");
    row.HeadGroupView.IconImage->SetSprite("UICommon:icon_guest");
    // The player's info comes first and the icon after it. The row may have gone to another friend
    // before either, so `stays` is asked after each.
    auto show = [name = Ref<Label>(*row.NameText), head = Ref<Image>(*row.HeadGroupView.IconImage), stays](PlayerInfoModel::Info info) {
        if (!info || !stays()) return;
        name->SetPlainText(info->name());
        if (info->dress().empty()) return;
        RoleManager::Instance().GetTempIconAsync(info->dress(), [head, stays](SpriteRef icon) {
            if (icon && head && stays()) head->SetSprite(std::move(icon));
        });
    };
    PlayerInfoModel::Instance().GetUserInfo(player, OwnedBy(*row.NameText, std::move(show)));
}

int InviteFriend::FirstFree() const { return static_cast<int>(std::ranges::find(places, 0u, &Place::player) - places.begin()); }

void InviteFriend::Show() {
    int current = FirstFree();
    LongList::Show<InviteBackgroundItem1View>(*Owner().Get<ScrollView>(), places.size(), [this, current](InviteBackgroundItem1View& row, int index) {
        const Place& place = places[static_cast<size_t>(index)];
        bool taken = place.player != 0;
        row.CurrentTransform->SetActive(index == current);
        row.FreeTransform->SetActive(!taken);
        row.HeadGroupTransform->SetActive(taken);
        row.ClaimedTransform->SetActive(place.finished);
        row.ExplanationTransform->SetActive(false);
        row.AmountText->SetText(std::to_string(place.diamonds));
        if (taken)
            ShowPlayer(row, place.player, [list = Ref<InviteFriend>(this), index, node = Ref<Node>(*row.transform)] {
                // The row is still this friend's only if the list shows this very node at `index`.
                LongList* rows = list ? list->Owner().Get<LongList>() : nullptr;
                return rows && rows->CellOf(index) == node.Get();
            });
        else row.NameText->SetTerm("UI_Friends_Free");
        std::string level = CommonUtils::GetDisplayIDByLevelId(GameConfigManager::Instance().GlobalConfig.InviteRewardLevel);
        row.ExplanationWordsText->SetText(Text("UI_Friends_OnHisWay", level));
        if (taken && !place.finished)
            row.Button->OnClick([bubble = Ref<Node>(*row.ExplanationTransform)] { bubble->SetActive(!bubble->Active()); });
    });
}
