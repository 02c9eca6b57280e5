// Shows what the tournament gives, and the old man who announces it. All of it was granted before any window opens.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/services/OpsEvent.h"
#include "game/social/ShareModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/EndlessLeadView.h"
#include "views/EndlessShareView.h"

namespace {

constexpr const char *boxPath = "Endless/EndlessDailyBox", *awardPath = "Endless/EndlessAward", *leadPath = "Endless/EndlessLead",
                     *sharePath = "Endless/EndlessShare";

WINDOW(RovaSprintOpenBoxUIController, boxPath)
WINDOW(CommonGetRewardController, awardPath)

// Shows one sentence after the other; a tap anywhere leads on.
class EndlessLeadController : public WindowOf<EndlessLeadView> {
public:
    void Say(std::vector<std::string> sentences, const std::string& picture) {
        if (!picture.empty()) view.BowlImage->SetSprite(picture);
        remaining = std::move(sentences);
        Next();
    }

private:
    void PrivateAwake() override {
        view.Button->OnClick([this] { Next(); });
        view.OpenButtonButton->OnClick([this] { Next(); });
    }
    Node* BackKeyButton() const override { return &*view.OpenButtonTransform; }
    void Next() {
        if (remaining.empty()) return Close();
        view.TalkTextMesh->SetText(remaining.front());
        remaining.erase(remaining.begin());
        IgnoreTapsBriefly();                         // a double tap doesn't skip a sentence
    }
    std::vector<std::string> remaining;
};
WINDOW(EndlessLeadController, leadPath)

bool Say(std::vector<std::string> sentences, const std::string& picture = {}) {
    return UIManager::Instance().OpenWindow<EndlessLeadController>(
        leadPath, UIWindowType::PopupTip, [&](EndlessLeadController& window) { window.Say(std::move(sentences), picture); });
}

class EndlessShareController : public WindowOf<EndlessShareView> {
public:
    void ReloadFromData(int rank) {
        view.CupImage->SetSprite(fmt::format("EndlessAtlas:list_medal{}_b", rank));
        view.WordsTextMesh->SetTerm(fmt::format("UI_endless_finish_ranking{}", rank));
        view.ShareButtonButton->OnClick([rank] { ShareModel::Instance().EndlessRankShare(rank); });
    }
};
WINDOW(EndlessShareController, sharePath)

void ShowAward(const EndlessActivityModel::Prize& prize) {
    UIManager& windows = UIManager::Instance();
    windows.OpenWindow<CommonGetRewardController>(awardPath, UIWindowType::PopupTip, [&](CommonGetRewardController& window) {
        window.Show({prize.Rewards.begin(), prize.Rewards.end()}, {}, "sfx_endless_box_open");
        window.Owner().FindBelow("Cup")->Get<Image>()->SetSprite(EndlessWindows::BoxOf(prize.Rank));
        Tournament().Report(OpsEventAction::PopFinalReward);
    });
    if (prize.Rank > EndlessActivityModel::MaxRewardShardRankNum) return;
    windows.WhenClosed(awardPath, windows, [&windows, rank = prize.Rank] {
        if (!windows.IsChangingScene())
            windows.OpenWindow<EndlessShareController>(sharePath, UIWindowType::PopupTip,
                                                       [rank](EndlessShareController& window) { window.ReloadFromData(rank); });
    });
}

}  // namespace

// The first three places have boxes of their own.
std::string EndlessWindows::BoxOf(int rank) { return fmt::format("EndlessAtlas:list_box{}", rank <= 3 ? rank : rank <= 10 ? 4 : 5); }

// Shows all rewards at once, in the best bowl.
void EndlessWindows::ShowOpenedBowls(const std::vector<int>& boxes, std::function<void()> done) {
    RewardList rewards;
    for (int box : boxes) {
        for (auto& [reward, count] : CommonUtils::RewardStringToData(Tournament().GetActivityConfig()->GetDailyReward(box))) rewards[reward] += count;
        Tournament().Report(OpsEventAction::PopReward, std::to_string(box), true);
    }
    RovaSprintOpenBoxUIController::OpenAs(boxPath, rewards, std::move(done), [&boxes](Node& window) {
        window.FindBelow("Closed")->Get<Image>()->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}", boxes.back()));
        window.FindBelow("Open")->Get<Image>()->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}_b", boxes.back()));
    });
}

bool EndlessWindows::ShowPrize(const EndlessActivityModel::Prize& prize) {
    bool won = !prize.Rewards.Empty();
    if (!Say({won ? Text("UI_endless_finish_reward", prize.Rank) : Text("UI_endless_finish_noreward")}, won ? BoxOf(prize.Rank) : "")) return false;
    Tournament().Report(OpsEventAction::PopEventEnd);
    if (won) UIManager::Instance().WhenClosed(leadPath, UIManager::Instance(), [prize] {
        if (!UIManager::Instance().IsChangingScene()) ShowAward(prize);
    });
    return true;
}

void EndlessWindows::LetOldManTalk(std::function<void()> done) {
    std::vector<std::string> sentences = Tournament().OldManTalk();
    for (std::string& sentence : sentences) sentence = Text(sentence);
    bool talks = !sentences.empty() && Say(std::move(sentences));
    UIManager::Instance().WhenClosed(leadPath, UIManager::Instance(), [talks, done = std::move(done)] {
        if (talks) Tournament().OldManHasTalked();
        done();
    });
}
