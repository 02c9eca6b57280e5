// Somebody in the dining hall: a guest, or who comes there in a story. He may say something when he is tapped.
#pragma once

#include "game/level/dining/DiningMotion.h"

class Figure;
class Graphic;
class Label;
struct NPCAttrConfig;

class DiningNPC : public Component {
public:
    void Init(int number, const std::string& name, const NPCAttrConfig& looks, float walkingSpeed);
    void Start(DiningPath::NPCPath path, bool immediate);   // goes to where it begins, or is there at once, and then along it
    void ComeIn(DiningPath::NPCPath path, const Node& gate, Graphic* counter);   // the same from behind the kitchen's counter
    bool Arriving() const { return arriving; }       // from there, and not yet in the hall
    void Stop() { Motion.Stop(); }
    void Suspend() { Owner().SetActive(false); }
    void Resume() { Owner().SetActive(true); }
    bool isMoving() const { return Motion.isMoving(); }

    // `done` runs once: after `duration` seconds of the hall's time, without a duration when the animation has played, and at once
    // when the guest cannot do it.
    void Play(const std::string& animation, bool loop, std::function<void()> done = {}, float duration = 0);
    bool Can(const std::string& animation) const;
    float GetAnimationDuration(const std::string& animation) const;

    void SetForward(bool left);
    void SetClip(Graphic* cover);                    // he is drawn just before it; null = in his own place
    void SetSize(float value);                       // over his own zoom
    float Size() const { return Owner().Scale().x / (zoom * inside); }
    void SetInside(float part);                      // how far he has come in at the door

    int id = 0;
    std::string npcName;
    std::vector<std::string> talks;                  // keys of what he says
    float zoom = 1, speed = 0;
    DiningMotion Motion{*this};

private:
    void OnClick();

    Ref<Figure> mGraphic;
    Ref<Node> mCharacterTipBox;
    Ref<Label> mTalkText;
    bool mTalking = false, arriving = false;
    float inside = 1;                                // how large he is there
    int trackEntry = 0;                              // what `currAction` waits for
    std::function<void()> currAction;
};
