// A place in the kitchen: food source, stove, plate, table, bin. A tap on it sends the chef there, and then it does its work.
#pragma once

#include "engine/core/Component.h"

class BaseComponent : public Component {
public:
    virtual void StartWork();
    virtual void Reset();                            // as at the start of a level
    virtual void Pause();
    virtual void Resume();
    virtual void Tick(float seconds);
    virtual bool IsIdle() const;
    virtual bool IsWork() const;
    virtual Node* GetAnchorNode() const;             // where food lies on it; null = nowhere
    virtual void RecoverDropFood(int foodId);        // puts back what was thrown away
    virtual int GetOutputFood(int foodId) const;     // what that food would become here; 0 = it is not taken

    // -- Taps. `doScale`: it nods. True when something happens.
    virtual bool OnBtnClick(bool doScale);           // the chef comes
    virtual bool OnBtnEvent();                       // he is there
    virtual bool OnDoubleClick(bool doScale);
    virtual bool Precheck_OnBtnClick() const;        // whether it would, without doing it
    virtual bool Precheck_OnBtnEvent() const;
    virtual bool Precheck_OnDoubleClick() const;
    virtual int GetClickWeight() const;              // of several under one tap the highest takes it

    virtual void Focus() {}                          // something was done here: drawn in front of its neighbour

    int BaseAreaId = 0;
    std::vector<Ref<Node>> MarkList;                 // one lights up for each tap that waits for the chef
    int MarkCount = 0;
};
