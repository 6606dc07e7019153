#include "View/GUI/Help/NormalHelpPopupUi.h"

COMPONENT(NormalHelpPopupUi)

void NormalHelpPopupUi::Init(std::string_view title, std::string_view helpContext)
{
    _title->SetText(title);
    _context->SetText(helpContext);
}
