#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Slots/HeroThumbUi.h"

class UISmartButton;

// What a colleague's skills do for somebody else: how much of their power it lends, and a line for each.
struct ColleagueTexts {
    int factor = 0;    // percent
    std::string lines;
    static ColleagueTexts Of(const CharacterDef& def, const std::shared_ptr<ICharacter>& colleague);    // null: at no power
};

// A place for a colleague, with one or to be filled.
class HeroColleagueEntryUi : public Component {
public:
    void UpdateWith(const std::shared_ptr<ICharacter>& colleague);
    void SetHandlers(std::function<void()> onPreview, std::function<void()> onUnequip, std::function<void()> onAppend) const;

private:
    Ref<Object> onObj, offObj;
    Ref<HeroThumbUi> thumbUi;
    Ref<UILabel> nameLb, curRateLb, descLb;
    Ref<UIProgressBar> progressBar;
    Ref<UISmartButton> previewBt, unequipBt, appendBt;
    FIELDS_ON(HeroColleagueEntryUi, Component, onObj, offObj, thumbUi, nameLb, curRateLb, descLb, progressBar, previewBt,
        unequipBt, appendBt)
};

// Other heroes of the player's lend a hero some of their skills.
class HeroColleaguePanelUi : public UiCtrl {
public:
    void Init(std::shared_ptr<ICharacter> hero);

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    std::shared_ptr<ICharacter> FindColleague(size_t slot) const;
    void Preview(size_t slot) const;
    void Unequip(int slot);
    void Append(int slot);
    void Request(int slot, int64_t colleagueNo);

    Ref<Object> _entryParent;
    std::vector<Ref<HeroColleagueEntryUi>> _entrySlots;
    Ref<UILabel> _errorLb;
    std::shared_ptr<ICharacter> _character;
    FIELDS_ON(HeroColleaguePanelUi, UiCtrl, _entryParent, _entrySlots, _errorLb)
};
