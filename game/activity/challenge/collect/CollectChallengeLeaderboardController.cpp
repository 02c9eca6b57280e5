// The race's main window: the jar with the progress to its next box, and the ranking.
#include "game/activity/challenge/RankRow.h"
#include "game/activity/challenge/collect/CollectChallengeWindows.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/core/Ratio.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/economy/TipRewardController.h"
#include "game/save/StorageCommon.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/OpsEvent.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/CollectChallengeLeaderboardView.h"
#include "views/CollectChallengeRewardView.h"

namespace {

class CollectChallengeLeaderboardController : public UIActivityWindow<CollectionRankActivityModel, CollectChallengeLeaderboardView> {
public:
    static void OpenBoxes(std::vector<CollectionRankActivityModel::OpenedBox> boxes);

private:
    using RankData = CollectionRankActivityModel::RankData;

    void PrivateAwake() override {
        CommonUtils::CountDown(*view.TimeText, [] { return activity().GetActivityLeftTime(); }, [this] { Run(End()); });
        view.NoticeButtonButton->OnClick([] { CollectChallengeWindows::Explain(); });
        TipBubble::ShowOnTap(*view.PromptButtonButton, [this] {
            TipRewardController::ShowTipMsg(activity().GetTaskReward(activity().GetCurrentTaskId()), *view.PromptButtonTransform);
            activity().Report(OpsEventAction::ViewReward, std::to_string(activity().GetCurrentTaskId()),
                              std::to_string(activity().GetCurrentTaskProgress()));
        });
        ShowJar();
        ShowRanks();
    }
    void OnReloadWindow() override { ShowJar(); }    // a box has been opened in front of it
    Routine End();
    void ShowJar();
    void ShowRanks();
    void ShowRow(RankRowView& row, int rank);

    std::vector<RankData> ranks;
};
WINDOW(CollectChallengeLeaderboardController, "CollectChallenge/CollectChallengeLeaderboard")
WINDOW(RovaSprintOpenBoxUIController, "CollectChallenge/CollectChallengeReward", "CollectChallenge/CollectChallengeFinalReward")

// The race ends while the window is open: a moment later, the player's result takes its place. The ranking stands still and may be older.
Routine CollectChallengeLeaderboardController::End() {
    co_await Until([this] { return activity().IsActivityInReward() && UIManager::Instance().Front() == this; });
    co_await Seconds(1.5f);
    co_await Until([this] { return UIManager::Instance().Front() == this; });
    if (CollectChallengeWindows::ShowPrize()) Close();
}

void CollectChallengeLeaderboardController::ShowJar() {
    auto [task, now, needed] = activity().GetShownProgress();
    int all = activity().GetTaskNumber();
    view.JarImage->SetSprite(fmt::format("CollectionRankAtlas:jar_{}", task == 0 ? 3 : std::clamp(1 + 2 * task / std::max(all, 1), 1, 3)));
    view.AllDoneTransform->SetActive(task == 0);
    for (Node* node : {&*view.SmilesTransform, &*view.NoteTransform, &*view.PromptButtonTransform}) node->SetActive(task > 0);
    view.SmilesSlider->SetQuietly(Ratio(now, needed));
    view.ProgressText->SetText(fmt::format("{}/{}", now, needed));
    if (task > 0) view.PromptButtonImage->SetSprite(activity().GetTaskBoxImage(task));
}

void CollectChallengeLeaderboardController::ShowRanks() {
    ranks = activity().GetRankList();
    int own = static_cast<int>(std::ranges::find(ranks, 0, &RankData::UserId) - ranks.begin());
    LongList& list = LongList::Show<RankRowView>(*view.LeaderboardGroupScrollRect, ranks.size(),
                                                 [this](RankRowView& row, int index) { ShowRow(row, index + 1); });
    list.ScrollTo(static_cast<float>(own));
    ShowRow(view.OwnView, own + 1);
    Keep(view.LeaderboardGroupScrollRect->Changed.Add([this, &list, own](Vec2) { PinOwnRow(*view.OwnTransform, list, own); }));
    PinOwnRow(*view.OwnTransform, list, own);
}

void CollectChallengeLeaderboardController::ShowRow(RankRowView& row, int rank) {
    const RankData& who = ranks[static_cast<size_t>(rank - 1)];
    const RobotConfig* rival = activity().GetRobot(who.UserId);
    std::string name = rival ? rival->Firstname + (rival->Lastname.empty() ? "" : " " + rival->Lastname) : OwnName();
    ShowRank(row, rank, name, who.Score, CollectChallengeWindows::BoxOf(rank), activity().GetRankReward(rank), !rival);
    row.ScoreTransform->Parent()->Find("Icon")->Get<Image>()->SetSprite("UICommon:icon_smile");
    GuildHelper::Instance().SetHead(*row.AvatarView.IconImage, rival ? static_cast<uint64_t>(rival->Id) : CurrentPlayerId());
}

// Shows boxes that were opened, one after the other. Their content was granted already.
void CollectChallengeLeaderboardController::OpenBoxes(std::vector<CollectionRankActivityModel::OpenedBox> boxes) {
    if (boxes.empty()) return;
    auto [task, rewards] = std::move(boxes.front());
    boxes.erase(boxes.begin());
    Race().Report(OpsEventAction::PopReward, std::to_string(task), {}, true);
    auto paint = [box = Race().GetTaskBox(task)](Node& window) {
        CollectChallengeRewardView view;
        if (!view.FindChildren(window, false)) return;
        view.LidImage->SetSprite(fmt::format("CollectionRankAtlas:CollectChallenge_RewardBox_{}_Up", box));
        view.BottomImage->SetSprite(fmt::format("CollectionRankAtlas:CollectChallenge_RewardBox_{}_Down", box));
    };
    auto taken = [task = task, boxes] {
        Race().Report(OpsEventAction::ClaimReward, std::to_string(task));
        OpenBoxes(boxes);
    };
    RovaSprintOpenBoxUIController::OpenAs("CollectChallenge/CollectChallengeReward", rewards, taken, paint, {.times = ""});
}

}  // namespace

void CollectChallengeWindows::OpenRanking() {
    if (!Race().IsActivityOpened()) return;
    if (!UIManager::Instance().OpenWindow("CollectChallenge/CollectChallengeLeaderboard", UIWindowType::Normal)) return;
    auto [box, smiles, needed] = Race().GetShownProgress();
    Race().Report(OpsEventAction::PopMain, box ? std::to_string(box) : "99", std::to_string(smiles));
    Race().Report(OpsEventAction::PopRank, std::to_string(Race().GetMyRank()), std::to_string(Race().GetScore()));
    CollectChallengeLeaderboardController::OpenBoxes(Race().TakeOpenedBoxes());
}

bool CollectChallengeWindows::OpenLastBoxes() {
    if (Race().IsActivityOpened() || !Race().HasOpenedBoxes()) return false;
    CollectChallengeLeaderboardController::OpenBoxes(Race().TakeOpenedBoxes());
    return true;
}
