#include "game/social/guild/chat/GuildMainUIChatRequestSpeedUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/economy/DiamondModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(GuildMainUIChatRequestSpeedUIController, "Guild/GuildMainUIChatRequestSpeedUI")

static constexpr auto videoPlace = RewardedVideoPositionEnum::E_AdDialog;

void GuildMainUIChatRequestSpeedUIController::Open(Component& owner, std::function<void()> paid) {
    UIManager::Instance().OpenWindow<GuildMainUIChatRequestSpeedUIController>(
        "Guild/GuildMainUIChatRequestSpeedUI", UIWindowType::PopupTip, [&](GuildMainUIChatRequestSpeedUIController& window) {
            window.callback = OwnedBy(owner, paid);
            window.Refresh();
        });
}

int GuildMainUIChatRequestSpeedUIController::Price(int64_t left) {
    constexpr int64_t least = 10, whole = GuildDefine::C_GuildAssistantCD;
    return static_cast<int>(least + (left * 10 + whole - 1) / whole);
}

int64_t GuildMainUIChatRequestSpeedUIController::SecondsLeft() const {
    int64_t end = GuildHelper::Instance().GetAssistantEndTime(PlayerSave().Guild.LastRequestHelpTime / 1000);
    return std::clamp<int64_t>(end - GameDay::Now() / 1000, 0, GuildDefine::C_GuildAssistantCD);
}

void GuildMainUIChatRequestSpeedUIController::PrivateAwake() {
    view.VideoButtonButton->OnClick([this] { OnClickVideo(); });
    view.DiamondButtonButton->OnClick([this] { OnClickDiamond(); });
    Tween::Every(1, [this] { RefreshButtons(); }).On(*this);
}

// The price is fixed when it is shown.
void GuildMainUIChatRequestSpeedUIController::Refresh() {
    diamondNumber = Price(SecondsLeft());
    view.PriceText->SetText(std::to_string(diamondNumber));
    RefreshButtons(true);
    CommonUtils::CountDown(*view.TimeText, [this] { return SecondsLeft() * 1000; }, [this] { Close(); });
}

// While the window is open, the player may get diamonds, and the next video may become ready.
void GuildMainUIChatRequestSpeedUIController::RefreshButtons(bool report) {
    view.DiamondButtonButton->SetInteractable(DiamondModel::Instance().DiamondNumber() >= diamondNumber);
    view.VideoButtonButton->SetInteractable(AdLogicManager::Instance().ShouldShowRV(videoPlace, report));
}

void GuildMainUIChatRequestSpeedUIController::OnClickVideo() {
    constexpr int gain = 600;   // seconds
    auto ended = [window = Ref<GuildMainUIChatRequestSpeedUIController>(this)](bool watched) {
        if (!watched) {
            if (window) window->Refresh();                   // another video may be ready
            return;
        }
        PlayerSave().Guild.AssistantSpeedTime += gain;
        if (window) window->Close();
    };
    if (AdLogicManager::Instance().TryShowRewardedVideo(videoPlace, ended)) view.VideoButtonButton->SetInteractable(false);
}

// The diamonds pay for the end of the wait. So if the call itself fails, it can be made again for free.
void GuildMainUIChatRequestSpeedUIController::OnClickDiamond() {
    int64_t left = SecondsLeft();
    const ItemChangeReasonArgs reason{ItemChangeReason::Debug};   // analytics has no reason of its own for this
    if (!DiamondModel::Instance().CostDiamond(diamondNumber, reason)) return;
    PlayerSave().Guild.AssistantSpeedTime += left;
    auto paid = callback;
    Close();
    paid();
}
