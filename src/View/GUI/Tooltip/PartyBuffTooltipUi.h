#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Tooltip/BuffTooltipParams.h"
#include "View/GUI/Tooltip/TooltipUi.h"

struct BuffDescUi {
    Ref<UILabel> _titleLb, _descLb;
    void UpdateUi(std::string_view title, std::string_view desc) const;
    FIELDS(BuffDescUi, _titleLb, _descLb)
};

// What the guardian gives to the party, or what the buildings of the home give.
class PartyBuffTooltipUi : public TooltipUi<PartyBuffTooltipUi, PartyBuffTooltipUiParam> {
public:
    void OnInit() override;
    void OnUpdate() override;

private:
    size_t ShowGuardianBuffs(ICharacter& guardian);
    size_t ShowBuildingBuffs();

    Ref<UISprite> _backframeSp;
    std::vector<BuffDescUi> _buffDescList;
    bool _didReposition = false;
    FIELDS_ON(PartyBuffTooltipUi, UiCtrl, _backframeSp, _buffDescList)
};
