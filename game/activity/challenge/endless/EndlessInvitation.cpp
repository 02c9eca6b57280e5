// The tournament in the lobby: its button, its invitation, and what is still owed to the player.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/config/WorldConfigManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/schedule/ActivityButton.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/services/OpsEvent.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/EndlessButtonView.h"
#include "views/EndlessHelpView.h"
#include "views/EndlessNoticeView.h"

namespace {

constexpr const char *noticePath = "Endless/EndlessNotice", *helpPath = "Endless/EndlessHelp";

class EndlessNoticeController : public UIActivityWindow<EndlessActivityModel, EndlessNoticeView> {
private:
    void PrivateAwake() override {
        view.PlayButtonButton->OnClick([this] {
            if (!IsOpen() || IsClosing()) return;
            activity().Report(OpsEventAction::Play, "success");
            activity().IsEnterSceneByIcon = true;
            Close();
            ActivityUtils::GoHome(activity().ActivityType(), false);
        });
    }
};
WINDOW(EndlessNoticeController, noticePath)

class EndlessHelpController : public WindowOf<EndlessHelpView> {
    void PrivateAwake() override {
        view.OKButtonButton->OnClick([this] { Close(); });
        const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(ClientMgr::Instance().CurrWorldId());
        if (world) view.CoinsImage->SetSprite("UICommon:" + world->VictoryCoinIconImage);
    }
};
WINDOW(EndlessHelpController, helpPath)

class EndlessButtonController : public ActivityButtonOf<EndlessButtonView> {
public:
    static bool Shown() { return Tournament().IsActivityOpened(); }

private:
    void PrivateAwake() override {
        view.Button->OnClick([] { EndlessWindows::Invite(); });
        Tournament().Report(OpsEventAction::ShowIcon, "lobby");
    }
    void Refresh() override {
        view.TimeText->SetText(Tournament().GetActivityLeftTimeString());
        RedPointCenter::Instance().Set("endless", !EndlessActivityEnergyModel::Instance().IsEnergyEmpty());
    }
};
ACTIVITY_BUTTON(EndlessButtonController, 2, "Endless/EndlessButton")

}  // namespace

void EndlessWindows::Invite() {
    if (UIManager::Instance().OpenWindow(noticePath, UIWindowType::PopupTip)) Tournament().Report(OpsEventAction::PopEventPromotion, "lobby");
}

void EndlessWindows::Explain() {
    UIManager::Instance().OpenWindow(helpPath, UIWindowType::PopupTip);
    Tournament().Report(OpsEventAction::PopHelp);
}

CHECK_STEP(TheFirstCheck) {
    Tournament().GiveBackUnplayed();
    Tournament().RequestRankingListReward();
    return false;
}

static bool ShowGrantedPrize() {
    auto prize = Tournament().TakePrize();
    return prize && EndlessWindows::ShowPrize(*prize);
}
CHECK_STEP(CheckSeasonPrize) { return ShowGrantedPrize(); }

void EndlessWindows::ShowPrizeInLobby() {
    UpdateCheckManager::Instance().Add(UpdateCheckType::prize, [] {
        ShowGrantedPrize();
        UpdateCheckManager::Instance().EndCur(UpdateCheckType::prize);
    });
}
