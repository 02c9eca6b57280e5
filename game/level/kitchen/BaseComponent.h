// A place in the kitchen: food source, stove, plate, table, bin. A tap on it sends the chef there, and then it does its work.
#pragma once

#include "engine/core/Component.h"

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

    // -- Taps. `doScale`: it nods. True when something happens.
    virtual bool OnBtnClick(bool doScale);           // the chef comes
    virtual bool OnBtnEvent() { return false; }      // the chef is there
    virtual bool OnDoubleClick(bool doScale);
    virtual bool Precheck_OnBtnClick() const { return false; }       // whether it would, without doing it
    virtual bool Precheck_OnBtnEvent() const { return false; }
    virtual bool Precheck_OnDoubleClick() const { return false; }
    virtual int GetClickWeight() const { return 1; } // of several under one tap the highest takes it

    // A copy of the picture flies from where food lies on the other place to where it lies on this one. Null when one of them has
    // no such point: then it is here at once. Whoever calls destroys the copy when it has `landed`. A machine may show itself what
    // leaves it, as good as `upgrade` says.
    Node* Fly(const BaseComponent* from, const Node& picture, int upgrade, std::function<void()> landed) const;

    virtual void Nod() const;                        // when the last tap asked for it
    void Focus();                                    // something was done here: drawn right behind its focus node

    int BaseAreaId = 0;
    std::vector<Ref<Node>> MarkList;                 // one lights up for each tap that waits for the chef
    int MarkCount = 0;
    Ref<Node> FocusNode;

protected:
    bool Nods() const { return doScale; }

private:
    bool doScale = false;
};

// Where helpers come in and go out.
class PointComponent : public BaseComponent {
public:
    bool OnBtnClick(bool) override { return false; }
};
