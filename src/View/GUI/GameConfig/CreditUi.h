#pragma once
#include "Engine/Ui/UITweener.h"
#include "View/GUI/Base/UiCtrl.h"

// Who made the game: a roll of names that closes itself at its end.
class CreditUi : public UiCtrl {
public:
    void OnFinishCredit() { Close(); }

    void OnInit() override;
    EscapeKey OnEscapeKey() override;

private:
    Ref<Object> _roll;
    FIELDS_ON(CreditUi, UiCtrl, _roll)
};
