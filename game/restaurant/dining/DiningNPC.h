// Somebody in the dining hall: a guest, or a figure in a story. They may say something when tapped.
#pragma once

#include "game/restaurant/dining/DiningMotion.h"

class Figure;
class Graphic;
class Label;
struct NPCAttrConfig;

class DiningNPC : public Component {
public:
    void Init(int number, const std::string& name, const NPCAttrConfig& looks, float walkingSpeed);
    void Start(DiningPath::NPCPath path, bool immediate);   // walks (`immediate`: jumps) to the path's current point, then follows it
    void ComeIn(DiningPath::NPCPath path, const Node& gate, Graphic* counter);   // the same, starting behind the kitchen's counter
    bool Arriving() const { return arriving; }       // on the way from the kitchen, not yet in the hall
    void Tick(float seconds);
    void Stop() { Motion.Stop(); }
    void Suspend() { Owner().SetActive(false); }
    void Resume() { Owner().SetActive(true); }
    bool isMoving() const { return Motion.isMoving(); }

    // `done` runs once: after `duration` seconds of the hall's time, or if that is 0, at the end of the animation, unless another one has
    // replaced it. It runs at once if the guest has no such animation.
    void Play(const std::string& animation, bool loop, std::function<void()> done = {}, float duration = 0);
    bool HasAnimation(const std::string& animation) const;
    float GetAnimationDuration(const std::string& animation) const;

    void SetForward(bool left);
    void SetClip(Graphic* cover);                    // draws the guest directly behind `cover`; null = in their own place
    void SetSize(float value);                       // multiplied by `zoom`
    float Size() const { return Owner().Scale().x / (zoom * inside); }
    void SetInside(float part);                      // how far the guest has come through the door, 0 to 1

    int id = 0;
    std::string npcName;
    std::vector<std::string> talks;                  // text keys of what the guest may say
    float zoom = 1, speed = 0;
    DiningMotion Motion{*this};

private:
    void OnClick();
    void LowerBubble();
    Rect BubbleOnScreen() const;
    void FallSilent();

    Ref<Figure> graphic;
    Ref<Node> characterTipBox;
    Ref<Label> talkText;
    float talkHeight = 0;                            // of the bubble, above the feet
    bool talking = false, arriving = false;
    int lines = 0;                                   // said so far
    float inside = 1;                                // scale that SetInside sets
    int trackEntry = 0;                              // the animation that `currAction` waits for
    std::function<void()> currAction;
};
