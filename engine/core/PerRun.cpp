#include "engine/core/PerRun.h"

#include <utility>
#include <vector>

namespace {

struct Owned {
    void* object;
    void (*destroy)(void*);
};

std::vector<Owned>& All() {
    static auto* all = new std::vector<Owned>;
    return *all;
}

}  // namespace

void RunStorage::Own(void* object, void (*destroy)(void*)) { All().push_back({object, destroy}); }

void RunStorage::Clear() {
    // Values that a destructor makes again are appended, and destroyed in the same loop.
    while (!All().empty()) {
        Owned last = All().back();
        All().pop_back();
        last.destroy(last.object);
    }
}
