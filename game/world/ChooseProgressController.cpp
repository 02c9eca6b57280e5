#include "game/world/ChooseProgressController.h"

#include "engine/core/Json.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/net/ProfileSync.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/LevelUtils.h"

WINDOW(ChooseProgressController, ChooseProgressController::Path)

std::optional<ChooseProgressData> ChooseProgressData::Read(std::string_view json) {
    std::optional<JsonDocument> save = JsonDocument::Parse(json);
    Json game = save ? (*save)["StorageCook"] : Json();
    Json common = save ? (*save)["StorageCommon"] : Json();
    if (!game.IsObject() || !common.IsObject()) return {};
    auto whole = [](double amount) { return static_cast<int>(std::clamp<double>(std::nearbyint(amount), 0, INT32_MAX)); };
    auto balance = [](Json parts) { return parts["_vc0"].Number() * 8 + parts["_vc1"].Number(); };
    double coins = 0;
    for (Json purse : game["coin"]) coins += balance(purse);
    return ChooseProgressData{.MaxLevel = static_cast<int>(std::clamp<int64_t>(game["maxLevel"].Int(), 0, INT32_MAX)),
                              .DiamondNum = whole(game["mergedDiamond"].Bool() ? balance(game["vavorevDiamond"]) : game["diamond"].Number()),
                              .CoinNum = whole(coins),
                              .BillNum = whole(balance(game["vavorevBill"])),
                              .Time = common["updatedAt"].Number()};
}

ChooseProgressController* ChooseProgressController::Open(const Profile& server) {
    return UIManager::Instance().OpenWindow<ChooseProgressController>(Path, UIWindowType::PopupTip,
                                                                      [&server](ChooseProgressController& window) { window.SetData(server); });
}

bool ChooseProgressController::IsOpenWindow() { return UIManager::Instance().GetUIWindow(Path); }

void ChooseProgressController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.ServerView.KeepButtonButton->OnClick([this] { OnClickKeep(true); });
    view.LocalView.KeepButtonButton->OnClick([this] { OnClickKeep(false); });
}

// Once, even if the server sends a newer save while the window is open.
void ChooseProgressController::Started() { ZIRA::Instance().SendGameEvent(GameEventType::GameEventChooseProfilePop); }

void ChooseProgressController::SetData(const Profile& server) {
    serverProfile = server;
    WaitingManager::Instance().CloseWindow();   // closes the waiting window of a login that waits for this choice
    std::optional<ChooseProgressData> here = ChooseProgressData::Read(StorageManager::Instance().ToJson()),
                                      there = ChooseProgressData::Read(server.Json);
    if (uint64_t before = StorageManager::Instance().LastPlayedBeforeReturn; here && before) here->Time = static_cast<double>(before);
    bool both = here && there && std::abs(here->Time - there->Time) >= 1000;
    // The window opens unasked, so the player may be about to tap something else.
    for (ProgressCardView* card : {&view.LocalView, &view.ServerView}) card->KeepButtonButton->IgnoreClicks();
    Show(view.LocalView, here, both && here->Time > there->Time);
    Show(view.ServerView, there, both && there->Time > here->Time);
    further.reset();
    if (here && there && here->MaxLevel != there->MaxLevel) further = there->MaxLevel > here->MaxLevel;
    for (bool server : {false, true}) {              // marks the better one, so that a quick tap doesn't lose it
        ProgressCardView& card = server ? view.ServerView : view.LocalView;
        card.transform->Get<Image>()->SetSprite(further == server ? "UICommon:card_selected" : "UICommon:card");
        card.KeepButtonTransform->Get<Image>()->SetSprite(further == !server ? "UICommon:button_blue" : "UICommon:button_green");
    }
}

void ChooseProgressController::Show(ProgressCardView& card, const std::optional<ChooseProgressData>& save, bool last) {
    card.KeepButtonButton->SetInteractable(save.has_value());
    if (!save) return;
    int mapId = CommonUtils::GetMapIdByLevelId(save->MaxLevel);
    const MapConfig* restaurant = GameConfigManager::Instance().GetMapconfig(mapId);
    int worldId = CommonUtils::GetWorldIdByMapId(mapId);           // 0: no level won, or a restaurant that only a newer game has
    std::string world = worldId ? Text(fmt::format("&key.UI_world_name{}", worldId)) : "";
    card.PlaceText->SetText(worldId && restaurant ? fmt::format("{}, {}", world, Text(restaurant->MapName)) : world);
    card.LevelText->SetText(fmt::format("{} {}", Text("&key.UI_common_text_LevelLabel"), CommonUtils::GetLevelIndex(save->MaxLevel)));
    card.DiamondsText->SetText(Utils::FormatNumber(save->DiamondNum));
    card.CoinsText->SetText(Utils::FormatNumber(save->CoinNum));
    card.BillsText->SetText(Utils::FormatNumber(save->BillNum));
    std::string time = CommonUtils::ConvertToLocalTime(static_cast<int64_t>(save->Time)).Text(Text("UI_common_date") + " HH:mm:ss");
    card.TimeText->SetText(last ? Text("&key.UI_choose_progress_last", time) : time);
}

// One tap on the wrong one would lose months, so the player is asked again.
void ChooseProgressController::OnClickKeep(bool server) {
    if (further.value_or(server) == server) return Choose(server);
    NoticeController::Open(*this, {.DescString = Text("UI_choose_progress_sure"),
                                   .OKCallback = [this, server] { Choose(server); },
                                   .OKButtonText = Text("UI_button_yes"),
                                   .HasCancelButton = true});
}

void ChooseProgressController::Choose(bool useServer) {
    if (chosen) return;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventChooseProfileSelect, useServer ? "Server" : "Local");
    chosen = ProfileSync::Instance().ResolveProfileConflict(serverProfile, useServer);
    if (chosen) CloseWindowWithinUIMgr();
    else view.ServerView.KeepButtonButton->SetInteractable(false);   // the server's save can't be read
}

void ChooseProgressController::OnCloseWindow(bool) {
    if (!chosen) ProfileSync::Instance().AskAgain();
}
