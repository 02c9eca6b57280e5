#include "game/lobby/worldmap/NewRestaurantController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/downloads/VersionManager.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"

WINDOW(NewRestaurantController, NewRestaurantController::Path)

// Between two levels a restaurant can be unlocked at once: missing files are downloaded on the way there.
static bool BetweenLevels() { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Game; }

NewRestaurantController* NewRestaurantController::Open(int mapId, bool needGuide, std::function<void()> done) {
    bool filled = false;
    auto* window = UIManager::Instance().OpenWindow<NewRestaurantController>(
        Path, needGuide ? UIWindowType::Fixed : UIWindowType::PopupTip, [&](NewRestaurantController& opened) { filled = opened.SetData(mapId); });
    if (window && !filled) window->CloseWindowWithinUIMgr();
    if (done) UIManager::Instance().WhenClosed(Path, UIRoot::Instance(), std::move(done));
    if (!filled) return nullptr;
    if (needGuide) window->Guide();
    return window;
}

void NewRestaurantController::PrivateAwake() {
    view.EnterButtonButton->OnClick([this] { OnEnterButton(); });
    view.DownloadButtonButton->OnClick([this] { OnDownloadButton(); });
}

bool NewRestaurantController::SetData(int mapId) {
    const WorldModel* world = ClientMgr::Instance().GetWorldModel();
    RestaurantModel* restaurant = world ? world->GetRestaurantModelById(mapId) : nullptr;
    if (!restaurant) return false;
    restaurantModel = restaurant->shared_from_this();
    restaurantModel->Refresh();
    if (IsDone()) return false;

    view.TitleTextText->SetText(Text(restaurantModel->mMapConfig->MapName));
    const MapConfig* before = GameConfigManager::Instance().GetMapconfig(mapId - 1);
    if (before) view.UnlockText->SetText(Format(Text("UI_WorldMap_UnlockInfo"), Text(before->MapName), before->LevelCount));
    bool locked = restaurantModel->RestauState == RestaurantState::Locked && !BetweenLevels();
    view.ProgressText->SetText(fmt::format("{}/{}", locked ? 0 : KeyModel::Instance().KeyCount(), restaurantModel->NeedKeyCount));
    ShowPictures();
    failed = false;
    Refresh();

    listening.clear();
    listening.push_back(restaurantModel->OnDownloading.Add([this](float rate) {
        if (!view.DownloadGroupTransform->Active()) Refresh();   // the download has begun by itself
        ShowProgress(rate);
    }));
    listening.push_back(restaurantModel->OnDownloadFinished.Add([this](bool success) {
        failed = !success;
        Refresh();
    }));
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockMapPop, std::to_string(mapId));
    return true;
}

// An open restaurant may still have to be downloaded.
bool NewRestaurantController::IsDone() const {
    return restaurantModel->RestauState == RestaurantState::Unlocked &&
           (BetweenLevels() || restaurantModel->RestauResState == RestaurantResourceState::Downloaded);
}

void NewRestaurantController::ShowPictures() {
    const std::string& name = restaurantModel->StaticData->MapUnlockImage;
    if (name.empty()) return;
    std::string sprite = fmt::format("World{0}Atlas/World{0}Atlas:{1}", ClientMgr::Instance().CurrWorldId(), name);
    view.HouseImage->SetSprite(sprite);
    view.MistImage->SetSprite(sprite + "_mist");
    view.MapImage->SetSprite(sprite);
}

void NewRestaurantController::Refresh() {
    bool between = BetweenLevels();
    RestaurantState state = restaurantModel->RestauState;
    RestaurantResourceState resources = between ? RestaurantResourceState::Downloaded : restaurantModel->RestauResState;
    if (IsDone()) return Close();
    bool here = resources == RestaurantResourceState::Downloaded;
    bool enough = (between || state == RestaurantState::NextLocked) && KeyModel::Instance().KeyCount() >= restaurantModel->NeedKeyCount;
    view.DownloadButtonTransform->SetActive(resources == RestaurantResourceState::NeedDownload);
    view.FailureTransform->SetActive(failed && resources == RestaurantResourceState::NeedDownload);
    view.DownloadGroupTransform->SetActive(resources == RestaurantResourceState::Downloading);
    view.EnterButtonTransform->SetActive(here && enough);
    view.LockButtonTransform->SetActive(here && !enough);
    ShowProgress(here ? 1 : 0);
}

void NewRestaurantController::ShowProgress(float rate) {
    view.MapImage->SetFill(rate);
    view.DownloadImage->SetFill(rate);
    view.RateText->SetText(fmt::format("{}/100", static_cast<int>(rate * 100)));
}

void NewRestaurantController::Guide() {
    Tween::After(0.2f, [this] {
        if (!WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_UnlockFirstMap))
            WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_UnlockFirstMap,
                                                        .target = *view.EnterButtonTransform,
                                                        .callback = [self = Ref<NewRestaurantController>(this)] { if (self) self->OnEnterButton(); },
                                                        .tutorialId = 2021});
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideUnlockNewRestaurants);
    }).On(*this);
}

void NewRestaurantController::OnDownloadButton() {
    if (restaurantModel->RestauResState != RestaurantResourceState::NeedDownload) return;
    if (!VersionManager::Instance().GoOnline()) {
        NoticeController::Open(*this, {.DescString = Text("UI_no_internet_tips")});
        return;
    }
    restaurantModel->DownloadRes();
    Refresh();
}

void NewRestaurantController::OnEnterButton() {
    int mapId = restaurantModel->StaticData->MapId;
    ClientMgr& client = ClientMgr::Instance();
    if (!client.UnlockRestaurant(mapId)) {
        restaurantModel->Refresh();
        return Refresh();
    }
    if (WorldPartController* part = WorldController::Instance() ? WorldController::Instance()->Part(mapId) : nullptr) part->PlayUnlock();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockMapOk, std::to_string(mapId));
    Close();
    if (BetweenLevels()) client.BeforeEnterWorld({.AutoMapID = mapId, .OpenAnimationMapId = mapId});
}
