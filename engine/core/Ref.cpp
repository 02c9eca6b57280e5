#include "engine/core/Ref.h"

#include <memory>
#include <utility>
#include <vector>

namespace {

Life* unused = nullptr;

void MakeMore() {
    static auto* blocks = new std::vector<std::unique_ptr<Life[]>>;
    constexpr int count = 1024;
    Life* block = blocks->emplace_back(std::make_unique<Life[]>(count)).get();
    for (int i = 0; i < count; ++i) block[i].next = i + 1 < count ? &block[i + 1] : nullptr;
    unused = block;
}

}  // namespace

Object::Object() {
    if (!unused) MakeMore();
    life = unused;
    unused = unused->next;
}

Object::~Object() {
    End();
    ++life->generation;
    life->next = unused;
    unused = life;
}

void Object::End() {
    if (std::exchange(alive, false)) ++life->generation;
}
