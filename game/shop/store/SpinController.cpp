#include "game/shop/store/SpinController.h"

#include "engine/core/Clock.h"
#include "engine/core/PerRun.h"
#include "engine/data/MainLoop.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/ItemController.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/economy/TipRewardController.h"
#include "game/economy/TopUIController.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/SpinModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

COMPONENT(SpinController)

static constexpr float slice = 360.0f / SpinModel::Sectors;   // degrees

bool SpinController::IsUnlocked() {
    return SpinModel::Instance().TablesComplete() &&
           CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.FortuneWheelUnlockLevel);
}

bool SpinController::IsFree() { return !ClientMgr::Instance().IsMap99 && IsUnlocked() && SpinModel::Instance().TodayCount() == 0; }

bool SpinController::IsNew() {
    bool inLobby = TopUIController::InsUi();
    return inLobby && IsFree() && PlayerSave().SpinData.Id.Empty();
}

void SpinController::OnEnabled() { *TopUIController::Quiet = true; }

// If the player leaves the wheel while it turns, a window shows what they have won, unless the scene changes.
void SpinController::OnDisabled() {
    *TopUIController::Quiet = false;
    if (idle) return;
    EndTurn();
    if (UIManager::Instance().IsChangingScene()) return;
    MainLoop::Instance().Post([won = std::exchange(won, {})] { CommonGetRewardController::Open(won); });
}

Node& SpinController::At(const std::string& path) const { return *Owner().Find(path); }
Node& SpinController::Place(int sector) const { return At(fmt::format("SpinGroup/Spin{:02}", sector + 1)); }

void SpinController::Created() {
    At("ButtonGroup/OneButton").Get<Button>()->OnClick([this] { Turn(1); });
    At("ButtonGroup/FiveButton").Get<Button>()->OnClick([this] { Turn(5); });
    for (const char* jackpot : {"SpinGroup/Spin10/RewardImage", "Jackpot"})
        TipBubble::ShowOnTap(*At(jackpot).Get<Button>(), [this, jackpot] {
            TipRewardController::ShowTipMsg(SpinModel::Instance().RewardsOf(SpinModel::Jackpot), At(jackpot), {}, true);
        });
    ShowSectors();
    Refresh();
}

void SpinController::ShowSectors() {
    for (int sector = 0; sector < SpinModel::Jackpot; ++sector) {
        Node& place = Place(sector);
        for (const auto& [id, count] : SpinModel::Instance().RewardsOf(sector)) {
            CommonUtils::SetRewardIconAndCount(*place.Find("RewardImage")->Get<Image>(), place.Find("__CountText")->Get<Label>(), id, count,
                                               -1, "");
        }
    }
}

void SpinController::Refresh() {
    SpinModel& wheel = SpinModel::Instance();
    bool free = wheel.TodayCount() == 0;
    auto left = [end = wheel.NextDay()] { return end - SpinModel::Now(); };
    CommonUtils::CountDown(*At("Timer/__TimeCount").Get<Label>(), left, [this] { Refresh(); });
    for (int turns : {1, 5}) {
        Node& button = At(turns == 1 ? "ButtonGroup/OneButton" : "ButtonGroup/FiveButton");
        int price = wheel.Price(turns);
        std::string text = Utils::FormatNumber(price);
        if (price > CoinModel::Instance().CoinNumber()) text = fmt::format("<color=#b3261e>{}</color>", text);
        button.Find("CountText")->Get<Label>()->SetText(text);
        if (Node* gift = button.Find("FreeText")) gift->SetActive(free);
    }
    EventDispatcher::Raise(RefreshLobbyEvent{});
}

void SpinController::SetButtons(bool on) {
    for (const char* button : {"ButtonGroup/OneButton", "ButtonGroup/FiveButton"}) At(button).Get<Button>()->SetInteractable(on);
}

// The wheel stands still while the player reads what the jackpot contains.
void SpinController::Step() {
    if (!idle || UIManager::Instance().GetUIWindow("Common/TipReward")) return;
    float passed = Clock::Instance().RealDelta();
    speed = std::min(speed + 1.44f * passed, 30.0f);
    At("SpinGroup").SetRotation(At("SpinGroup").Rotation() - speed * passed);
}

