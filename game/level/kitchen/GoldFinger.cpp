#include "game/level/kitchen/GoldFinger.h"

#include "engine/core/Clock.h"
#include "engine/motion/Tween.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"

static float Now() { return static_cast<float>(Clock::Instance().Time()); }

void GoldFinger::Created() { Owner().SetActive(false); }

void GoldFinger::TryShow(const LevelCollection& level, const std::vector<TableComponent*>& tables) {
    if (Owner().Active()) return;
    std::vector<TableComponent*> paid;
    for (TableComponent* table : tables)
        if (table->DishgoldValue > 0) paid.push_back(table);
    if (paid.empty()) return;
    // Map 99 has two rows of tables: there the finger stays in the row with the oldest money, and a single table is enough to show it.
    if (level.IsMap99) {
        int row = std::max(static_cast<int>(tables.size()) / 2, 1);
        auto rowOf = [&](TableComponent* table) { return static_cast<int>(std::ranges::find(tables, table) - tables.begin()) / row; };
        int oldest = rowOf(*std::ranges::min_element(paid, {}, &TableComponent::GoldTime));
        std::erase_if(paid, [&](TableComponent* table) { return rowOf(table) != oldest; });
    } else if (paid.size() < 2) {
        return;
    }
    TableComponent *first = paid.front(), *last = paid.back();
    std::ranges::sort(paid, {}, &TableComponent::GoldTime);
    constexpr float patience = 5;
    if (Now() - std::max(paid[level.IsMap99 ? 0 : 1]->GoldTime, lastFingerTime) <= patience) return;
    Owner().SetActive(true);
    GameEventDispatcher::Dispatch(StartShowGoldFingerHelpEvent{});
    Move(first, last, 2);
}

void GoldFinger::Move(Ref<TableComponent> from, Ref<TableComponent> to, int times) {
    if (times == 0 || !from->DishgoldTs || !to->DishgoldTs) {
        Owner().SetActive(false);
        lastFingerTime = Now();
        return;
    }
    float way = from == to ? 60 : 0;                 // for a single table, the finger moves down across it
    Owner().SetWorld(from->DishgoldTs->ToWorld()({0, way}));
    Tween::MoveWorld(Owner(), to->DishgoldTs->ToWorld()({0, -2 * way}), 1).OnComplete([this, from, to, times] { Move(from, to, times - 1); });
}
