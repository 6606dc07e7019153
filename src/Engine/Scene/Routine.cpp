/*
 * Runs coroutines in stretches from one wait to the next. Start takes the handle out of a Routine,
 * keeps it in a task and runs it to its first wait; BeginWait then notes when it may go on at the
 * earliest. RunPass resumes those whose wait is over, with isAfterDrawing choosing between waits
 * for the end of the frame and all others. Stopping just marks a task, and RunPass removes the
 * marked ones after its walk.
 */
#include "Engine/Scene/Routine.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/FrameSteps.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>

namespace {
    struct Task {
        routines::Id id;
        Component* owner;
        Routine::Handle handle;
        uint32_t earliestFrame = 0;    // the wait is not over before
        double due = 0;
        bool isOver = false;    // finished, stopped or dropped

        // The task owns the coroutine, so what its locals hold goes with it.
        ~Task() { handle.destroy(); }
    };
    // Held by pointer, so that a Task& stays good when a running routine starts others and the
    // vector grows.
    std::vector<std::unique_ptr<Task>> tasks;    // in order of starting
    routines::Id lastId = 0;
    bool isAfterDrawing = false;
}

Routine::~Routine()
{
    // Empty once Release has handed the coroutine to a task; a routine never started is destroyed
    // here.
    if (_handle)
        _handle.destroy();
}
void Routine::promise_type::unhandled_exception() { throw; }    // to whoever resumed it
// The Wait lives in the suspended coroutine until it is resumed, so a pointer is enough.
void Wait::await_suspend(Routine::Handle handle) { handle.promise().wait = this; }

Wait Done(std::shared_ptr<AsyncOp> operation)
{
    return Until([operation] { return operation->isDone; });
}
Wait Ended(routines::Id id)
{
    // An unknown id counts as ended too, so waiting for 0 is over at the first check.
    return Until([id] { return !routines::IsRunning(id); });
}

// Needs a task that has reached a co_await, since the pointer is null before; RunPass therefore
// asks isOver first.
static bool WaitsForDrawing(const Task& task) { return task.handle.promise().wait->what == Wait::For::EndOfFrame; }

static void BeginWait(Task& task)
{
    const Wait& wait = *task.handle.promise().wait;
    // In frame 10, a wait for the end of the frame begun before drawing may end in frame 10, one
    // begun after drawing in 11. The other kinds wait until 11 at least, even Seconds(0).
    task.earliestFrame = clocks.frame + (WaitsForDrawing(task) && !isAfterDrawing ? 0 : 1);
    task.due = wait.seconds + (wait.what == Wait::For::RealSeconds ? clocks.unscaled : clocks.game);
}

static bool IsWaitOver(const Task& task)
{
    // Ten steps of 0.1 add up to slightly less than 1, which would cost Seconds(1) another frame.
    static constexpr double tolerance = 1e-6;    // sums of frame times come out a little off
    const Wait& wait = *task.handle.promise().wait;
    switch (wait.what) {
    case Wait::For::Seconds: return clocks.game >= task.due - tolerance;
    case Wait::For::RealSeconds: return clocks.unscaled >= task.due - tolerance;
    case Wait::For::Until: return wait.until();
    default: return true;
    }
}

static void Resume(Task& task)
{
    task.handle.resume();
    if (task.handle.done())
        task.isOver = true;
    else
        BeginWait(task);
}

static void Guarded(Task& task, void (*work)(Task&))
{
    // An exception from the routine or from its Until condition ends that routine alone; the
    // others go on.
    try {
        work(task);
    } catch (const std::exception& failure) {
        task.isOver = true;
        loop::Report(failure, "a routine of " + std::string(task.owner ? task.owner->GetTypeName() : "nobody"));
    }
}

static void RunPass()
{
    // By index, since a resumed routine may start others. The walk reaches those too, but
    // BeginWait and the choice of pass keep them from going on in this same pass.
    for (size_t i = 0; i < tasks.size(); i++)
        if (Task& task = *tasks[i]; !task.isOver && clocks.frame >= task.earliestFrame && WaitsForDrawing(task) == isAfterDrawing)
            Guarded(task, [](Task& due) {
                if (IsWaitOver(due))
                    Resume(due);
            });
    // What a routine held may start or stop others when it goes, so the list is settled first.
    const auto over = std::stable_partition(tasks.begin(), tasks.end(), [](const auto& task) { return !task->isOver; });
    const std::vector<std::unique_ptr<Task>> gone(std::make_move_iterator(over), std::make_move_iterator(tasks.end()));
    tasks.erase(over, tasks.end());
}

void frame_steps::ResumeRoutines() { RunPass(); }

void frame_steps::ResumeRoutinesAfterDrawing()
{
    isAfterDrawing = true;
    RunPass();
    isAfterDrawing = false;
}

// The list is emptied before the coroutines are destroyed, so that whatever their locals do on
// leaving finds no half-destroyed tasks.
void frame_steps::DropRoutines() { const auto gone = std::exchange(tasks, {}); }

routines::Id routines::Start(Component* owner, Routine routine)
{
    Task& task = *tasks.emplace_back(new Task{++lastId, owner, routine.Release()});
    if (owner)
        WorldAccess::SetHasRoutines(*owner, true);
    Guarded(task, Resume);
    // A routine that ended or failed before its first wait has no id to stop or wait for.
    return task.isOver ? 0 : task.id;
}

static Routine CallAfter(Wait wait, std::function<void()> then)
{
    // Both arguments are taken by value and so live in the coroutine; references to the caller's
    // would be dead by the time it goes on.
    co_await wait;
    then();
}

routines::Id routines::After(Component* owner, double scaledSeconds, std::function<void()> then)
{
    if (scaledSeconds == 0) {
        then();
        return 0;
    }
    return Start(owner, CallAfter(Seconds(scaledSeconds), std::move(then)));
}
routines::Id routines::NextFrame(Component* owner, std::function<void()> then)
{
    // The leading :: picks the function that makes a Wait; without it the name would mean this
    // one.
    return Start(owner, CallAfter(::NextFrame(), std::move(then)));
}
routines::Id routines::EndOfFrame(Component* owner, std::function<void()> then)
{
    return Start(owner, CallAfter(::EndOfFrame(), std::move(then)));
}

void routines::Stop(Id id)
{
    // Marks only, because a routine may stop itself and must not be destroyed while it runs.
    for (const auto& task : tasks)
        if (task->id == id)
            task->isOver = true;
}

void routines::StopAll(Component* owner)
{
    for (const auto& task : tasks)
        if (task->owner == owner)
            task->isOver = true;
    // Unlike in Start, the owner must not be null.
    WorldAccess::SetHasRoutines(*owner, false);
}

bool routines::IsRunning(Id id)
{
    return std::ranges::any_of(tasks, [id](const auto& task) { return task->id == id && !task->isOver; });
}
