/*
 * Shows how many sweeps are about to run and what they cost, all from its parameters. It works out
 * no costs itself; whoever opened it gets the button that was pressed and acts on that.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Home.h"
#include "Logic/Stage/StageUtil.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/BattleRush/SweepParams.h"

// Asks before a sweep, and says what it takes.
class BattleSweepConfirmPopupUi : public UiCtrlT<BattleSweepConfirmPopupUiParam> {
public:
    void OnTest() override
    {
        SetUiParam(BattleSweepConfirmPopupUiParam{
            .repeat = 10, .staminaType = EntranceFeeType::Food, .staminaCnt = 60, .ticketCnt = 10});
    }
    void OnInit() override;

private:
    Ref<UILabel> _msg, _staminaTypeName, _staminaCnt, _ticketCnt;
    Ref<UISprite> _staminaIcon, _ticketIcon;
    FIELDS_ON(BattleSweepConfirmPopupUi, UiCtrl, _msg, _staminaTypeName, _staminaCnt, _ticketCnt, _staminaIcon, _ticketIcon)
};

COMPONENT(BattleSweepConfirmPopupUi)

void BattleSweepConfirmPopupUi::OnInit()
{
    // Entries have a name in place of an icon and are shown as a deduction: 10 entries read "-10",
    // while 60 food reads "60" beside its icon.
    const bool takesEntries = _uiParam->staminaType == EntranceFeeType::SpecialDungeon;
    _msg->SetText(Tr("{0}회_소탕을_실행?", _uiParam->repeat));
    _staminaTypeName->SetActive(takesEntries);
    _staminaTypeName->SetText(Tr("도전_횟수"));
    _staminaIcon->SetActive(!takesEntries);
    // The sprite is looked up only for a fee whose icon is visible.
    if (!takesEntries)
        _staminaIcon->SetSpriteName(StageUtil::GetEntranceFeeSpriteName(_uiParam->staminaType));
    _staminaCnt->SetText((takesEntries ? "-" : "") + I18N::Number(_uiParam->staminaCnt));
    _ticketCnt->SetText(I18N::Number(_uiParam->ticketCnt));
    _ticketIcon->SetSpriteName("Rush_Icon");
}
