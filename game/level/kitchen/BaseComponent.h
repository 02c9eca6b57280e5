// A place in the kitchen: food source, stove, plate, table, bin. A tap on it sends the chef there, and then it does its work.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

#include <functional>
#include <vector>

class BaseComponent : public Component {
public:
    virtual void Reset() {}                          // as at the start of a level
    virtual void Pause() {}
    virtual void Resume() {}
    virtual void Tick(float /*seconds*/) {}
    virtual bool IsIdle() const { return !IsWork(); }
    virtual bool IsWork() const { return false; }
    virtual Node* GetAnchorNode() const { return nullptr; }          // where food lies on it; null = nowhere
    virtual void RecoverDropFood(int /*foodId*/) {}                  // puts back what was thrown away
    virtual int GetOutputFood(int /*foodId*/) const { return 0; }    // what that food would become here; 0 = it is not taken
    virtual bool HasFood(int /*foodId*/) const { return false; }     // holds that food, or hands it out

    // -- Taps. `doScale`: the place sinks, and nods when the chef is there. They return true if something happens.
    virtual bool OnBtnClick(bool doScale);           // sends the chef here
    virtual bool OnBtnEvent() { return false; }      // the chef has arrived
    virtual bool OnDoubleClick(bool doScale);
    virtual bool Precheck_OnBtnClick() const { return false; }       // whether OnBtnClick would do anything; changes nothing
    virtual bool Precheck_OnBtnEvent() const { return false; }
    virtual bool Precheck_OnDoubleClick() const { return false; }
    virtual int GetClickWeight() const { return 1; } // of the places under a tap that can react, the highest weight gets it

    // Lets a copy of `picture` fly from the anchor node of `from` to that of this place, and returns the copy. The caller destroys it once
    // `landed` is called. If the anchor node of `from` has a picture of its own, that flies instead, in its look for the level `upgrade`.
    // Null if either place has no anchor node: nothing flies then, and `landed` isn't called.
    Node* Fly(const BaseComponent* from, const Node& picture, int upgrade, std::function<void()> landed) const;

    void Nod() const;                                // if the last tap asked for it
    void Focus();                                    // draws the place directly behind FocusNode, after something was done here

    int BaseAreaId = 0;
    std::vector<Ref<Node>> MarkList;                 // one lights up for each tap that waits for the chef
    int MarkCount = 0;
    Ref<Node> FocusNode;

protected:
    virtual std::vector<Node*> MovingParts() const;       // what sinks when the place is tapped, and nods when the chef is there

private:
    void Sink();

    bool doScale = false;
    Tween sinking;
};

// Where helpers come in and go out.
class PointComponent : public BaseComponent {
public:
    bool OnBtnClick(bool) override { return false; }
};
