/*
 * Offers the party members who are able to lead and hands the chosen one back to the opener.
 * OnInit walks the places of the party given in _uiParam and has Show fill one prepared entry for
 * each candidate. A click on an entry runs Choose, which closes the popup with the hero's number
 * as its result. The party itself isn't changed here: the opener has to apply the result.
 */
#include "DB/CharacterDef.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// One of the heroes who can lead the party, with what it gives to the others.
struct LeaderEntryUi {
    Ref<UISmartButton> slotBt;
    Ref<HeroThumbUi> thumbUi;
    Ref<UILabel> name, desc;
    Ref<Object> selectedGo;
    FIELDS(LeaderEntryUi, slotBt, thumbUi, name, desc, selectedGo)
};

// Lets the player choose who leads a party.
class LeaderSelectPopupUi : public UiCtrlT<LeaderSelectPopupUiParam> {
public:
    void OnTest() override
    {
        SetUiParam(LeaderSelectPopupUiParam{.targetParty = *IPartyManager::Get().GetParty(CharacterPartyType::Default)});
    }
    void OnInit() override;

private:
    void Show(LeaderEntryUi& entry, int64_t charNo, bool isLeader);
    void Choose(int64_t charNo);

    std::vector<LeaderEntryUi> _slotEntries;
    Ref<Object> _nobodyGo;
    Color _colorSelected = Color::Rgb(0xf3b94d), _colorUnselected = Color::Rgb(0xa9b8d4);
    FIELDS_ON(LeaderSelectPopupUi, UiCtrl, _slotEntries, _nobodyGo, _colorSelected, _colorUnselected)
};

COMPONENT(LeaderSelectPopupUi)

void LeaderSelectPopupUi::OnInit()
{
    const Party& party = _uiParam->targetParty;
    // The highlighted entry follows this lookup, which also takes the banned heroes into account,
    // and not party.leaderNo as it stands.
    const int64_t leaderNo = CharacterUtil::FindPartyLeader(party, true, _uiParam->bannedCharNos);
    // Counts the entries filled so far, so they fill without gaps. With members {7, 0, 9, 0} who
    // can both lead, 7 takes entry 0, 9 takes entry 1 and the loop below hides the rest.
    size_t next = 0;
    for (int64_t charNo : party.charNos)
        if (charNo && next < _slotEntries.size() && CharacterUtil::CanBeLeader(party, charNo, _uiParam->bannedCharNos))
            Show(_slotEntries[next++], charNo, charNo == leaderNo);
    _nobodyGo->SetActive(next == 0);
    for (; next < _slotEntries.size(); next++)
        _slotEntries[next].slotBt->SetActive(false);
}

void LeaderSelectPopupUi::Show(LeaderEntryUi& entry, int64_t charNo, bool isLeader)
{
    const auto hero = ICharacterManager::Get().GetCharacter(charNo);
    const CharacterDef& def = *hero->charDefCache();
    entry.slotBt->SetActive(true);
    entry.slotBt->SetClickHandler([this, charNo] { Choose(charNo); });
    entry.thumbUi->UpdateWith(hero);
    entry.thumbUi->EnableTouch(false);
    entry.name->SetText(def.Name());
    entry.desc->SetText(CharacterUtil::BuildLeaderSkillDesc(def, hero->lv));
    entry.desc->SetColor(isLeader ? _colorSelected : _colorUnselected);
    entry.selectedGo->SetActive(isLeader);
}

void LeaderSelectPopupUi::Choose(int64_t charNo)
{
    // Picking the present leader changes nothing, so no Ok result is handed over and no request
    // follows from it.
    if (charNo == _uiParam->targetParty.leaderNo)
        return Close();
    Close(LeaderSelectPopupUiResult{{ButtonId::Ok}, charNo});
}
