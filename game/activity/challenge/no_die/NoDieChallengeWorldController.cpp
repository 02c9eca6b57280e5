// Mount Sundae: its levels, the cups at the end of each block, and the cherries that are left.
#include "engine/motion/Tween.h"
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/config/Text.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/economy/TipRewardController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/OpsEvent.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/ZQEmptyButton.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/NoDieChallengeDotView.h"
#include "views/NoDieChallengeFlagView.h"
#include "views/NoDieChallengeWorldView.h"

namespace {

class NoDieChallengeWorldController : public WindowOf<NoDieChallengeWorldView> {
public:
    Routine Arrive(bool recommendLevel);
    void Close() override;                           // leads out to the world map

private:
    void PrivateAwake() override;
    void PlaceLevels();
    void ShowCups();
    void OnCup(int block, const Node& at);
    void ShowEnergy();
    void OnEnergy();
    void Check();
    bool NotifyIfOver();                             // true: it is over, and the player has been told

    int cherries = 0;                                // as they were shown last
    bool ended = false;                              // the player has been told
};
WINDOW(NoDieChallengeWorldController, "NoDieChallenge/NoDieChallengeWorld")

void NoDieChallengeWorldController::PrivateAwake() {
    Ladder().IsMapKnown = true;
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    CommonUtils::PlayMusic("bgm_ladder");
    Keep(view.MapLevelScrollRect->Changed.Add([this](Vec2 position) {
        view.MapMgScrollRect->SetHorizontal(position.x);
        view.MapBgScrollRect->SetHorizontal(position.x);
    }));
    CommonUtils::CountDown(*view.TimeText, [] { return Ladder().GetActivityLeftTime(); });
    view.HelpButton->OnClick([] { NoDieChallengeWindows::Explain(); });
    view.NoDieChallengeEnergyButtonButton->OnClick([this] { OnEnergy(); });
    view.NoDieChallengeEnergyButtonTransform->SetActive(Ladder().GetRecommendLevelId() != 0);   // no level is left: none is needed
    Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) { Check(); }));
    Keep(EventDispatcher::Listen([this](const NoDieChallengeEnergyChangedEvent&) { ShowEnergy(); }));
    Tween::Every(1, [this] { ShowEnergy(); }).On(*this);
    PlaceLevels();
    for (int block = 1; Button* cup : view.AwardButtons()) {
        TipBubble::ShowOnTap(*cup, [this, block, cup] { OnCup(block, cup->Owner()); });
        ++block;
    }
    ShowCups();
}

// A season may have more levels than the mountain has places.
void NoDieChallengeWorldController::PlaceLevels() {
    for (int id = 1; id <= Ladder().GetLevelCount(); ++id) {
        Node* place = view.PlacesTransform->Find(fmt::format("Dot{}", id));
        NoDieChallengeDotView dot;
        if (!place || !dot.Make(place)) continue;
        ActivityLevelState state = Ladder().StateOf(id);
        bool next = state == ActivityLevelState::Normal;
        dot.DotImage->SetSprite(state == ActivityLevelState::Passed ? "WorldCommon:dot_1" : next ? "WorldCommon:dot_5" : "WorldCommon:dot_6");
        dot.DotNumberText->SetText(std::to_string(id));
        dot.DotNumberTransform->SetActive(state != ActivityLevelState::Unlock);
        if (next) dot.Animator->Play("normal");
        Keep(dot.transform->Get<ZQEmptyButton>()->OnPointClick.Add([this, id, next] {
            if (!NotifyIfOver() && next) NoDieChallengeWindows::OpenStart(id);
        }));
        NoDieChallengeFlagView flag;
        if (id == Ladder().GetFlagDotIndex() && flag.Make(place)) flag.transform->SetAnchored({0, 60});
    }
}

// ---- The cups

void NoDieChallengeWorldController::ShowCups() {
    for (int block = 1; Node* place : view.AwardTransforms()) {
        const NoDieChallengeMilestoneConfig* cup = Ladder().EggOf(block);
        place->SetActive(cup);
        if (cup) {
            size_t index = static_cast<size_t>(block - 1);
            ChallengeEggState state = Ladder().EggStateOf(block);
            const char* open = state == ChallengeEggState::Opened ? "_open" : "";
            view.CupImages()[index]->SetSprite(fmt::format("UINoDieChallengeAtlas:NoDieChallenge_PromptImage_{}{}", cup->RewardBox, open));
            view.AwardAnimators()[index]->Play(state == ChallengeEggState::CanOpen ? "shake" : "rest");
        }
        ++block;
    }
}

