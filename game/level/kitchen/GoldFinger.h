// The pointing finger in the kitchen, which shows that one stroke collects the money from several tables.
#pragma once

#include "engine/core/Component.h"

#include <vector>

class LevelCollection;
class TableComponent;

class GoldFinger : public Component {
public:
    // Shows the finger once money has been on the tables for a while. `tables` are in the order of their seats.
    void TryShow(const LevelCollection& level, const std::vector<TableComponent*>& tables);

protected:
    void Created() override;

private:
    void Move(Ref<TableComponent> from, Ref<TableComponent> to, int times);

    float lastFingerTime = 0;                        // when it last showed something
};
