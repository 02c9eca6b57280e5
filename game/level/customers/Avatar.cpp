/*
 * Moves a pooled figure from the entrance to its seat and back, and picks its animation by mood.
 * Make prepares the figure, animations are started through PlayAction, which remembers the current
 * one, and WalkWithEmotion hands the movement to the controller, whose callback clears IsWalking.
 * After Hide the controller is gone, so requests to walk or animate have no effect.
 */
#include "game/level/customers/Avatar.h"

#include "game/config/ActionConfig.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/ui/effects/SkeletonAnimationController.h"

namespace {

struct Actions {
    const char *stand, *walk;
};

// Only anger and happiness have a walk of their own; the other moods share the plain one.
Actions ActionsOf(EmotionConst emotion) {
    switch (emotion) {
        case EmotionConst::C_Angry: return {"angry", "walk_angry"};
        case EmotionConst::C_Upset: return {"upset", "walk"};
        case EmotionConst::C_Happy: return {"happy", "walk_happy"};
        case EmotionConst::C_Showtime: return {"showtime", "walk"};
        default: return {"stand", "walk"};
    }
}

}  // namespace

std::shared_ptr<Avatar> Avatar::Make(const std::string& name, Node& seat, Node& entrance, float speed) {
    Node* figure = GameItemPool::Instance().GetAvatarClone(name);
    Node* frame = seat.Child(0);
    if (!figure || !frame) return nullptr;
    frame->AddChild(*figure);
    figure->SetLocal(entrance.Local());
    figure->SetMirrored(false);
    figure->SetActive(true);

    auto avatar = std::make_shared<Avatar>();
    avatar->AvatarName = name;
    avatar->OriginalName = ActivityUtils::GetOriginalAvatarName(name);
    avatar->figure = figure;
    avatar->controller = figure->GetOrAdd<SkeletonAnimationController>();
    avatar->standPos = seat.Local();
    avatar->walkOutPos = entrance.Local();
    avatar->speed = speed;
    // Figures are drawn looking to the left.
    avatar->needFlipXWhenStand = avatar->standPos.x > avatar->walkOutPos.x;
    avatar->PlayAction("stand");
    return avatar;
}

// An action that is already current isn't restarted, even if `loop` differs. On failure the
// current name stays as it was.
bool Avatar::PlayAction(std::string_view action, bool loop) {
    if (action == currentActionName) return true;
    const ActionConfig* config = AvatarConfig::Instance().FindAction(AvatarName, action);
    if (!config || !controller || !controller->Play(config->AnimationId, loop || config->Loop)) return false;
    currentActionName = config->AnimationId;
    return true;
}

void Avatar::StandWithEmotion(EmotionConst emotion) { PlayAction(ActionsOf(emotion).stand, true); }

void Avatar::RunStandAction() { PlayAction("hello"); }

void Avatar::WalkWithEmotion(EmotionConst emotion) {
    if (IsWalking || !controller) return;
    // A figure without a walk for this mood falls back to the plain one.
    if (!PlayAction(ActionsOf(emotion).walk)) PlayAction("walk");
    constexpr float near = 5;
    Vec2 way = figure->Local() - standPos;
    // Within 5 units of the seat on both axes counts as seated: an offset of (3, -4) leads to the
    // exit, (6, 0) to the seat.
    bool atSeat = std::abs(way.x) < near && std::abs(way.y) < near;
    IsWalking = true;
    // The walk may outlast this object, so the callback checks its reference first.
    controller->WalkTo(atSeat ? walkOutPos : standPos, speed, [self = Ref<Avatar>(*this)] {
        if (self) self->IsWalking = false;
    });
}

void Avatar::ForceSetStandPosition() {
    if (figure) figure->SetLocal(standPos);
}

Vec2 Avatar::Face() const { return figure->World() + Vec2{0, 2.6f}; }

void Avatar::TryFlipX() {
    // isFlipXNow means "faces the way in", not "is mirrored": with the seat left of the entrance,
    // facing in is unmirrored.
    if (isFlipXNow || !figure) return;
    figure->SetMirrored(needFlipXWhenStand);
    isFlipXNow = true;
}

void Avatar::TryRevertFlipX() {
    if (!isFlipXNow || !figure) return;
    figure->SetMirrored(!needFlipXWhenStand);
    isFlipXNow = false;
}

void Avatar::Pause() {
    // A second pause must not overwrite heldWalk with the standing action, or the figure would
    // glide on without walking.
    if (!controller || !IsWalking || !heldWalk.empty()) return;
    heldWalk = currentActionName;
    controller->Pause();
    PlayAction(heldWalk == "walk_angry" ? "angry" : "stand");
}

void Avatar::Resume() {
    if (controller) controller->Resume();
    if (!heldWalk.empty()) PlayAction(std::exchange(heldWalk, {}));
}

void Avatar::Hide() {
    if (!controller) return;
    controller->Stop();
    controller = nullptr;
    IsWalking = false;
    figure->SetActive(false);
}