void NoDieChallengeWorldController::OnCup(int block, const Node& at) {
    if (RewardList rewards = Ladder().GetReward(block); !rewards.Empty())
        return NoDieChallengeWindows::OpenCup(block, rewards, false, OwnedBy(*this, [this] { ShowCups(); }));
    if (Ladder().EggStateOf(block) != ChallengeEggState::Normal) return;
    TipRewardController::ShowTipMsg(CommonUtils::RewardStringToData(Ladder().EggOf(block)->MilestoneReward), at);
    Ladder().Report(OpsEventAction::ViewReward, std::to_string(block));
}

// ---- The cherries

void NoDieChallengeWorldController::ShowEnergy() {
    NoDieChallengeEnergyModel& energy = NoDieChallengeEnergyModel::Instance();
    bool unlimited = energy.EnergyUnlimitedLeftTime() > 0;
    view.NoDieChallengeEnergyButtonView.EnergyText->SetText(
        unlimited                 ? "∞"
        : energy.IsEnergyEmpty() ? Utils::GetTimeString("%mm:%ss", energy.LeftAutoAddEnergyTime() / 1000)
                                 : fmt::format("{}/{}", energy.EnergyNumber(), energy.MaxEnergy()));
    bool full = !unlimited && energy.IsEnergyFull();
    view.NoDieChallengeEnergyButtonView.FullTransform->SetActive(full);
    view.NoDieChallengeEnergyButtonView.PlusTransform->SetActive(!full);
    if (energy.EnergyNumber() > std::exchange(cherries, energy.EnergyNumber())) CommonUtils::DoScale(*view.NoDieChallengeEnergyButtonTransform);
}

void NoDieChallengeWorldController::OnEnergy() {
    if (NotifyIfOver()) return;
    if (!NoDieChallengeEnergyModel::Instance().IsEnergyFull()) return NoDieChallengeWindows::OfferEnergy();
    NoticeController::Open(*this, {.DescString = Text("UI_nodie_ticket_full_text")});
}

// ---- Arriving, and the season's end

Routine NoDieChallengeWorldController::Arrive(bool recommendLevel) {
    CheckSteps::Run(CheckPlace::CheckLevelFailedAd);
    CheckSteps::Run(CheckPlace::CheckShowAds);
    co_await NextFrame();                            // then the map has its size
    Check();
    if (!Ladder().IsActivityOpened()) co_return;
    int next = Ladder().GetRecommendLevelId();
    Node* dot = next ? view.PlacesTransform->Find(fmt::format("Dot{}/NoDieChallengeDot", next)) : nullptr;
    if (dot) CommonUtils::HorizontallyAlign(*view.MapLevelScrollRect, *dot, 0);
    else view.MapLevelScrollRect->SetHorizontal(1);
    co_await SceneWipe::Opened();
    if (!next) NoDieChallengeWindows::ShowEndNotice("UI_nodie_summit");
    else if (recommendLevel) NoDieChallengeWindows::OpenStart(next);
}

// The season may end while the player is here. If a cup is left to be opened, they may stay.
void NoDieChallengeWorldController::Check() {
    if (Ladder().IsActivityOpened() || std::exchange(ended, true)) return;
    std::function<void()> leave = [this] {
        if (!Ladder().IsActivityInReward()) Close();
    };
    if (!NoDieChallengeWindows::ShowEndNotice("UI_nodie_over", OwnedBy(*this, leave))) leave();
}

bool NoDieChallengeWorldController::NotifyIfOver() {
    if (Ladder().IsActivityOpened()) return false;
    NoticeController::Open(*this, {.DescString = Text("UI_activity_ended_notice")});
    return true;
}

void NoDieChallengeWorldController::Close() {
    if (IsOpen() && !UIManager::Instance().IsChangingScene()) ClientMgr::Instance().BeforeEnterWorld({});
}

}  // namespace

bool NoDieChallengeWindows::OpenMap(bool recommendLevel) {
    return UIManager::Instance().OpenWindow<NoDieChallengeWorldController>(
        "NoDieChallenge/NoDieChallengeWorld", UIWindowType::Fixed, [=](NoDieChallengeWorldController& map) { map.Run(map.Arrive(recommendLevel)); });
}
