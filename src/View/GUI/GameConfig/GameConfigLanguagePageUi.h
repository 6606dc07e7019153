#pragma once
#include "DB/LangType.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// The language of all texts. Another one begins at the title, where every table is read anew.
class GameConfigLanguagePageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void OnClickLangBt(LangType language);
    void AskToChange(LangType language);
    void Mark(LangType language);
    static void ChangeInPlace(LangType language);

    std::vector<Ref<UISmartButton>> _langButtons;    // by LangType
    FIELDS_ON(GameConfigLanguagePageUi, UiCtrl, _langButtons)
};
