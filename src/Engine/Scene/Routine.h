#pragma once
#include "Engine/Scene/Component.h"
#include <coroutine>
#include <functional>
#include <memory>
#include <utility>

struct AsyncOp;

// Work that goes on over several frames. A routine belongs to a component and is dropped, without calling anything, when
// that component is disabled, its object deactivated or either destroyed.
//
//   Routine MsgBoxUi::CountDown()
//   {
//       while (_left-- > 0)
//           co_await Seconds(1);
//       OnClickOK();
//   }
//   routines::Start(this, CountDown());

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
    ~Routine();
    Handle Release() { return std::exchange(_handle, {}); }

private:
    friend promise_type;
    explicit Routine(Handle handle) : _handle(handle) {}
    Handle _handle;
};

// What a routine may wait for.
struct Wait {
    enum class For : uint8_t { NextFrame, Seconds, RealSeconds, EndOfFrame, Until };
    For what;
    double seconds = 0;
    std::function<bool()> until;

    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle handle);
    void await_resume() const noexcept {}
};
inline Wait NextFrame() { return {Wait::For::NextFrame}; }
inline Wait EndOfFrame() { return {Wait::For::EndOfFrame}; }    // after drawing
inline Wait Seconds(double scaled) { return {Wait::For::Seconds, scaled}; }
inline Wait RealSeconds(double unscaled) { return {Wait::For::RealSeconds, unscaled}; }
// The condition must capture by reference: g++ 12 destroys twice what a temporary in a co_await holds by value.
inline Wait Until(std::function<bool()> condition) { return {Wait::For::Until, 0, std::move(condition)}; }
Wait Done(std::shared_ptr<AsyncOp> operation);
Wait Ended(uint32_t routine);    // another routine, finished or stopped

struct Routine::promise_type {
    const Wait* wait = nullptr;    // what it waits for at present
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
};

namespace routines {
    using Id = uint32_t;    // 0 for none

    // Runs the routine up to its first wait before it returns.
    Id Start(Component* owner, Routine routine);
    Id After(Component* owner, double scaledSeconds, std::function<void()> then);    // 0 seconds: called at once, no id
    Id NextFrame(Component* owner, std::function<void()> then);
    Id EndOfFrame(Component* owner, std::function<void()> then);
    void Stop(Id id);
    void StopAll(Component* owner);
    bool IsRunning(Id id);
}
