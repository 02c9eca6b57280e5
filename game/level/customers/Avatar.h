// A guest's figure: it walks in, stands at its seat showing the guest's mood, and walks out.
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
    // Starts at the entrance, as a child of the seat's first child, which shares the seats' space. Null if there is no such figure.
    static std::shared_ptr<Avatar> Make(const std::string& name, Node& seat, Node& entrance, float speed);

    void StandWithEmotion(EmotionConst emotion);
    void WalkWithEmotion(EmotionConst emotion);      // from the seat to the exit, from anywhere else to the seat
    void RunStandAction();                           // plays the greeting
    void ForceSetStandPosition();                    // puts the figure at its seat at once
    void TryFlipX();                                 // faces the way in
    void TryRevertFlipX();                           // faces the way out
    void Pause();                                    // a walking figure stops and stands
    void Resume();
    void Hide();                                     // returns the figure to GameItemPool

    Node& Figure() const { return *figure; }
    Vec2 Face() const;                               // where it is in the world

    std::string AvatarName;
    std::string OriginalName;                        // AvatarName without a season's disguise, even once the season has ended
    bool IsWalking = false;

private:
    bool PlayAction(std::string_view action, bool loop = false);   // `loop`: loops even if the action's table row doesn't

    Ref<Node> figure;
    Ref<SkeletonAnimationController> controller;
    std::string currentActionName;
    std::string heldWalk;                            // the walk to resume after a pause; empty if there is none
    Vec2 standPos, walkOutPos;
    float speed = 0;
    bool needFlipXWhenStand = false, isFlipXNow = false;
};
