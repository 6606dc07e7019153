/*
 * Gives each listed button a handler that closes this popup and opens the help topic of its entry.
 */
#include "View/GUI/Help/TopHelpPopupUi.h"

#include "View/GUI/Help/HelpPopupUi.h"

COMPONENT(TopHelpPopupUi)

void TopHelpPopupUi::OnInit()
{
    for (const ButtonEntry& entry : _buttonEntries)
        if (entry.button)
            entry.button->SetClickHandler([this, path = entry.helpContentPath] {
                Close();
                HelpPopupUi::Show(path);
            });
}
