/*
 * Times the calls of a held button. OnFirstPress starts afresh and calls at once; OnUpdate calls
 * again after loopTime, at most once per update, and moves on a phase after phaseTime.
 */
#include "View/GUI/Controls/ButtonPressingRepeat.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>

const ButtonPressingRepeat::Phases& ButtonPressingRepeat::GetPhases() const
{
    return customAccelInfos ? *customAccelInfos : ViewSettings::Get().buttonAccelInfos;
}

void ButtonPressingRepeat::Reset()
{
    _seqNo = _phaseIdx = 0;
    _lastPhaseTime = _lastFireTime = 0;
}

void ButtonPressingRepeat::Fire(UISmartButton& button, int inc)
{
    _lastFireTime = clocks.unscaled;
    const auto call = onPressing;    // it may set another one
    call(button, _seqNo++, inc);
}

void ButtonPressingRepeat::OnFirstPress(UISmartButton& button)
{
    if (!onPressing)
        return;
    Reset();
    // Overwrites the zeros of Reset, or the first OnUpdate would count the wait as long over.
    _lastPhaseTime = _lastFireTime = clocks.unscaled;
    if (!GetPhases().empty())
        Fire(button, GetPhases().front().inc);
}

// The steps of a phase are those of the next entry; the last entry goes on for as long as it takes.
void ButtonPressingRepeat::OnUpdate(UISmartButton& button)
{
    if (!onPressing || GetPhases().empty())
        return;
    const int last = int(GetPhases().size()) - 1;
    // Copies, since the callback in Fire may replace customAccelInfos before next.phaseTime is
    // read. Of three entries, phase 0 takes its loopTime from entry 0 but its step and phaseTime
    // from entry 1.
    const ViewSettings::ButtonAccelInfo present = GetPhases()[size_t(std::min(_phaseIdx, last))],
                                        next = GetPhases()[size_t(std::min(_phaseIdx + 1, last))];
    if (clocks.unscaled >= _lastFireTime + double(present.loopTime))
        Fire(button, next.inc);
    if (clocks.unscaled >= _lastPhaseTime + double(next.phaseTime)) {
        _phaseIdx = std::min(last, _phaseIdx + 1);
        _lastPhaseTime = clocks.unscaled;
    }
}
