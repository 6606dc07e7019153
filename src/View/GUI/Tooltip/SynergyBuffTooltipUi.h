/*
 * Declares a tooltip made of one hero thumb and a list of rows, each with two heroes and the text
 * of their bonus. OnInit fills the rows through EntryUi::Show.
 */
#pragma once
#include "DB/CharSynergyDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Tooltip/BuffTooltipParams.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// The three pairs of heroes that strengthen a hero when the player has both.
class SynergyBuffTooltipUi : public TooltipUi<SynergyBuffTooltipUi, SynergyBuffTooltipUiParam> {
public:
    struct EntryUi {
        Ref<HeroThumbUi> baseHeroUi, mtrlHeroUi;
        Ref<UILabel> desc;
        // Can be const because it changes the widgets referred to, not the references.
        void Show(const CharSynergyEntryDef& synergy) const;
        FIELDS(EntryUi, baseHeroUi, mtrlHeroUi, desc)
    };

    void OnTest() override;
    void OnInit() override;

private:
    Ref<HeroThumbUi> _heroThumbUi;
    // Their number limits how many synergies are shown.
    std::vector<EntryUi> _entries;
    Ref<UISprite> _backFrame;
    FIELDS_ON(SynergyBuffTooltipUi, UiCtrl, _heroThumbUi, _entries, _backFrame)
};
