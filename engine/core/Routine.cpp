/*
 * Runs coroutines as tasks that belong to a component. Start resumes a new task at once; at a
 * wait, Wait::await_suspend files it in one of the lists of Waits, from which Step or EndFrame
 * resumes it when it is due. Routines that await each other form a chain, and the task's innermost
 * is the one to run next. A stopped task only moves to the ended list; Clean destroys it later and
 * must not run while a task is being resumed.
 */
#include "engine/core/Routine.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/core/Signal.h"

#include <queue>

namespace {

struct Due {
    double when;
    uint64_t order;
    int64_t since;       // the frame in which the wait began: it never ends in that one
    Ref<Task> task;
    // Reversed, because priority_queue puts the greatest on top: so the earliest time is there,
    // and among equal times the wait that began first.
    bool operator<(const Due& other) const { return when != other.when ? when > other.when : order > other.order; }
};

struct Condition {
    int64_t since;
    std::function<bool()> test;
    Ref<Task> task;
};

struct Waits : Service<Waits> {
    std::vector<Due> nextFrame;                        // in order; most waits are of this kind
    std::priority_queue<Due> frames, scaled, real;     // by due time, so that waiting costs nothing
    std::vector<Condition> conditions;
    std::vector<Ref<Task>> frameEnds;
    std::vector<Task*> ended;
    uint64_t order = 0;
    int count = 0;
};

void TakeDue(std::priority_queue<Due>& queue, double now, std::vector<Due>& due) {
    std::vector<Due> later;
    while (!queue.empty() && queue.top().when <= now) {
        (queue.top().since < Clock::Instance().Frame() ? due : later).push_back(queue.top());
        queue.pop();
    }
    // Put back only after the loop, which would otherwise take them out again without end.
    for (Due& each : later) queue.push(std::move(each));
}

}  // namespace

void Routine::await_suspend(Handle caller) {
    promise_type& promise = handle.promise();
    promise.task = caller.promise().task;
    promise.caller = caller;
    // Nothing is resumed here: the loop in Task::Resume goes on with whatever is innermost, first
    // the awaited routine, then, after FinalAwaiter, its caller.
    promise.task->innermost = handle;
}

void Routine::await_resume() {
    if (handle && handle.promise().error) std::rethrow_exception(handle.promise().error);
}

void Routine::promise_type::FinalAwaiter::await_suspend(Handle ended) noexcept {
    ended.promise().task->innermost = ended.promise().caller;
}

void Wait::await_suspend(Routine::Handle waits) {
    Task* task = waits.promise().task;
    // Set even for a stopped task, so that the loop in Resume ends; the task is then filed nowhere
    // and stays suspended until Clean.
    task->waiting = true;
    if (task->stopped) return;
    Waits& all = Waits::Instance();
    Clock& clock = Clock::Instance();
    int64_t frame = clock.Frame();
    switch (kind) {
    case Frames:
        // Waits of 0 and 1 frames both end in the next frame; in frame 10, an amount of 3 is due
        // in frame 13.
        if (amount <= 1) all.nextFrame.push_back({0, ++all.order, frame, task});
        else all.frames.push({frame + amount, ++all.order, frame, task});
        break;
    case Scaled: all.scaled.push({clock.Time() + amount, ++all.order, frame, task}); break;
    case Real: all.real.push({clock.RealTime() + amount, ++all.order, frame, task}); break;
    case FrameEnd: all.frameEnds.push_back(task); break;
    case Condition: all.conditions.push_back({frame, std::move(test), task}); break;
    }
}

void Task::Resume() {
    waiting = false;
    while (!waiting && innermost) innermost.resume();
    if (innermost) return;
    if (outer.promise().error) Guarded("routine", [this] { std::rethrow_exception(outer.promise().error); });
    Stop();
}

void Task::Stop() {
    // A routine that stops its own task and then runs to its end gets here twice; a second entry
    // in ended would delete the task twice.
    if (stopped) return;
    stopped = true;
    for (Task** link = &host->tasks; *link; link = &(*link)->next) {
        if (*link != this) continue;
        *link = next;
        break;
    }
    InvalidateRefs();
    Waits::Instance().ended.push_back(this);
}

Ref<Task> Routines::Start(Component& host, Routine routine, std::shared_ptr<void> kept) {
    if (!host.Alive() || !host.Owner().ActiveInTree()) {
        Log::Error("{}: a routine cannot start on the inactive node \"{}\"", ClassName(typeid(host)), host.Owner().Path());
        return {};
    }
    if (!kept && routine.handle.promise().fromLambda) {
        Log::Error("{}: Run got the result of a lambda, which is gone at the first wait: pass the lambda itself", ClassName(typeid(host)));
        return {};
    }
    auto* task = new Task;
    ++Waits::Instance().count;
    task->host = &host;
    task->outer = task->innermost = std::exchange(routine.handle, {});
    task->outer.promise().task = task;
    task->kept = std::move(kept);
    task->next = std::exchange(host.tasks, task);
    Ref<Task> started = task;
    task->Resume();
    return started;
}

void Routines::StopAll(Component& host) {
    while (host.tasks) host.tasks->Stop();
}

void Routines::Step() {
    Waits& waits = Waits::Instance();
    Clock& clock = Clock::Instance();
    // Waits that began in this frame stay for the next one.
    std::vector<Due> due = std::exchange(waits.nextFrame, {});
    auto fresh = std::find_if(due.begin(), due.end(), [&](const Due& each) { return each.since == clock.Frame(); });
    waits.nextFrame.assign(fresh, due.end());
    due.erase(fresh, due.end());
    size_t ordered = due.size();
    TakeDue(waits.frames, static_cast<double>(clock.Frame()), due);
    TakeDue(waits.scaled, clock.Time(), due);
    TakeDue(waits.real, clock.RealTime(), due);
    // Frame and time waits resume in the order in which they began, whatever their kind; without
    // entries from the queues, due is already in that order.
    if (due.size() > ordered) std::sort(due.begin(), due.end(), [](const Due& a, const Due& b) { return a.order < b.order; });
    for (Due& each : due)
        if (Task* task = each.task.Get()) task->Resume();

    // Moved out first, since a resumed task may add a condition while the loop runs.
    std::vector<Condition> asked = std::move(waits.conditions);
    waits.conditions.clear();
    for (Condition& condition : asked) {
        if (!condition.task) continue;
        bool met = false;
        if (condition.since < clock.Frame() && !Guarded("condition of a routine", [&] { met = condition.test(); })) {
            condition.task->Stop();
            continue;
        }
        if (!met) waits.conditions.push_back(std::move(condition));
        else if (Task* task = condition.task.Get()) task->Resume();
    }
}

void Routines::EndFrame() {
    // A task that waits for the frame's end again lands in the fresh list, so it resumes at the
    // next call, not in this loop.
    for (const Ref<Task>& each : std::exchange(Waits::Instance().frameEnds, {}))
        if (Task* task = each.Get()) task->Resume();
}

void Routines::Clean() {
    Waits& waits = Waits::Instance();
    while (!waits.ended.empty()) {
        Task* task = waits.ended.back();
        // Taken off first, because destroying a routine's locals may stop other tasks, which this
        // loop then destroys too.
        waits.ended.pop_back();
        task->outer.destroy();
        delete task;
        --waits.count;
    }
}

int Routines::Count() { return Waits::Instance().count - static_cast<int>(Waits::Instance().ended.size()); }
