#include "game/lobby/worldmap/UINewWorldController.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/RewardNWInfinityEnergyController.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/MapDownloadMgr.h"
#include "game/world/WorldModel.h"

WINDOW(UINewWorldController, "Common/UINewWorld")

UINewWorldController* UINewWorldController::Open(int worldId, UIWindowType type) {
    if (!WorldModel::Exists(worldId)) {
        Log::Error("There is no world {}", worldId);
        return nullptr;
    }
    return UIManager::Instance().OpenWindow<UINewWorldController>(
        "Common/UINewWorld", type, [worldId](UINewWorldController& window) { window.Show(worldId); });
}

void UINewWorldController::PrivateAwake() {
    view.DownloadButtonButton->OnClick([this] { OnBtnDownload(); });
    view.EnterButtonButton->OnClick([this] { OnBtnEnter(); });
}

void UINewWorldController::Show(int worldId) {
    wantWorldId = worldId;
    const MapConfig* last = GameConfigManager::Instance().GetMapconfig(WorldConfigManager::Instance().GetLastMapID(worldId - 1));
    Fare fare = WorldModel::FareTo(worldId);
    hasKey = fare.keys;
    needKey = fare.price;
    view.KeyNumText->SetText(fmt::format(fmt::runtime(hasKey < needKey ? "<color=#D52122>{}</color>/{}" : "{}/{}"), hasKey, needKey));
    std::string picture = fmt::format("UI/World{0}/NewWorldImage{0}", worldId - 1);
    if (Templates::Instance().Has(picture)) {
        CommonUtils::DestroyAllChildren(*view.BGRootTransform);
        Templates::Instance().Make(picture, view.BGRootTransform);
    }
    view.TitleTextText->SetText(std::string(Trimmed(Text(WorldConfigManager::Instance().GetWorldConfig(worldId)->WorldName))));
    if (last) view.UnlockText->SetText(Format(Text("UI_WorldMap_EnterInfo"), Text(last->MapName), needKey));
    view.FailureTransform->SetActive(false);
    // The download goes on while the window is closed.
    if (!IsFirstJourney() && MapDownloadMgr::Instance().IsDownloading(DownloadTag())) Download();
    else Refresh();
    if (IsFirstJourney()) {
        Tween::After(0.2f, [this] {
            WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_OpenNewWorld,
                                                        .target = *view.EnterButtonTransform,
                                                        .callback = [self = Ref<UINewWorldController>(this)] { if (self) self->OnBtnEnter(); },
                                                        .tutorialId = 2131});
        }).On(*this);
    }
}

bool UINewWorldController::IsFirstJourney() const {
    return ClientMgr::Instance().CurrWorldId() == 1 && hasKey >= needKey && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_OpenNewWorld);
}

void UINewWorldController::Refresh() {
    bool here = !downloading && (MapDownloadMgr::AreDownloaded(MapDownloadMgr::WorldMapBundles(wantWorldId)) || IsFirstJourney());
    view.DownloadingTransform->SetActive(downloading);
    view.DownloadButtonTransform->SetActive(!here && !downloading);
    view.EnterButtonTransform->SetActive(here && hasKey >= needKey);
    view.LockButtonTransform->SetActive(here && hasKey < needKey);
}

void UINewWorldController::ShowProgress(float part) {
    view.DownloadImage->SetFill(part);
    view.PercentageText->SetText(Text("UI_common_percent", Utils::FormatNumber(part * 100, "F2")));
}

std::string UINewWorldController::DownloadTag() const { return fmt::format("world{}", wantWorldId); }

void UINewWorldController::OnBtnDownload() {
    if (!VersionManager::Instance().GoOnline()) {
        NoticeController::Open(*this, {.DescString = Text("UI_no_internet_tips")});
        return;
    }
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDownloadWorld, std::to_string(wantWorldId));
    Download();
}

void UINewWorldController::Download() {
    downloading = true;
    view.FailureTransform->SetActive(false);
    ShowProgress(0);
    Refresh();
    std::function<void(float)> progress = [this](float part) { ShowProgress(part); };
    std::function<void(bool)> done = [this](bool success) {
        downloading = false;
        view.FailureTransform->SetActive(!success);
        Refresh();
    };
    MapDownloadMgr::Instance().Download(DownloadTag(), MapDownloadMgr::WorldMapBundles(wantWorldId), OwnedBy(*this, progress),
                                        OwnedBy(*this, done));
}

void UINewWorldController::OnBtnFindKey() {
    Close();
    if (WorldController* map = WorldController::Instance()) map->ScrollToFirstKey();
}

void UINewWorldController::OnBtnUnlock() {
    if (!ClientMgr::Instance().UnlockNewWorld(wantWorldId)) return Refresh();
    RewardNWInfinityEnergyController::Open({ItemChangeReason::UnlockWorld, std::to_string(wantWorldId)});
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_OpenNewWorld);
    ReportUnlocked();
}

void UINewWorldController::ReportUnlocked() const {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockWorld, std::to_string(wantWorldId));
    Sound::Instance().PlayEffect("sfx_newmap_unlock");
}

void UINewWorldController::OnBtnEnter() {
    ClientMgr& client = ClientMgr::Instance();
    bool paid = client.UnlockNewWorld(wantWorldId);
    if (!paid && client.WorldIdMax() < wantWorldId) {       // too few keys after all
        hasKey = WorldModel::FareTo(wantWorldId).keys;
        return Refresh();
    }
    if (paid) {
        WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_OpenNewWorld);
        ReportUnlocked();
    }
    WorldController* map = WorldController::Instance();
    WorldPartController* last = map ? map->LastPart() : nullptr;
    if (!last) return client.BeforeEnterWorld({.WorldId = wantWorldId, .IsOtherEnter = true});
    last->OnBtnNextWorld();
    // The player sees the bus leave. The window stays open until the next world loads, so that nothing else opens on the map.
    Tween::Fade(Owner().GetOrAdd<CanvasGroup>(), 0, 0.16f);
}
