// On the map, in place of the first level of a round that is still locked: the box that keys open.
#pragma once

#include "engine/core/Component.h"
#include "views/BoxDotView.h"

#include <memory>

class LevelModel;

struct KeyBoxModel {
    std::shared_ptr<LevelModel> TheLevelModel;              // the level that it stands for
    int NeedKeyCount = 0;
};

class KeyBoxController : public Component {
public:
    void Init(KeyBoxModel model);
    void Refresh();

private:
    void Onclick();
    void StartGuider();

    BoxDotView view;
    KeyBoxModel boxModel;
};
