/*
 * Fades the waiting sign in, counts the seconds and runs a light along the pieces, all on unscaled
 * time, so a slowed or paused game does not hold them up.
 */
#include "View/GUI/Popups/WaitingUi.h"

#include "Framework/Text/Format.h"
#include "Ports/IMainFrame.h"

#include <algorithm>
#include <utility>

COMPONENT(WaitingUi)
COMPONENT(ConnectingUi)

void WaitingUi::OnInit()
{
    for (size_t i = 0; i < _pieces.size(); i++)
        _pieces[i]->SetAlpha(1 - 0.5f * float(i) / float(_pieces.size()));
}

void WaitingUi::OnEnableUI()
{
    _justEnabled = true;
    _localTimeSinceEanbled = 0;
    _topWidget->SetAlpha(0);
    _elapsedTime->SetText("");
}

void WaitingUi::OnUpdate()
{
    // The first frame after enabling moves nothing and later steps are capped at 0.05 s, so one
    // long frame cannot make the light jump. The counter below takes the full time.
    const float delta = std::exchange(_justEnabled, false) ? 0 : std::min(clocks.unscaledDelta, 0.05f);
    _localTime += delta;
    _localTimeSinceEanbled += clocks.unscaledDelta;
    // With a scale of 1 and a delay of 0.1 the sign is invisible up to 0.1 s and opaque from 1.1
    // s.
    _topWidget->SetAlpha(std::clamp(_localTimeSinceEanbled * _cursorFadeInTimeScale - _cursorFadeInDelayTime, 0.0f, 1.0f));
    _elapsedTime->SetText(Format("{0:F1}", _localTimeSinceEanbled));
    if (_pieces.empty())
        return;
    // With 8 pieces, one turn a second and a time of 0.3 s this gives 2.4, so piece 2 is lit.
    const size_t lit = size_t(_barRotatingTimeScale * _localTime * float(_pieces.size())) % _pieces.size();
    for (size_t i = 0; i < _pieces.size(); i++)
        _pieces[i]->SetAlpha(i == lit ? 1 : std::max(0.0f, _pieces[i]->GetAlpha() - delta * _barFadeoutTimeScale));
}
