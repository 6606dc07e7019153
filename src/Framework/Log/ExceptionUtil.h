#pragma once
#include "Engine/Base/Log.h"
#include "Framework/Text/Format.h"

#include <functional>

// How the game reports programming errors: ExceptionUtil::Throw(count > 0, "No row for {0}", id) throws when the condition
// does not hold. What nobody catches ends in the engine, which hands it to HandleExceptionLog.
namespace ExceptionUtil {
    [[noreturn]] void ThrowText(const std::string& message);

    template<class... A> [[noreturn]] void Throw(std::string_view form, const A&... parms) { ThrowText(Format(form, parms...)); }
    template<class C, class... A>
    requires(!std::is_convertible_v<C, std::string_view>) void Throw(
        const C& comparison, std::string_view form, const A&... parms)
    {
        if (!static_cast<bool>(comparison))
            ThrowText(Format(form, parms...));
    }

    // Receiver of the engine's log lines: writes failures to the logs and shows them to the player.
    void HandleExceptionLog(std::string_view msg, std::string_view stackTrace, enginelog::Type type);
    void SupressErrorMsg(std::string_view msg);    // this error line is not reported again

    // The box that shows a failure. None until the screens can show one.
    inline std::function<void(enginelog::Type, const std::string& msg, const std::string& stackTrace)> showMsgBox;
}

// What must hold, else the caller has made a mistake:  Require(def, "No row for {0}", id)
template<class C, class... A> void Require(const C& condition, std::string_view form, const A&... parms)
{
    if (!static_cast<bool>(condition))
        ExceptionUtil::ThrowText(Format(form, parms...));
}
