// The windows before and after a game of the tournament, and the one that asks whether to give it up.
#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/BoostChoice.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/OpsEvent.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/ShareModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "views/EndlessLevelCompletedUIView.h"
#include "views/EndlessQuitView.h"
#include "views/EndlessSpendDiamondsView.h"
#include "views/EndlessStartUIView.h"

namespace {

constexpr const char *startPath = "Endless/EndlessStartUI", *payPath = "Endless/EndlessSpendDiamonds", *quitPath = "Endless/EndlessQuit",
                     *resultPath = "Endless/EndlessLevelCompletedUI";

// ---- Before it

class EndlessStartUIController : public UIActivityWindow<EndlessActivityModel, EndlessStartUIView> {
private:
    bool StaysOpen() const override { return activity().IsActivityOpened(); }
    void PrivateAwake() override {
        auto rules = std::make_shared<CopyConfig>();
        rules->LevelFailType = EndlessActivityConfigManager::Instance().GetEndlessLevelConfig()->LevelFailType;
        rules->FailValue = 1;
        model = std::make_unique<LevelStartModel>(std::make_shared<LevelModel>(std::vector<LevelModel::Level>{rules}), activity());
        std::erase_if(model->Targets, [](const TargetModel& target) { return target.StaticData->GoalType == GoalKind::Win; });
        model->ShowTargets(*view.TargetsTransform, ClientMgr::Instance().CurrWorldId());
        boosts = std::make_unique<BoostChoice>(*this, *model, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View}, false);
        Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { boosts->Refresh(); }));
        Keep(EventDispatcher::Listen([this](const EndlessActivityEnergyChangedEvent&) { ShowButton(); }));
        view.PlayButtonButton->OnClick([this] { Play(); });
        ShowButton();
        activity().Report(OpsEventAction::PopLevelEntry, EndlessActivityEnergyModel::Instance().IsEnergyEmpty() ? "cooldown" : "ready");
    }
    void ShowButton() {
        bool none = EndlessActivityEnergyModel::Instance().IsEnergyEmpty();
        view.PlayWordTextMesh->SetTerm(none ? "UI_button_play" : "UI_endless_free_play");
        view.ReminderTransform->SetActive(!none);
    }
    void Play() {
        if (!IsOpen() || IsClosing()) return;
        activity().Report(OpsEventAction::PopLevelPlay);
        if (EndlessActivityEnergyModel::Instance().IsEnergyEmpty()) EndlessWindows::OfferGame(boosts->Chosen());
        else if (activity().Play(boosts->Chosen(), false)) Close();
    }

    std::unique_ptr<LevelStartModel> model;
    std::unique_ptr<BoostChoice> boosts;
};
WINDOW(EndlessStartUIController, startPath)

// Offers a game for gems. It closes by itself when a free game has come back, or the tournament is over.
class EndlessSpendDiamondsController : public UIActivityWindow<EndlessActivityModel, EndlessSpendDiamondsView> {
public:
    std::vector<BoostTypeEnum> boosts;

private:
    bool StaysOpen() const override { return activity().IsActivityOpened(); }
    void PrivateAwake() override {
        int price = activity().GetActivityConfig()->BuyDiamond;
        view.PriceText->SetText(std::to_string(price));
        CommonUtils::CountDown(*view.TimeText, [] { return EndlessActivityEnergyModel::Instance().LeftAutoAddEnergyTime(); });
        Keep(EventDispatcher::Listen([this](const EndlessActivityEnergyChangedEvent& event) {
            if (event.CurrentNumber > 0) Close();
        }));
        auto refresh = [this, price] { view.PlayButtonButton->SetInteractable(DiamondModel::Instance().DiamondNumber() >= price); };
        refresh();
        Keep(EventDispatcher::Listen([refresh](const DiamondChangeEvent&) { refresh(); }));   // a late order, for instance
        view.PlayButtonButton->OnClick([this] {
            if (IsOpen() && !IsClosing() && activity().Play(boosts, true)) Close();
        });
        activity().Report(OpsEventAction::PopAttemptBuy, DiamondModel::Instance().DiamondNumber() < price ? "diamond_lack" : "diamond_enough");
    }
};
WINDOW(EndlessSpendDiamondsController, payPath)

// ---- Before it is given up

// The next bowl that is still closed, and the score that is missing for it; zeros if none is left.
std::pair<int, int> NextBox(int score) {
    for (int box = 1; box <= EndlessActivityModel::boxes; ++box)
        if (int missing = Tournament().GetActivityConfig()->GetDailyRewardScore(box) - score;
            missing > 0 && !Tournament().IsDailyBoxOpen(box))
            return {box, missing};
    return {0, 0};
}

class EndlessQuitController : public WindowOf<EndlessQuitView> {
public:
    void Show(const LevelCollection& level, std::function<void()> leave) {
        auto [box, missing] = NextBox(level.LevelResult->CurrentScore);
        view.BowlImage->SetSprite(box ? fmt::format("EndlessAtlas:endless_prompt_{}", box) : "EndlessAtlas:cup");
        view.TipText->SetText(box ? Text("UI_endless_fail_tips", Utils::FormatNumber(missing)) : Text("UI_endless_fail_tips_highrank"));
        view.ContinueButtonButton->OnClick([this] { Close(); });
        view.ExitButtonButton->OnClick([this, leave = std::move(leave)] {
            leave();
            Close();
        });
    }
    void Close() override { CloseWindowWithinUIMgr(); }      // at once: the pause below it would return for an instant, only to close

private:
    void PrivateAwake() override { Sound::Instance().StopMusic(); }
    void OnCloseWindow(bool) override { CommonUtils::PlayPlaceMusic(); }
};
WINDOW(EndlessQuitController, quitPath)

