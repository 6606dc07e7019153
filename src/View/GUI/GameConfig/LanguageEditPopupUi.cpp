/*
 * Lists the valid languages with one of them marked, and returns the marked one on closing. A
 * click on a row only moves the mark and redraws the rows; the choice leaves as the popup's result
 * when OnClickLanguageBt closes it.
 */
#include "View/GUI/GameConfig/LanguageEditPopupUi.h"

#include "DB/I18N.h"

#include <iterator>

COMPONENT(LanguageEditPopupUi)
COMPONENT(LanguageEditEntryUiCtrl)

void LanguageEditEntryUiCtrl::UpdateWith(LangType langType, bool selected)
{
    // A value beyond the table leaves the label's text as it was.
    if (size_t(langType) < std::size(LangTypeS::values))
        _languageName->SetText(LangTypeS::values[int(langType)]);
    _languageName->SetColor(selected ? Color::Rgb(0xf3b94d) : Color::Rgb(0xf4f0e4));
    SetSelecting(selected);
}

void LanguageEditPopupUi::OnInit()
{
    _languageType = _uiParam->curlanguageType;
    _uiResult().curlanguageType = _languageType;    // for whoever closes it without a choice
    SetNeedRefresh();
}

void LanguageEditPopupUi::OnRefresh(int)
{
    // Rows are drawn from this list and a click looks its index up here, so both must keep the
    // same order.
    _langOrder.clear();
    for (int i = 0; i < int(std::size(LangTypeS::values)); i++)
        if (I18N::IsValidLang(LangType(i)))
            _langOrder.push_back(LangType(i));
    ShowList();
}

void LanguageEditPopupUi::ShowList()
{
    _languagelist->Rows<LanguageEditEntryUiCtrl>(
        _langOrder,
        [this](LanguageEditEntryUiCtrl& row, LangType language) { row.UpdateWith(language, language == _languageType); },
        [this](LanguageEditEntryUiCtrl&, int index) { OnClickLanguageEntry(index); });
}

void LanguageEditPopupUi::OnClickLanguageEntry(int index)
{
    _languageType = _langOrder.at(size_t(index));
    ShowList();
}

void LanguageEditPopupUi::OnClickLanguageBt() { Close(LanguageEditResult{{ButtonId::Ok}, _languageType}); }
