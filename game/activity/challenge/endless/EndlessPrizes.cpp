// Shows what the tournament gives, and the old man who announces it. All of it was granted before any window opens.
#include "engine/core/LayoutGroup.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/services/OpsEvent.h"
#include "game/social/ShareModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/EndlessDailyBoxView.h"
#include "views/EndlessLeadView.h"
#include "views/EndlessOpenedBowlView.h"
#include "views/EndlessShareView.h"
#include "views/RewardCellView.h"

namespace {

constexpr const char *boxPath = "Endless/EndlessDailyBox", *awardPath = "Endless/EndlessAward", *leadPath = "Endless/EndlessLead",
                     *sharePath = "Endless/EndlessShare";

WINDOW(CommonGetRewardController, awardPath)

// The bowls open one after the other, or all at once for players who don't wait.
class EndlessDailyBoxController : public WindowOf<EndlessDailyBoxView> {
public:
    void Show(const std::vector<int>& boxes) {
        float opens = 1;
        for (int box : boxes) {
            EndlessOpenedBowlView bowl;
            if (!bowl.Make(&*view.ContentTransform)) break;
            bowl.ClosedImage->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}", box));
            bowl.OpenImage->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}_b", box));
            RewardList rewards = CommonUtils::RewardStringToData(Tournament().GetActivityConfig()->GetDailyReward(box));
            for (auto& [reward, count] : rewards) AddGoods(*bowl.GoodsTransform, reward, count);
            if (rewards.Size() > 2) bowl.GoodsTransform->Get<GridGroup>()->SetCell({52, 54});   // two rows of four
            Tween::After(opens, [lid = bowl.transform->Get<Animator>()] {
                lid->Play("open");
                Sound::Instance().PlayEffect("sfx_coin_add");
            }).On(*bowl.transform);
            opens += 0.5f;
            Tournament().Report(OpsEventAction::PopReward, std::to_string(box), true);
        }
    }

private:
    void PrivateAwake() override {
        view.ButtonButton->OnClick([this] {
            view.ButtonTransform->SetActive(false);
            for (Node* bowl : view.ContentTransform->Children()) Tweens::Of(*bowl).Complete();   // those still closed open now
            std::vector<RewardFlight> flights;
            for (auto& [reward, count, cell, kept] : std::exchange(goods, {})) flights.push_back({reward, count, cell->World(), kept});
            if (flights.empty()) return Close();
            CommonGetRewardTopController::Join(flights, OwnedBy(*this, [this] { Close(); }), true);
        });
    }
    void AddGoods(Node& place, int reward, int count) {
        RewardCellView cell;
        if (CommonGetRewardController::IsHidden(reward) || !cell.Make(&place)) return;
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, reward, count, -1, "");
        goods.push_back({reward, count, &*cell.transform, Arriving(reward, count)});
    }
    struct Goods {
        int reward, count;
        Node* cell;
        Arriving kept;
    };
    std::vector<Goods> goods;
};
WINDOW(EndlessDailyBoxController, boxPath)

// Shows one sentence after the other; a tap anywhere leads on. A prize waits for its button.
class EndlessLeadController : public WindowOf<EndlessLeadView> {
public:
    void Say(std::vector<std::string> sentences, const std::string& picture) {
        bool prize = !picture.empty();
        if (prize) view.BowlImage->SetSprite(picture);
        view.OpenButtonTransform->SetActive(prize);
        view.Button->SetInteractable(!prize);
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
        window.Show(prize.Rewards, {},
                    {.container = EndlessWindows::BoxOf(prize.Rank), .sound = "sfx_endless_box_open", .times = ""});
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

void EndlessWindows::ShowOpenedBowls(const std::vector<int>& boxes, std::function<void()> done) {
    UIManager& windows = UIManager::Instance();
    if (!boxes.empty())
        windows.OpenWindow<EndlessDailyBoxController>(boxPath, UIWindowType::PopupTip,
                                                      [&boxes](EndlessDailyBoxController& window) { window.Show(boxes); });
    windows.WhenClosed(boxPath, windows, [boxes, done = std::move(done)] {
        for (int box : boxes) Tournament().Report(OpsEventAction::ClaimReward, std::to_string(box), true);
        done();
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
