#include "View/GUI/Help/NormalHelpPopupUi.h"

COMPONENT(NormalHelpPopupUi)

void NormalHelpPopupUi::OnInit()
{
    _title->SetText(_uiParam->title);
    _context->SetText(_uiParam->text);
}
