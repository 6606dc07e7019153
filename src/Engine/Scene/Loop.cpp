/*
 * Runs one frame from start to end and carries pause, focus and quitting to the components.
 * RunFixedSteps settles game time and gameDelta before the frame callbacks read them. The events
 * and application callbacks raised here go through Guard, so after an exception the next stage
 * still runs. Memory is freed last in the frame, when earlier stages are done with what has ended.
 */
#include "Engine/Scene/Loop.h"

#include "Engine/Base/Log.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/FrameSteps.h"
#include "Engine/Scene/World.h"
#include "Engine/Scene/WorldAccess.h"

#include <algorithm>
#include <utility>

static bool isQuitting = false, isPaused = false;

void loop::Report(const std::exception& failure, std::string_view where)
{
    enginelog::Write(enginelog::Type::Exception, failure.what(), where);
    onException.Raise(failure, where);
}

// More than this is dropped, so that a stall is not followed by a burst of steps.
static constexpr double longestFrame = 0.5;

// Runs the steps that are due. A step that stops the time ends the frame's game time there.
static void RunFixedSteps()
{
    static constexpr double step = 0.05, tolerance = 1e-6;    // sums of 0.05 come out a little off
    const double start = clocks.game;
    // The limit holds for game time only: after a stall of 3 s at scale 1, game moves by 0.5 and
    // unscaled by 3.
    const double end = start + std::min(double(clocks.unscaledDelta), longestFrame) * clocks.timeScale;
    clocks.game = end;
    while (clocks.timeScale > 0 && clocks.lastFixedStep + step <= end + tolerance) {
        // During a step, game is the step's own time. With the last step at 1.00, game at 1.04 and
        // a frame of 0.07, steps run at 1.05 and 1.10, and game ends at 1.11.
        clocks.game = clocks.lastFixedStep += step;
        clocks.gameDelta = Clocks::fixedStep;
        WorldAccess::Run(WorldAccess::FixedStep);
        // If the step at 1.05 sets the scale to 0, game stays at 1.05, the loop ends and gameDelta
        // becomes 0.01.
        if (clocks.timeScale > 0)
            clocks.game = end;
    }
    clocks.gameDelta = float(clocks.game - start);
}

static void Raise(Event<>& event, std::string_view name)
{
    loop::Guard(name, [&] { event.Raise(); });
}

void loop::RunFrame(double seconds)
{
    clocks.frame++;
    clocks.unscaledDelta = float(seconds);
    clocks.unscaled += seconds;
    Raise(onInput, "input");
    RunFixedSteps();
    WorldAccess::Run(WorldAccess::Frame);
    frame_steps::ResumeRoutines();
    frame_steps::AdvanceTweens();
    WorldAccess::Run(WorldAccess::Animate);
    Raise(onAnimate, "animation");
    WorldAccess::Run(WorldAccess::LateFrame);
    Raise(onLayout, "layout");
    Raise(onDraw, "drawing");
    frame_steps::ResumeRoutinesAfterDrawing();
    WorldAccess::EndAsked();
    frame_steps::ChangeScenes();
    WorldAccess::FreeMemory();
}

static void TellAll(std::string_view name, void (*tell)(Component&))
{
    // A callback may end components that come later in this list, so each reference is tested just
    // before its call.
    for (const Ref<Component>& component : world::All<Component>())
        if (component)
            loop::Guard(name, [&] { tell(*component); });
}

void loop::SetPaused(bool paused)
{
    if (std::exchange(isPaused, paused) == paused)    // a window is restored after it filled the screen, too
        return;
    TellAll(
        "OnAppPaused", paused ? [](Component& c) { c.OnAppPaused(true); } : [](Component& c) { c.OnAppPaused(false); });
}
void loop::SetFocus(bool focused)
{
    TellAll(
        "OnAppFocus", focused ? [](Component& c) { c.OnAppFocus(true); } : [](Component& c) { c.OnAppFocus(false); });
}

// Only sets the flag; whoever drives the frames has to ask IsQuitting and call Shutdown.
void loop::Quit() { isQuitting = true; }
bool loop::IsQuitting() { return isQuitting; }

void loop::Shutdown()
{
    isQuitting = true;
    TellAll("OnAppQuit", [](Component& component) { component.OnAppQuit(); });
    // The limit of rounds keeps a callback that makes a new root each time from holding up the
    // shutdown for ever.
    for (int round = 0; round < 8 && !world::Roots().empty(); round++) {    // the end of one may make another
        // A copy, because destroying roots changes the world's own list.
        const std::vector<Object*> roots = world::Roots();
        for (Object* root : roots)
            world::DestroyNow(root);
    }
    frame_steps::DropRoutines();
    frame_steps::DropTweens();
    frame_steps::DropScenes();
    WorldAccess::EndAsked();
    WorldAccess::EndTemplates();
    WorldAccess::FreeMemory();
    clocks = {};
    Raise(onShutdown, "shutdown");
    // Cleared last, so that IsQuitting is still true for the listeners of onShutdown. A pause in
    // the next run then counts as a change again.
    isQuitting = isPaused = false;
}
