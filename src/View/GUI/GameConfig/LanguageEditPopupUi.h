#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/GameConfig/LanguageEditParam.h"

// A language in the list, as it calls itself.
class LanguageEditEntryUiCtrl : public Component {
public:
    void UpdateWith(LangType langType, bool selected);
    void SetSelecting(bool selected) { _selected->SetActive(selected); }

private:
    Ref<UILabel> _languageName;
    Ref<Object> _selected;
    FIELDS_ON(LanguageEditEntryUiCtrl, Component, _languageName, _selected)
};

// Lets the player choose among the languages that the game speaks.
class LanguageEditPopupUi : public UiCtrlT<LanguageEditParam> {
public:
    void OnClickLanguageEntry(int index);
    void OnClickLanguageBt();

    void OnTest() override { SetUiParam(LanguageEditParam{.curlanguageType = LangType::ENG}); }
    void OnInit() override;
    void OnRefresh(int flags) override;
    EscapeKey OnEscapeKey() override    // the language stays
    {
        Close();
        return EscapeKey::Taken;
    }

private:
    void ShowList();

    std::vector<LangType> _langOrder;
    LangType _languageType{};    // the marked one
    Ref<UIListView> _languagelist;
    FIELDS_ON(LanguageEditPopupUi, UiCtrl, _languagelist)
    METHODS(LanguageEditPopupUi, OnClickLanguageBt)
};
