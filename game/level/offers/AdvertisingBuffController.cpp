#include "game/level/offers/AdvertisingBuffController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/VIPModel.h"
#include "game/ads/VIPPurchaseUIController.h"
#include "game/config/ItemTables.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"

WINDOW(AdvertisingBuffController, AdvertisingBuffController::Path)

AdvertisingBuffController* AdvertisingBuffController::Open(LevelCollection& level, std::function<void()> done) {
    AdvertisingBuffController* opened = nullptr;
    AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
    help.HasTimeLimit = level.CopyConfig && level.CopyConfig->TimeOut > 0;
    help.HasGuestLimit = level.CopyConfig && level.CopyConfig->LoopFlag == 0;
    help.CooksAtOnce = level.LevelResult && level.LevelResult->UseInstantBoost;
    help.CoinsMatter = !level.CopyConfig ||
                       LevelStartModel::Helps(BoostTypeEnum::E_DoubleProfit, *level.CopyConfig, ActivityUtils::LevelsOf(level));
    if (!help.RoundConfigs(level.MapId, true).empty()) {
        auto open = [&level](AdvertisingBuffController& window) {
            window.mapId = level.MapId;
            window.Refresh();
            window.IgnoreTapsBriefly();              // in case the player is still tapping the button that led here
        };
        opened = UIManager::Instance().OpenWindow<AdvertisingBuffController>(Path, UIWindowType::Fixed, open);
    }
    if (opened) {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, levelStartOrRetry);
        UIManager::Instance().WhenClosed(Path, UIManager::Instance(), std::move(done));
    } else if (done) {
        done();
    }
    return opened;
}

void AdvertisingBuffController::PrivateAwake() {
    AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
    view.AdvanceButtonButton->OnClick([this, &help] {
        Watch([this, &help] {
            help.RoundConfigs(mapId, false);
            Refresh();
        });
    });
    view.NormalAllButtonButton->OnClick([this, &help] {
        Watch([this, &help] {
            ++help.WatchCount;
            Take(help.Shown());
        });
    });
    view.VIPAllButtonButton->OnClick([this, &help] { Take(help.Shown()); });
    for (size_t place = 0; Button* card : view.BuffButtons())
        card->OnClick([this, &help, place = place++] { Take({help.Shown()[place]}); });
    view.BuyButtonButton->OnClick([this] { VIPPurchaseUIController::Open(OwnedBy(*this, std::function([this] { RefreshButtons(); }))); });
    Tween::Every(1, [this] { RefreshButtons(); }).On(*this);
}

void AdvertisingBuffController::Refresh() {
    const auto& cards = AdvertisingBuffManager::Instance().Shown();
    for (size_t i = 0; BuffCardView* cell : view.BuffViews()) {
        cell->transform->SetActive(i < cards.size());
        if (i < cards.size()) Show(*cards[i], *cell);
        ++i;
    }
    bool best = AdvertisingBuffManager::Instance().GetShowBigCount() >= 3;
    view.AdvanceWordTextMesh->SetText(Text(best ? "UI_AdBuff_again" : "&key.UI_AdBuff_Button_change"));
    RefreshButtons();
}

void AdvertisingBuffController::RefreshButtons() {
    bool video = AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_LevelStartOrRetry), vip = VIPModel::Instance().IsVIP();
    for (Button* each : {&*view.AdvanceButtonButton, &*view.NormalAllButtonButton}) each->SetInteractable(video);
    view.AdvanceButtonTransform->SetActive(AdvertisingBuffManager::Instance().HasOtherCards());
    view.NormalAllButtonTransform->SetActive(!vip);
    view.VIPAllButtonTransform->SetActive(vip);
    view.BuyButtonTransform->SetActive(!vip);
}

static std::string AmountOf(const AdvertisingBuffConfig& card) {
    switch (card.buffType) {
        case BuffType::Price: case BuffType::Guests: return fmt::format("{:+}", card.buffValue);
        case BuffType::CookTimeBy: case BuffType::Patience: case BuffType::LevelTime: return fmt::format("{:+}s", card.buffValue);
        case BuffType::CookTimeTo: return fmt::format("={}s", card.buffValue);
        default: return "";
    }
}

void AdvertisingBuffController::Show(const AdvertisingBuffConfig& card, BuffCardView& cell) {
    std::string picture = card.bigImageAtlas + ":" + card.bigImage;
    // A card for a part of the kitchen shows what that looks like now.
    if (card.buffType >= BuffType::Price && card.buffType <= BuffType::CookTimeTo && !card.upgradeId.empty()) {
        auto tables = MapConfigManager::Instance().GetMapConfigSet(mapId);
        int item = card.upgradeId.front(), level = std::max(0, AdvertisingBuffManager::Instance().GetItemLevel(item));
        if (const UpgradeConfig* row = tables ? tables->GetUpConfigs(item, level) : nullptr)
            picture = fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", mapId, row->Image);
    }
    cell.Image->SetSprite(card.buffLevel == 1 ? "UICommon:cell_purple" : "UICommon:cell");
    cell.IconImage->SetSprite(picture);
    cell.NameText->SetText(Text(card.title));
    cell.AmountText->SetText(AmountOf(card));
}

void AdvertisingBuffController::Watch(std::function<void()> watched) {
    constexpr auto position = RewardedVideoPositionEnum::E_LevelStartOrRetry;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, levelStartOrRetry);
    auto ended = [this, watched = std::move(watched)](bool whole) {
        if (whole) {
            AdLogicManager::ReportReward(position);
            watched();
        }
        RefreshButtons();
    };
    if (!AdLogicManager::Instance().ShouldShowRV(position, true)) return RefreshButtons();
    AdLogicManager::Instance().TryShowRewardedVideo(position, OwnedBy(*this, std::function<void(bool)>(ended)));
}

void AdvertisingBuffController::Take(std::vector<const AdvertisingBuffConfig*> cards) {
    if (IsClosing()) return;
    AdvertisingBuffManager::Instance().SetUseConfigs(std::move(cards));
    Close();
}
