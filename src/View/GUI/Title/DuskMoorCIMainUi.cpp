/*
 * Closes itself and opens the live title after _delayTime unscaled seconds, or sooner when OnClick
 * is called.
 */
#include "View/GUI/Title/DuskMoorCIMainUi.h"

#include "View/GUI/Base/GuiManager.h"

COMPONENT(DuskMoorCIMainUi)

void DuskMoorCIMainUi::OnInit() { _startTime = clocks.unscaled; }

void DuskMoorCIMainUi::OnUpdate()
{
    if (clocks.unscaled - _startTime >= _delayTime)
        OnClick();
}

void DuskMoorCIMainUi::OnClick()
{
    Close();
    GuiManager::Get().LoadMainUi(UiId::LiveTitleSceneMainUi);
}
