#pragma once
#include "Framework/Log/LogType.h"
#include "Framework/Text/Format.h"

#include <functional>

// How the game reports programming errors. What must hold is required: Require(def, "No row for {0}", id) throws otherwise.
// What nobody catches ends in the engine, which hands it to HandleExceptionLog.
namespace ExceptionUtil {
    [[noreturn]] void ThrowText(const std::string& message);
}

template<class C, class... A> void Require(const C& condition, std::string_view form, const A&... parms)
{
    if (!static_cast<bool>(condition))
        ExceptionUtil::ThrowText(Format(form, parms...));
}

namespace ExceptionUtil {
    template<class... A> [[noreturn]] void Throw(std::string_view form, const A&... parms) { ThrowText(Format(form, parms...)); }
    template<class C, class... A>
    requires(!std::is_convertible_v<C, std::string_view>) void Throw(const C& condition, std::string_view form, const A&... parms)
    {
        Require(condition, form, parms...);
    }

    // Receiver of the engine's log lines: writes failures to the logs and shows them to the player.
    void HandleExceptionLog(std::string_view msg, std::string_view stackTrace, LogType type);
    void SupressErrorMsg(std::string_view msg);    // this error line is not reported again

    // The box that shows a failure. None until the screens can show one.
    inline std::function<void(LogType, const std::string& msg, const std::string& stackTrace)> showMsgBox;
}