// ---- Turns

void SpinController::Turn(int turns) {
    SpinModel& wheel = SpinModel::Instance();
    if (wheel.Price(turns) > CoinModel::Instance().CoinNumber()) return CommonUtils::ShowCommonWarning("UI_store_FortuneWheel_NotEnoughResource");
    Play(wheel.Spin(turns));
}

void SpinController::Play(const std::vector<int>& sectors) {
    if (sectors.empty()) return;
    Refresh();
    RewardList all;
    for (int sector : sectors)
        for (const auto& [id, count] : SpinModel::Instance().RewardsOf(sector)) all[id] += count;
    won = all;
    idle = false;
    SetButtons(false);
    // No taps for now: the player should see where it stops. A single prize then flies for 0.8 s; a jackpot's box opens at once.
    float seconds = sectors.size() > 1 ? 1.6f : sectors.front() == SpinModel::Jackpot ? 7 : 7.8f;
    BubbleCloseButtonController::Close();
    BubbleCloseButtonController::Open(*this, {}, seconds, false);
    Run(sectors.size() == 1 ? PlayOne(sectors.front()) : PlayFive(sectors));
}

void SpinController::EndTurn() {
    idle = true;
    SetButtons(true);
    At("image_award").SetActive(false);
    Tweens::Of(At("SpinGroup")).Kill();
    Animator::PlayThen(&Owner(), "__Menu3Group_loop", {});
}

static void OpenBoxes(std::vector<Arriving> closed, bool announced) {
    if (closed.empty()) return;
    const Arriving box = closed.back();
    closed.pop_back();
    if (announced) Sound::Instance().PlayEffect("sfx_ui_FortuneWheel_ShowFiveReward_Jackpot");
    auto next = [=] { OpenBoxes(closed, announced); };
    RovaSprintOpenBoxUIController::Open(box, next, {.atOnce = true});
}

Routine SpinController::PlayOne(int sector) {
    Node& wheel = At("SpinGroup");
    Sound::Instance().PlayEffect("sfx_ui_FortuneWheel_Rotate");
    Animator::PlayThen(&Owner(), "__Menu3Group_general", {});
    float turned = std::fmod(wheel.Rotation(), 360.0f);
    Tween::Turn(wheel, -(turned + 360 + 1440 - slice * static_cast<float>(sector)), 6).Ease(Ease::OutCubic);
    co_await Seconds(5.8f);
    Sound::Instance().PlayEffect(sector == SpinModel::Jackpot ? "sfx_ui_FortuneWheel_JackpotWin" : "sfx_ui_FortuneWheel_NormalWin");
    At("image_award").SetActive(true);
    co_await Seconds(1.2f);
    EndTurn();
    if (sector == SpinModel::Jackpot) OpenBoxes({std::exchange(won, {})}, false);
    else
        for (auto [id, count] : std::exchange(won, {}))
            EffectManager::Instance().FlyReward(id, count, Place(sector).Find("RewardImage")->World(), 0.8f);
}

// Shows what the five turns have won, one after the other, while the wheel still turns; jackpot boxes are opened afterwards.
Routine SpinController::PlayFive(std::vector<int> sectors) {
    Sound::Instance().PlayEffect("sfx_ui_FortuneWheel_FiveRotate");
    Animator::PlayThen(&Owner(), "__Menu3Group_continuous", {});
    Tween::Turn(At("SpinGroup"), -1800, 3.2f);
    co_await Seconds(1.6f);
    Sound::Instance().PlayEffect("sfx_ui_FortuneWheel_ShowFiveReward");
    won = {};
    Arriving::List results;
    std::vector<Arriving> boxes;
    for (int sector : sectors) {
        if (sector == SpinModel::Jackpot) {
            results.emplace_back(ItemController::jackpot, 1);
            boxes.emplace_back(SpinModel::Instance().RewardsOf(sector));
        } else {
            for (const auto& [id, count] : SpinModel::Instance().RewardsOf(sector)) results.emplace_back(id, count);
        }
    }
    std::function<void()> next = [boxes] { OpenBoxes(boxes, true); };
    CommonGetRewardController::Open(std::move(results), next);
    co_await Seconds(1.6f);
    speed = 12;
    EndTurn();
}
