/*
 * Opens the scrolling map window and moves it along its horizontal way. Jumps and glides both end
 * the tween in `gliding` and halt the scroll view before they set a position, so that one movement
 * at a time decides where the map stands. ScrollTo turns a node into such a position and hands it
 * to one of the two.
 */
#include "game/lobby/worldmap/WorldScrollMapController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/ScrollView.h"
#include "game/lobby/worldmap/ChooseTheWorldUIController.h"
#include "game/lobby/worldmap/ChooseWorldModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ClientMgr.h"

WINDOW(WorldScrollMapController, "Common/WorldScrollMap")

WorldScrollMapController* WorldScrollMapController::Open() {
    return UIManager::Instance().OpenWindow<WorldScrollMapController>("Common/WorldScrollMap", UIWindowType::Fixed);
}

// Players who have been to another world can choose where to go.
void WorldScrollMapController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    view.WorldsButtonTransform->SetActive(ClientMgr::Instance().WorldIdMax() > 1);
    Keep(UIManager::Instance().Changed.Add([this](bool) { view.PresentsTransform->SetActive(ChooseWorldModel::HasReward()); }));
    view.WorldsButtonButton->OnClick([] { ChooseTheWorldUIController::Open(); });
}

void WorldScrollMapController::JumpTo(float position) {
    gliding.Kill();
    view.MapLevelScrollRect->Stop();
    view.MapLevelScrollRect->SetHorizontal(position);
}

void WorldScrollMapController::GlideTo(float position, float seconds) {
    gliding.Kill();
    ScrollView& scroll = *view.MapLevelScrollRect;
    scroll.Stop();
    // The default glide of 0.5 seconds ends well within the second in which taps are blocked. A
    // glide longer than that second could be disturbed by the player's finger.
    WaitingManager::Instance().OpenWindow(1, 1);
    auto from = [&scroll] { return scroll.Position().x; };
    gliding = Tween::Value(from, position, seconds, [&scroll](float part) { scroll.SetHorizontal(part); }).On(scroll).Ease(Ease::Linear);
}

void WorldScrollMapController::ScrollTo(const Node& target, bool glide) {
    constexpr float further = 0.15f;
    // Adding 0.15 scrolls past the target, which moves it to the left on the screen: a target at
    // 0.40 gives 0.55.
    float position = CommonUtils::CalculateHorizontalNormalizedPosition(*view.MapLevelScrollRect, target, 0) + further;
    if (glide) GlideTo(position);
    else JumpTo(position);
}

float WorldScrollMapController::GetHorizontalPosition() const { return view.MapLevelScrollRect->Position().x; }

float WorldScrollMapController::GetWidth() const { return Content().Size().x; }
