/*
 * Puts a title and a help text into their labels as given, so translation comes before Init.
 */
#include "View/GUI/Help/NormalHelpPopupUi.h"

#include "DB/I18N.h"

COMPONENT(NormalHelpPopupUi)

void NormalHelpPopupUi::OnTest() { SetUiParam(NormalHelpPopupUiParam{.title = Tr("성향"), .text = Tr("왕국_성향_도움말")}); }

void NormalHelpPopupUi::Init(std::string_view title, std::string_view helpContext)
{
    _title->SetText(title);
    _context->SetText(helpContext);
}
