#include "game/ui/windows/BGComment.h"

#include "engine/core/PerRun.h"
#include "engine/draw/Graphic.h"

COMPONENT(BGComment)

static std::vector<BGComment*>& Open() {
    static PerRun<std::vector<BGComment*>> stack;   // the latest one last
    return *stack;
}

static void Dim(bool on) {
    if (!Open().empty()) Open().back()->Owner().Get<Graphic>()->SetAlpha(on ? 1 : 0);   // it still takes taps
}

void BGComment::OnEnabled() {
    Dim(false);
    Open().push_back(this);
    Dim(true);
}

void BGComment::OnDisabled() {
    std::erase(Open(), this);
    Dim(true);
}
