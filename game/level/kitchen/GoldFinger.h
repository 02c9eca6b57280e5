// On the kitchen's finger, which shows that money is taken from the tables with one stroke.
#pragma once

#include "engine/core/Component.h"

#include <vector>

class LevelCollection;
class TableComponent;

class GoldFinger : public Component {
public:
    // Points when money has lain there for a while. The tables stand in the order of their seats.
    void TryShow(const LevelCollection& level, const std::vector<TableComponent*>& tables);

protected:
    void Created() override;

private:
    void Move(Ref<TableComponent> from, Ref<TableComponent> to, int times);

    float LastFingerTime = 0;                        // when it last showed something
};
