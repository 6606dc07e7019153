#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Logic/Hero/CharacterUtil.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Tooltip/BuffTooltipParams.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// The two skills that a hero has by its job, and at which rarity.
class JobBuffTooltipUi : public TooltipUi<JobBuffTooltipUi, JobBuffTooltipUiParam> {
public:
    struct EntryUi {
        Ref<UITexture> skillTex;
        Ref<UISprite> skillFrame;
        Ref<UILabel> requiredRarity, skillName, skillDesc;
        void Show(const CharacterUtil::JobSkillQueryInfo* found) const;    // null: an empty place
        FIELDS(EntryUi, skillTex, skillFrame, requiredRarity, skillName, skillDesc)
    };

    void OnTest() override;
    void OnInit() override;

private:
    Ref<HeroThumbUi> _heroThumbUi;
    std::vector<EntryUi> _entries;
    Ref<UISprite> _backFrame;
    FIELDS_ON(JobBuffTooltipUi, UiCtrl, _heroThumbUi, _entries, _backFrame)
};