// ---- After it

class EndlessLevelCompletedUIController : public WindowOf<EndlessLevelCompletedUIView> {
private:
    void PrivateAwake() override {
        const EndlessActivityModel::Result& result = Tournament().LastResult();
        CommonUtils::StopMusic();
        Sound::Instance().PlayEffect("sfx_ui_GameVictory_Begin");
        view.ScoreText->SetText(Utils::FormatNumber(result.Doubled ? result.Score / 2 : result.Score));
        view.ComboTransform->SetActive(false);
        Run(ShowExtras(result));
        Run(ShowFireworks());
        view.ComboTextMesh->SetText(Text("UI_endless_combos", Utils::FormatNumber(result.ComboCoin)));
        view.NewRecordTransform->SetActive(result.IsNewRecord);
        view.PercentTextMesh->SetText(result.RankPercent > 0 ? Text("UI_endless_victory_defeat_1", result.RankPercent)
                                                             : Text("UI_endless_victory_defeat_2"));
        view.ShareButtonButton->OnClick([] {
            const EndlessActivityModel::Result& shared = Tournament().LastResult();
            ShareModel::Instance().EndlessScoreShare(shared.RankPercent, shared.Score, shared.IsNewRecord);
        });
        view.ExitButtonButton->OnClick([this] { Close(); });
        IgnoreTapsBriefly();                         // the last tap was meant for the kitchen
    }
    Node* BackKeyButton() const override { return &*view.ExitButtonTransform; }
    // Combos and the doubled score are added after the window has opened.
    Routine ShowExtras(EndlessActivityModel::Result result) {
        co_await Seconds(0.5f);
        if (result.ComboCoin > 0) {
            view.ComboTransform->SetActive(true);
            CommonUtils::TweenOpen(*view.ComboTransform);
            co_await Seconds(0.5f);
        }
        if (result.Doubled) Run(CommonUtils::DoNumberJump(&*view.ScoreText, result.Score / 2, result.Score, 1));
    }
    // Never the same one twice in a row.
    Routine ShowFireworks() {
        for (int next = Random::Instance().Between(0, 3);; next = (next + Random::Instance().Between(1, 3)) % 4) {
            Node& firework = *view.FireworkTransforms()[static_cast<size_t>(next)];
            firework.SetActive(true);
            firework.Get<Particles>()->Restart();
            co_await Seconds(Random::Instance().Between(1.0f, 1.5f));
        }
    }
};
WINDOW(EndlessLevelCompletedUIController, resultPath)

}  // namespace

void EndlessWindows::ChooseBoosts() { UIManager::Instance().OpenWindow(startPath, UIWindowType::PopupTip); }

void EndlessWindows::OfferGame(std::vector<BoostTypeEnum> boosts) {
    UIManager::Instance().OpenWindow<EndlessSpendDiamondsController>(
        payPath, UIWindowType::PopupTip, [&](EndlessSpendDiamondsController& window) { window.boosts = std::move(boosts); });
}

// Closing the window with anything but its exit button means to stay.
bool EndlessWindows::AskToStay(const LevelCollection& level, std::function<void()> goBack, std::function<void()> leave) {
    auto leaves = std::make_shared<bool>(false);
    auto* window = UIManager::Instance().OpenWindow<EndlessQuitController>(
        quitPath, UIWindowType::PopupTip, [&](EndlessQuitController& opened) { opened.Show(level, [leaves] { *leaves = true; }); });
    if (!window) return false;
    std::string id = std::to_string(level.ActivityLevelId);
    Tournament().Report(OpsEventAction::QuitPopup, id);
    UIManager::Instance().WhenClosed(quitPath, UIManager::Instance(), [=, goBack = std::move(goBack), leave = std::move(leave)] {
        Tournament().Report(*leaves ? OpsEventAction::QuitYes : OpsEventAction::QuitNo, id);
        (*leaves ? leave : goBack)();
    });
    return true;
}

void EndlessWindows::ShowResult(LevelCollection& level) {
    // The ranking opens at home after a new record, or if the player has no score today.
    std::function<void()> goHome = [] {
        ClientMgr& client = ClientMgr::Instance();
        client.IsLastLevelSuccess = client.IsFinishLevelJustNow = true;   // each game counts as won, however it ended
        ActivityUtils::GoHome(Tournament().ActivityType(), !Tournament().IsPlayedToday() || Tournament().LastResult().IsNewRecord);
    };
    if (!UIManager::Instance().OpenWindow(resultPath, UIWindowType::Normal)) return goHome();
    UIManager::Instance().WhenClosed(resultPath, *level.MapRoot, [&level, goHome] {
        if (UIManager::Instance().IsChangingScene()) return;
        if (level.LevelResult->IsSuccess) ActivityUtils::ShowBeforeVictory(level, goHome);
        else goHome();
    });
}
