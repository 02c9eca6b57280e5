// A guest's figure: he comes in, stands at his seat with what he feels in his face, and goes out.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <memory>
#include <string>
#include <string_view>

class Node;
class SkeletonAnimationController;

enum class EmotionConst { C_Angry, C_Upset, C_Normal, C_Happy, C_Showtime };

class Avatar : public Object {
public:
    // At the entrance, below the seat's first child, whose frame is that of seats and entrances. Null when there is no such figure.
    static std::shared_ptr<Avatar> Make(const std::string& name, Node& seat, Node& entrance, float speed);

    void StandWithEmotion(EmotionConst emotion);
    void WalkWithEmotion(EmotionConst emotion);      // from the seat out, from elsewhere to the seat
    void RunStandAction();                           // says hello
    void ForceSetStandPosition();                    // is at the seat at once
    void TryFlipX();                                 // looks where he goes: on the way in,
    void TryRevertFlipX();                           // and on the way out
    void Pause();                                    // on his way he stands
    void Resume();
    void Hide();                                     // gives the figure back

    Node& Figure() const { return *figure; }

    std::string AvatarName;
    std::string Person;                              // the same without a season's hat, also when that has ended meanwhile
    bool IsWalking = false;

private:
    bool PlayAction(std::string_view action, bool loop = false);   // `loop`: whatever its table says

    Ref<Node> figure;
    Ref<SkeletonAnimationController> controller;
    std::string CurrentActionName;
    std::string heldWalk;                            // how he walks on after a pause; empty: there is none
    Vec2 StandPos, WalkOutPos;
    float Speed = 0;
    bool NeedFlipXWhenStand = false, IsFlipXNow = false;
};
