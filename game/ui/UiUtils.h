// Helpers shared by many windows: popping in and out, numbers that count up, screen positions.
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
Sequence TweenOpen(Node& node, std::function<void()> opened = {});            // pops in with a slight overshoot
Sequence TweenClose(Node& node, std::function<void()> closed);                // nods, then calls `closed`
void TweenOpenNew(Node& node, Vec2 fromWorld, float delay);                   // grows while moving from there to its parent's origin
void TweenBuyBoost(Node& node);
// Makes the node nod: grow a little and shrink back. A nod during another starts from the scale at rest, so the node doesn't keep
// growing. With `tagged`, the node and those below it nod if they have the tag "DoScale".
void DoScale(Node& node, bool tagged = false);
std::vector<Node*> FindDoScaleChildren(Node& root);                           // without inactive ones
void TransformDelayWork(Node& node, float delay, std::function<void()> action);

// -- Routines, to be run on the window: Run(CommonUtils::DoNumberJump(label, 0, 250, 0.6f))
Routine DoNumberJump(Ref<Label> label, int from, int to, float time, std::string suffix = {});
Routine DoProgressJump(Ref<Slider> slider, float from, float to, float time, std::function<void()> action = {});
// Shows the time left, "01:02:05", updated each second, and "Over" at the end; then calls `over`, once, but never inside this call.
// `left` returns the ms left; it is called each time because the end can move. A new countdown on the same label replaces the old one.
Tween CountDown(Label& label, std::function<int64_t()> left, std::function<void()> over = {}, std::function<std::string(int64_t)> format = {});
std::string DownToZero(int64_t left);                                         // a `format` for it that ends with "00:00:00"
// Plays the state to its end, then starts `endState`, unless that is empty, and calls the action.
Routine PlayAnimation(Ref<Animator> animator, std::string state, std::string endState = {}, std::function<void()> action = {});
float GetAnimTime(const Animator& animator, const std::string& state);        // in seconds; 1 if there is no such state

// -- The tree
void AddChild(Node* parent, Node* child);                                     // also resets the child's position, rotation and scale
void SetVisible(Ref<Node> node, bool visible);
void SetChildrenActive(Ref<Node> parent, bool active);                        // and the parent itself
void DestroyAllChildren(Node& node);

// -- The screen
float GetUISizeScale();                                                       // 0.8 on a tablet, 0.9 on slightly wider screens, else 1
bool IsWideScreenDevice();                                                    // 3:2 or squarer
bool IsLE_16_10();                                                            // 16:10 or squarer: windows use their "_IPAD" templates
Vec2 ScreenToCanvasPos(const Node& node, Vec2 pixel);                         // in the node's space; {0, 0} if it can't be converted
Vec2 WorldToCanvasPos(const Node& node, Vec2 world);
void SetParticleOrder(Node& root);                                            // the particles below `root` go above all windows so far
// Shows a figure's speech bubble, at the same text size whatever the figure's scale. `toTheLeft` of the figure it is mirrored, since
// its tail is on the left.
void ShowBubble(Node& bubble, bool toTheLeft);
void ShowUntilTap(Node& bubble);                                              // any tap hides it, and still reaches what it was meant for
bool HideBubbleIn(const Node& window);                                        // hides such a bubble, for the back key; false if none is shown

// -- Scroll views. `alignment` is the point of the target to centre in the view: 0 its left or upper edge, 1 the opposite edge.
float CalculateHorizontalNormalizedPosition(const ScrollView& view, const Node& target, float alignment);
void HorizontallyAlign(ScrollView& view, const Node& target, float alignment);
float CalculateVNormalizedPosition(const ScrollView& view, const Node& target, float alignment);   // 0 is the top
Vec2 CalculateHCenterNormalizedPosition(const ScrollView& view, const Node& target);               // centres the target
Vec2 GetRectTransformWorldPoint(const Node& node);                            // the node's centre
// Brings the target to the left or upper edge of the view, moved by the offset.
void ScrollToTarget(Node& content, const Node& view, const Node& target, int offset, bool vertical);
Vec2 ScrolledToTarget(const Node& content, const Node& view, const Node& target, int offset, bool vertical);   // where that puts the content

// -- Taps
// The action runs at the end of the frame, after all of its taps have arrived; nothing else can be tapped until the next frame.
void AddClickListener(Button& button, std::function<void()> action);
void AddEventTrigger(Node& node, PointerKind kind, std::function<void(PointerEvent&)> action);

// -- Figures
void RebuildSkeletonObj(Node& node);                                          // replaces the node with a copy of itself
void ResetSkeletonAnim(Node& node, float time);                               // plays its current animation once, from `time` on (seconds)
void PauseSkeletonAnim(Node& node, bool pause);

}  // namespace CommonUtils
