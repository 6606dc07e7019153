/*
 * Edits the options for repeated battles on a copy. OnInit takes the copy from BattleOption, the
 * click handlers change it, and ShowChoice draws the buttons from it again. OnClose writes it back
 * and saves if something differs. A handler that changes the copy has to call ShowChoice, or the
 * buttons keep showing the old state.
 */
#include "DB/I18N.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Option/BattleOption.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"

// How battles go on that repeat by themselves: after a defeat, and with gear that the player doesn't want.
class BattleStreakMsgBoxUi : public UiCtrl {
public:
    void OnClickOptionIgnoreFail();
    void OnClickHelpIgnoreFail() { Explain("전투_설정_실패진행"); }
    void OnClickOptionAutoDisassemble();
    void OnClickHelpAutoDisassemble() { Explain("전투_설정_자동분해"); }
    // The list can be opened whether or not automatic disassembly is on.
    void OnClickSortType() { _rarityListObj->SetActive(!_rarityListObj->IsActive()); }
    void OnClickCheckboxWeapon() { Flip(&BattleOption::AutoDisassembleOption::weapon); }
    void OnClickCheckboxArmour() { Flip(&BattleOption::AutoDisassembleOption::armour); }
    void OnClickCheckboxAccessory() { Flip(&BattleOption::AutoDisassembleOption::accessory); }

    void OnInit() override;
    void OnClose() override;

private:
    // The pointer to member says which of the three flags to turn over, so the checkboxes share
    // one function.
    void Flip(bool BattleOption::AutoDisassembleOption::*slot);
    void ShowChoice();
    // The key itself names the title, and the key with its suffix names the text.
    static void Explain(const std::string& key);

    Ref<UISmartButton> _optionIgnoreFailBt, _optionAutoDisassembleBt, _sortTypeBt, _optionWeaponBt, _optionArmourBt,
        _optionAccessoryBt;
    Ref<Object> _rarityListObj;
    std::vector<Ref<UISmartButton>> _rarityBts;    // of the list, the lowest first
    BattleOption::StreakOption _option;            // a copy until it closes
    FIELDS_ON(BattleStreakMsgBoxUi, UiCtrl, _optionIgnoreFailBt, _optionAutoDisassembleBt, _sortTypeBt, _optionWeaponBt,
        _optionArmourBt, _optionAccessoryBt, _rarityListObj, _rarityBts)
    METHODS(BattleStreakMsgBoxUi, OnClickOptionIgnoreFail, OnClickHelpIgnoreFail, OnClickOptionAutoDisassemble,
        OnClickHelpAutoDisassemble, OnClickSortType, OnClickCheckboxWeapon, OnClickCheckboxArmour, OnClickCheckboxAccessory)
};

COMPONENT(BattleStreakMsgBoxUi)

void BattleStreakMsgBoxUi::OnInit()
{
    _option = BattleOption::Get().streakOption;
    _rarityListObj->SetActive(false);
    // The position of a button is its rarity number, so the order in the layout matters. Each
    // handler captures its own rarity by value.
    for (int rarity = 0; rarity < int(_rarityBts.size()); rarity++) {
        _rarityBts[size_t(rarity)]->SetText(ItemRarityNames::GetTypeString(rarity));
        _rarityBts[size_t(rarity)]->SetClickHandler([this, rarity] {
            _option.disassemble.rarity = rarity;
            _rarityListObj->SetActive(false);
            ShowChoice();
        });
    }
    ShowChoice();
}

// Whatever button closed it.
void BattleStreakMsgBoxUi::OnClose()
{
    BattleOption& options = BattleOption::Get();
    // Compared as JSON, so no field has to be listed here. A flag that was flipped twice is equal
    // again, and nothing is written.
    if (ToJson(options.streakOption) == ToJson(_option))
        return;
    options.streakOption = _option;
    options.Save();
}

void BattleStreakMsgBoxUi::ShowChoice()
{
    const BattleOption::AutoDisassembleOption& broken = _option.disassemble;
    _optionIgnoreFailBt->Select(_option.ignoreFail);
    _optionAutoDisassembleBt->Select(broken.enable);
    _sortTypeBt->SetText(ItemRarityNames::GetTypeString(broken.rarity));
    const std::pair<Ref<UISmartButton>, bool> slots[] = {
        {_optionWeaponBt, broken.weapon}, {_optionArmourBt, broken.armour}, {_optionAccessoryBt, broken.accessory}};
    for (const auto& [button, isChosen] : slots) {
        button->Select(isChosen);
        // While disassembly is off the three kinds look dark but still show what was chosen, as
        // the choice is kept for the next time it is turned on.
        button->SetDarkButton(!broken.enable);
    }
}

void BattleStreakMsgBoxUi::OnClickOptionIgnoreFail()
{
    _option.ignoreFail = !_option.ignoreFail;
    ShowChoice();
}

void BattleStreakMsgBoxUi::OnClickOptionAutoDisassemble()
{
    BattleOption::AutoDisassembleOption& broken = _option.disassemble;
    broken.enable = !broken.enable;
    // A choice that already has a kind is left alone: with only weapons chosen, turning it off and
    // on again still gives only weapons.
    if (broken.enable && !broken.weapon && !broken.armour && !broken.accessory)    // it would do nothing
        broken.weapon = broken.armour = broken.accessory = true;
    ShowChoice();
}

void BattleStreakMsgBoxUi::Flip(bool BattleOption::AutoDisassembleOption::*slot)
{
    // The dark look does not block the click, so this test does. The redraw happens either way.
    if (_option.disassemble.enable)
        _option.disassemble.*slot = !(_option.disassemble.*slot);
    ShowChoice();
}

void BattleStreakMsgBoxUi::Explain(const std::string& key) { talk::Tell(Tr(key + "_설명"), Tr(key)); }
