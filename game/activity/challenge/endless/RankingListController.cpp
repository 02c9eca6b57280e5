// The tournament's ranking, and that of the player's friends if they have signed in to a social network.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/RankRow.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/net/APIManager.h"
#include "game/net/FacebookManager.h"
#include "game/save/StorageCommon.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/OpsEvent.h"
#include "game/social/friends/FBModel.h"
#include "game/social/friends/Head.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "views/RankingListView.h"

namespace {

class RankingListController : public WindowOf<RankingListView> {
public:
    static constexpr const char* Path = "Tournament/RankingList";

private:
    void PrivateAwake() override {
        CommonUtils::CountDown(*view.TimeText, [] { return Tournament().GetActivityLeftTime(); });
        bool hasFriends = FacebookManager::Instance().IsLoggedIn();
        view.TabsTransform->SetActive(hasFriends);
        if (!hasFriends) view.PanelTransform->SetAnchored({0, view.PanelTransform->Anchored().y});   // centred, without tabs beside it
        Keep(view.WorldTabToggle->Changed.Add([this](bool on) {
            if (on) ShowAll();
        }));
        Keep(view.FriendsTabToggle->Changed.Add([this](bool on) {
            if (on) AskForFriends();
        }));
        Keep(EventDispatcher::Listen([this](const RankingChangedEvent&) {
            if (view.WorldTabToggle->On()) ShowAll();
        }));
        Keep(view.RankContentScrollRect->Changed.Add([this](Vec2) { PinOwn(); }));
        ShowAll();
    }

    void ShowAll() {
        const RankingModel::Ranking* known = RankingModel::Instance().Find(Tournament().ActivityId());
        RankingModel::Ranking ranking = known ? *known : RankingModel::Ranking();
        Show(ranking.Best);
        view.EmptyTransform->SetActive(false);
        Fill(view.OwnView, ranking.Me.value_or(LeaderboardEntry{OwnId(), 0, EndlessActivityModel::noRank, OwnName()}));
        bool isListed = ranking.Me && ranking.Me->Rank <= std::ssize(shown);
        if (isListed && std::exchange(toOwnPlace, false)) {
            float better = static_cast<float>(ranking.Me->Rank) - 1;
            list->ScrollTo(better, better / 100);    // the first is at the top of the view, the hundredth at its end
        }
        PinOwn();
    }
    void AskForFriends() {
        Show({});
        RankingModel::Instance().RequestFriends(Tournament().ActivityId(), OwnedBy(*this, [this](const RankingModel::Entries* friends) {
            if (!view.FriendsTabToggle->On()) return;
            if (friends) Show(*friends);
            view.EmptyTransform->SetActive(!friends || friends->size() < 2);     // the player is one of them
            view.EmptyWordsTextMesh->SetTerm(friends ? "UI_endless_alone" : "UI_no_internet_tips");
        }));
    }
    void Show(RankingModel::Entries entries) {
        shown = std::move(entries);
        list = LongList::Show<RankRowView>(*view.RankContentScrollRect, shown.size(),
                                           [this](RankRowView& row, int place) { Fill(row, shown[static_cast<size_t>(place)]); });
        PinOwn();
    }
    void PinOwn() {
        if (!list) return;
        auto own = std::ranges::find(shown, OwnId(), &LeaderboardEntry::PlayerId);
        PinOwnRow(*view.OwnTransform, *list, own == shown.end() ? -1 : static_cast<int>(own - shown.begin()));
    }

    static uint64_t OwnId() { return CurrentPlayerId(); }
    static void Fill(RankRowView& row, const LeaderboardEntry& entry) {
        ShowRank(row, entry.Rank, entry.Name(), entry.Score, EndlessWindows::BoxOf(entry.Rank),
                 CommonUtils::RewardStringToData(Tournament().GetActivityConfig()->GetRankReward(entry.Rank)),
                 entry.PlayerId == OwnId());
        if (entry.Rank > 3) row.PlaceText->SetText(entry.Rank > 999 ? "999+" : fmt::format("{}.", entry.Rank));   // others have a medal
        row.ScoreIconImage->SetSprite(CommonUtils::GetCurWorldCoinImage());
        const FacebookFriendInfoModel* known = FBModel::Instance().FindFriend(entry.FacebookId);
        Image& head = *row.AvatarView.IconImage;             // the row may have shown somebody else before
        bool pictured = known && !known->AvatarUrl.empty();
        CommonUtils::ShowFriend(head, pictured ? known : nullptr);
        GuildHelper::Instance().ReleaseRole(head.Owner());
        head.SetOverride(nullptr);
        if (pictured) return;
        if (known && !known->Look.empty()) GuildHelper::Instance().SetHead(head, known->Look);
        else GuildHelper::Instance().SetHead(head, entry.PlayerId);
    }

    RankingModel::Entries shown;
    Ref<LongList> list;
    bool toOwnPlace = true;
};
WINDOW(RankingListController, RankingListController::Path)

void SayOffline() { NoticeController::Open(UIManager::Instance(), {.DescString = Text("UI_no_internet_tips")}); }

}  // namespace

void EndlessWindows::ShowRanking(bool isAuto) {
    if (!APIManager::Instance().HasNetwork()) return SayOffline();
    WaitingManager::Instance().OpenWindow(30, 0.5f);
    std::function<void(bool)> answered = [isAuto](bool success) {
        WaitingManager::Instance().CloseWindow();
        if (!success) return SayOffline();
        if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Activity || UIManager::Instance().IsChangingScene()) return;
        if (!UIManager::Instance().OpenWindow(RankingListController::Path, UIWindowType::PopupTip)) return;
        int rank = Tournament().GetMyRankNum();
        Tournament().Report(OpsEventAction::PopRank, rank == EndlessActivityModel::noRank ? "999+" : std::to_string(rank), isAuto);
    };
    Tournament().CommitLocalBestScore(
        [answered](bool) { RankingModel::Instance().RequestActivityRankingListFromServer(Tournament().ActivityId(), answered); });
}
