// Small steps that windows take again and again: popping in and out, numbers that count up, places on the screen.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"

#include <string>
#include <vector>

class Animator;
class Button;
class Label;
class ScrollView;
class Slider;
class Figure;

namespace CommonUtils {

// -- Motion
Sequence TweenOpen(Node& node, std::function<void()> opened = {});            // pops in with a little overshoot
Sequence TweenClose(Node& node, std::function<void()> closed);                // nods, before it goes
void TweenOpenNew(Node& node, Vec2 fromWorld, float delay);                   // grows out of a place in the world
void TweenBuyBoost(Node& node);
// A nod. One that comes during another starts from the size at rest, so nothing grows. With `tagged` all nodes below nod that
// have the tag "DoScale".
void DoScale(Node& node, bool tagged = false);
std::vector<Node*> FindDoScaleChildren(Node& root);                           // what is switched off is left out
void TransformDelayWork(Node& node, float delay, std::function<void()> action);

// -- To be run on the window: Run(CommonUtils::DoNumberJump(label, 0, 250, 0.6f))
Routine DoNumberJump(Ref<Label> label, int from, int to, float time, std::string suffix = {});
Routine DoProgressJump(Ref<Slider> slider, float from, float to, float time, std::function<void()> action = {});
// Writes each second what is left of a time, "01:02:05", and then "Over"; at its end comes `over`, once, but never inside this call.
// `left` is asked in milliseconds, since ends can move. A label has one countdown: the next one takes its place.
Tween CountDown(Label& label, std::function<int64_t()> left, std::function<void()> over = {}, std::function<std::string(int64_t)> format = {});
// Plays the state to its end, then `endState` (none when empty), then the action.
Routine PlayAnimation(Ref<Animator> animator, std::string state, std::string endState = {}, std::function<void()> action = {});
float GetAnimTime(const Animator& animator, const std::string& state);        // 1 when there is no such state

// -- The tree
void AddChild(Node* parent, Node* child);                                     // at its parent's origin, unturned and unscaled
void SetVisible(Ref<Node> node, bool visible);
void SetChildrenActive(Ref<Node> parent, bool active);                        // and the parent itself
void DestroyAllChildren(Node& node);

// -- The screen
float GetUISizeScale();                                                       // 0.8 on a tablet, 0.9 on what is nearly one, else 1
bool IsWideScreenDevice();                                                    // 3:2 or squarer
bool IsLE_16_10();                                                            // takes the "_IPAD" templates
Vec2 ScreenToCanvasPos(const Node& node, Vec2 pixel);                         // in the node's space; 0 when it cannot be told
Vec2 WorldToCanvasPos(const Node& node, Vec2 world);
void SetParticleOrder(Node& root);                                            // above all windows made so far
// Shows what a figure says, in words as large as all others. The bubble's tail is at its left: at the figure's left it is mirrored.
void ShowBubble(Node& bubble, bool toTheLeft);

// -- Scroll views. `alignment` is the part of the target that is meant: 0 its left or upper edge, 1 the other one.
float CalculateHorizontalNormalizedPosition(const ScrollView& view, const Node& target, float alignment);
void HorizontallyAlign(ScrollView& view, const Node& target, float alignment);
float CalculateVNormalizedPosition(const ScrollView& view, const Node& target, float alignment);   // 0 is the top
Vec2 CalculateHCenterNormalizedPosition(const ScrollView& view, const Node& target);               // the target in the middle
Vec2 GetRectTransformWorldPoint(const Node& node);                            // its middle
// Brings the target to the left or upper edge of the view, moved by the offset.
void ScrollToTarget(Node& content, const Node& view, const Node& target, int offset, bool vertical);
Vec2 ScrolledToTarget(const Node& content, const Node& view, const Node& target, int offset, bool vertical);   // where that puts the content

// -- Taps
// The action runs when the frame's taps have all arrived, and nothing else can be tapped until then.
void AddClickListener(Button& button, std::function<void()> action);
void AddEventTrigger(Node& node, PointerKind kind, std::function<void(PointerEvent&)> action);

// -- Figures
void RebuildSkeletonObj(Node& node);                                          // as its template made it
void ResetSkeletonAnim(Node& node, float time);                               // its first animation, from this second on
void PauseSkeletonAnim(Node& node, bool pause);

}  // namespace CommonUtils
