/*
 * Gives each object a slot from a free list. Blocks of slots are never freed, so a handle can read
 * its slot after the object is gone.
 */
#include "engine/core/Ref.h"

#include <memory>
#include <utility>
#include <vector>

namespace {

RefSlot* unused = nullptr;

void MakeMore() {
    static auto* blocks = new std::vector<std::unique_ptr<RefSlot[]>>;
    constexpr int count = 1024;
    RefSlot* block = blocks->emplace_back(std::make_unique<RefSlot[]>(count)).get();
    for (int i = 0; i < count; ++i) block[i].next = i + 1 < count ? &block[i + 1] : nullptr;
    unused = block;
}

}  // namespace

Object::Object() {
    if (!unused) MakeMore();
    refSlot = unused;
    unused = unused->next;
}

Object::~Object() {
    InvalidateRefs();
    // Together with InvalidateRefs, the generation grows by two per object, such as from 1 to 3.
    ++refSlot->generation;
    refSlot->next = unused;
    unused = refSlot;
}

void Object::InvalidateRefs() {
    if (std::exchange(alive, false)) ++refSlot->generation;
}
