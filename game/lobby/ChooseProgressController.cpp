#include "game/lobby/ChooseProgressController.h"

#include "engine/data/Json.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/save/ProfileSync.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/LevelUtils.h"

WINDOW(ChooseProgressController, ChooseProgressController::Path)

std::optional<ChooseProgressData> ChooseProgressData::Read(std::string_view json) {
    std::optional<JsonDocument> save = JsonDocument::Parse(json);
    Json game = save ? (*save)["StorageCook"] : Json(), common = save ? (*save)["StorageCommon"] : Json();
    if (!game.IsObject() || !common.IsObject()) return {};
    Json parts = game["vavorevDiamond"];
    double diamonds = game["mergedDiamond"].Bool() ? std::nearbyint(parts["_vc0"].Number() * 8 + parts["_vc1"].Number()) : game["diamond"].Number();
    return ChooseProgressData{.MaxLevel = static_cast<int>(std::clamp<int64_t>(game["maxLevel"].Int(), 0, INT32_MAX)),
                              .DiamondNum = static_cast<int>(std::clamp<double>(diamonds, 0, INT32_MAX)),
                              .Time = common["updatedAt"].Number()};
}

ChooseProgressController* ChooseProgressController::Open(const Profile& server) {
    return UIManager::Instance().OpenWindow<ChooseProgressController>(Path, UIWindowType::PopupTip,
                                                                      [&server](ChooseProgressController& window) { window.SetData(server); });
}

bool ChooseProgressController::IsOpenWindow() { return UIManager::Instance().GetUIWindow(Path); }

void ChooseProgressController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.ServerView.KeepButtonButton->OnClick([this] { Choose(true); });
    view.LocalView.KeepButtonButton->OnClick([this] { Choose(false); });
}

void ChooseProgressController::SetData(const Profile& server) {
    serverProfile = server;
    WaitingManager::Instance().CloseWindow();   // a login that waits for this choice has covered everything
    std::optional<ChooseProgressData> here = ChooseProgressData::Read(StorageManager::Instance().ToJson()), there = ChooseProgressData::Read(server.Json);
    Show(view.LocalView, here);
    Show(view.ServerView, there);
    if (here && there && here->MaxLevel != there->MaxLevel) {   // nobody loses the better one by a quick tap
        bool local = here->MaxLevel > there->MaxLevel;
        ProgressCardView &further = local ? view.LocalView : view.ServerView, &other = local ? view.ServerView : view.LocalView;
        further.transform->Get<Image>()->SetSprite("UICommon:card_selected");
        other.KeepButtonTransform->Get<Image>()->SetSprite("UICommon:button_blue");
    }
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventChooseProfilePop);
}

void ChooseProgressController::Show(ProgressCardView& card, const std::optional<ChooseProgressData>& save) {
    card.KeepButtonButton->SetInteractable(save.has_value());
    if (!save) return;
    int mapId = CommonUtils::GetMapIdByLevelId(save->MaxLevel);
    const MapConfig* restaurant = GameConfigManager::Instance().GetMapconfig(mapId);
    std::string world = Text(fmt::format("&key.UI_world_name{}", CommonUtils::GetWorldIdByMapId(mapId)));
    card.PlaceText->SetText(restaurant ? fmt::format("{}, {}", world, Text(restaurant->MapName)) : world);
    card.LevelText->SetText(fmt::format("{} {}", Text("&key.UI_common_text_LevelLabel"), CommonUtils::GetLevelIndex(save->MaxLevel)));
    card.DiamondsText->SetText(std::to_string(save->DiamondNum));
    card.TimeText->SetText(Utils::GetTimeStampDateString(save->Time, "yyyy-MM-dd HH:mm"));
}

void ChooseProgressController::Choose(bool useServer) {
    if (chosen) return;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventChooseProfileSelect, useServer ? "Server" : "Local");
    chosen = ProfileSync::Instance().ResolveProfileConflict(serverProfile, useServer);
    if (chosen) CloseWindowWithinUIMgr();
    else view.ServerView.KeepButtonButton->SetInteractable(false);   // it cannot be read
}

void ChooseProgressController::OnCloseWindow(bool) {
    if (!chosen) ProfileSync::Instance().AskAgain();
}
