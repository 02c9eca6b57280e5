#include "game/guide/checkchain/CheckStep.h"

#include "engine/core/PerRun.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"

#include <array>
#include <map>

CheckAnswer CheckAnswer::Rest() {
    CheckAnswer answer = false;
    answer.rests = true;
    return answer;
}

CheckAnswer CheckAnswer::More() {
    CheckAnswer answer = true;
    answer.more = true;
    return answer;
}

CheckAnswer CheckAnswer::After(float seconds, std::function<CheckAnswer()> then) {
    CheckAnswer answer = false;
    answer.seconds = seconds;
    answer.then = std::move(then);
    return answer;
}

CheckAnswer CheckAnswer::Guide(const WorldGuideData& guide) {
    return After(0.6f, [guide] { return WorldGuideManager::Instance().TryShowGuide(guide); });
}

// ---- Registered steps

static std::array<std::vector<CheckSteps::Step>, static_cast<size_t>(CheckPlace::Count)>& Registered() {
    static auto* all = new std::array<std::vector<CheckSteps::Step>, static_cast<size_t>(CheckPlace::Count)>;
    return *all;
}

CheckSteps::Entry::Entry(CheckPlace place, Step step) {
    std::vector<Step>& steps = Registered()[static_cast<size_t>(place)];
    steps.push_back(std::move(step));
    using enum CheckPlace;
    if (steps.size() == 1 || place == TheFirstCheck || place == CheckSeasonPrize || place == CheckSeasonNotice) return;
    fmt::print(stderr, "Two features are registered for place {} of the lobby's chain\n", static_cast<int>(place));
    std::abort();
}

static PerRun<std::map<CheckPlace, std::vector<CheckSteps::Step>>> replaced;

void CheckSteps::Replace(CheckPlace place, std::vector<Step> steps) { (*replaced)[place] = std::move(steps); }

// `next` moves on before a step runs, so one that throws isn't repeated.
CheckAnswer CheckSteps::Run(CheckPlace place, size_t& next) {
    auto other = replaced->find(place);
    const std::vector<Step>& steps = other == replaced->end() ? Registered()[static_cast<size_t>(place)] : other->second;
    CheckAnswer answer = false;
    while (next < steps.size() && !answer.shown && !answer.rests && !answer.then) answer = steps[next++]();
    if (next >= steps.size()) next = 0;
    return answer;
}

CheckAnswer CheckSteps::Run(CheckPlace place) {
    size_t first = 0;
    return Run(place, first);
}
