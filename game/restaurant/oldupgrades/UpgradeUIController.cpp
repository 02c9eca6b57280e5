#include "game/restaurant/oldupgrades/UpgradeUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WINDOW(UpgradeUIController, "Common/UpgradeUI")

static constexpr auto video = RewardedVideoPositionEnum::E_UpgradeCook;

UpgradeUIController* UpgradeUIController::Open(const UpgradeDetailModel& detail) {
    auto open = [&](UpgradeUIController& window) { window.Init(detail); };
    return UIManager::Instance().OpenWindow<UpgradeUIController>("Common/UpgradeUI", UIWindowType::PopupTip, open);
}

void UpgradeUIController::Init(const UpgradeDetailModel& detail) {
    upgradeDetailModel = detail;
    const UpgradeShopItemModel& item = *detail.TheItemModel;
    view.TitleTextText->SetText(Text(item.StaticData->Name));
    view.PictureImage->SetSprite(fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", item.Mapid, item.StaticData->Image));
    ShowChange(view.CoinView, detail.UpCoin, detail.CoinFrom, detail.CoinTo);
    ShowChange(view.TimeView, detail.UpTime, detail.TimeFrom, detail.TimeTo);
    ShowChange(view.TrenchView, detail.UpTrench, detail.TrenchFrom, detail.TrenchTo);

    bool sold = !item.IsComplete(), pays = detail.ButtonType == UpgradeButtonType::Upgrade;
    view.StarTransform->SetActive(!sold);
    view.UpgradeButtonTransform->SetActive(sold && pays);
    view.FindButtonTransform->SetActive(sold && !pays);
    view.WatchButtonTransform->SetActive(sold && detail.ButtonType == UpgradeButtonType::WatchAndFind);
    view.DiamondTransform->SetActive(detail.UseDiamond > 0);
    view.CoinPriceText->SetText(Utils::FormatNumber(pays ? detail.UseCoin : item.CastCoin));
    view.DiamondPriceText->SetText(Utils::FormatNumber(detail.UseDiamond));
    view.UpgradeButtonButton->OnClick([this] { OnBtnUpgrade(); });
    view.FindButtonButton->OnClick([this] { OnBtnFindCoin(); });
    view.WatchButtonButton->OnClick([this] { OnBtnWatch(); });
    Tween::After(0.3f, [this] { StartGuider(); }).On(*this);
}

void UpgradeUIController::ShowChange(UpgradeChangeView& row, bool shown, int from, int to) {
    row.transform->SetActive(shown);
    row.FromText->SetText(std::to_string(from));
    row.ToText->SetText(std::to_string(to));
    row.NextTransform->SetActive(from != to);
}

// Diamonds are only taken if the player agrees.
void UpgradeUIController::OnBtnUpgrade() {
    auto pay = OwnedBy(*this, [this] {
        Sound::Instance().PlayEffect("sfx_upgrade_confirm");
        upgradeDetailModel->TheItemModel->Upgrade(upgradeDetailModel->UseCoin, upgradeDetailModel->UseDiamond);
        Close();
    });
    if (upgradeDetailModel->UseDiamond < 1) return pay();
    std::string coins = Utils::FormatNumber(upgradeDetailModel->UseCoin), diamonds = std::to_string(upgradeDetailModel->UseDiamond);
    NoticeController::Open(*this, {.DescString = Text("UI_upgrade_with_gems", coins, diamonds), .OKCallback = pay, .HasCancelButton = true});
}

void UpgradeUIController::OnBtnFindCoin() {
    ClientMgr::Instance().BeforeEnterWorld({.RecommendLevel = true, .AutoOpenLevelId = CommonUtils::GetRecommendedNextLevel()});
}

// The video takes the place of the missing coins.
void UpgradeUIController::OnBtnWatch() {
    auto watched = OwnedBy(*this, [this](bool whole) {
        if (!whole) return Close();
        AdLogicManager::ReportReward(video);
        upgradeDetailModel->TheItemModel->Upgrade(upgradeDetailModel->UseCoin, 0);
        Close();
    });
    AdLogicManager::Instance().TryShowRewardedVideo(video, watched);
}

void UpgradeUIController::StartGuider() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    bool cooker = std::exchange(guides.On_E_UpgradeCooker, false), tray = std::exchange(guides.On_E_UpgradeTray, false);
    if (!cooker && !tray) return;
    guides.TryShowGuide({.step = cooker ? GuideStepEnum::E_UpgradeCooker : GuideStepEnum::E_UpgradeTray,
                         .subStep = 3,
                         .target = *view.UpgradeButtonTransform,
                         .callback = [this] { OnBtnUpgrade(); }});
}
