#include "engine/core/PerRun.h"

#include <utility>
#include <vector>

namespace {

struct Owned {
    void* object;
    void (*destroy)(void*);
};

uint32_t runs = 0;
uint32_t current = 0;

std::vector<Owned>& All() {
    static auto* all = new std::vector<Owned>;
    return *all;
}

}  // namespace

uint32_t RunStorage::Current() { return current; }

void RunStorage::Own(void* object, void (*destroy)(void*)) { All().push_back({object, destroy}); }

void RunStorage::Begin() { current = ++runs; }

void RunStorage::End() {
    // What a destructor makes anew is appended and goes in the same loop.
    while (!All().empty()) {
        Owned last = All().back();
        All().pop_back();
        last.destroy(last.object);
    }
    current = 0;
}
