/*
 * Fills and places the tooltip for a skill, or for a free title and text when no skill is given.
 * OnInit picks one of two layouts by forActionbarSkill, sets its texts and makes the panel
 * transparent. The first OnUpdate after that fits the frame to the printed texts, aligns it with
 * the icon widget and makes the panel visible.
 */
#include "View/GUI/Tooltip/SkillTooltipUi.h"

#include "DB/SkillDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "View/Util/TextureLoader.h"

#include <utility>

COMPONENT(SkillTooltipUi)

void SkillTooltipUi::OnTest()
{
    const auto& skills = SkillDB::Get().GetAllDefs();
    SetUiParam(SkillTooltipUiParam{.skillDef = skills.empty() ? nullptr : skills.front()});
}

void SkillTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    _withIconPart->SetActive(_uiParam->forActionbarSkill);
    _backframeWithIcon->SetActive(_uiParam->forActionbarSkill);
    _noIconPart->SetActive(!_uiParam->forActionbarSkill);
    _backframeNoIcon->SetActive(!_uiParam->forActionbarSkill);
    _uiParam->forActionbarSkill ? ShowWithIcon() : ShowText();
    // Lets the next OnUpdate measure and place the frame for the texts just set.
    _didReposition = false;
    GetObject().GetOrAdd<UIPanel>().SetAlpha(0);    // until its texts have their sizes
}

void SkillTooltipUi::ShowWithIcon()
{
    const SkillDef* skill = _uiParam->skillDef;
    _titleForIcon->SetText(skill ? Format("[ff8844]{0}", skill->Name()) : _uiParam->title);
    _descForIcon->SetText(skill ? skill->Desc() : _uiParam->desc);
    // Without a skill the icon and the level text stay as they are.
    if (!skill)
        return;
    TextureLoader::Load(*_skillIcon, ResourcesPath::skillIconRootDir + skill->icon);
    _LvForIcon->SetText(Format("Lv. {0}", _uiParam->skillLv));
}

void SkillTooltipUi::ShowText()
{
    const SkillDef* skill = _uiParam->skillDef;
    _title->SetText(skill ? Format("[ff8844]{0}", skill->Name()) : _uiParam->title);
    _desc->SetText(skill
            ? Format("{0}\\n\\n[FFC300FF]{1}", skill->Desc(), SkillEffectTextFormatter::DoFormat(*skill, _uiParam->skillLv))
            : _uiParam->desc);
}

void SkillTooltipUi::OnUpdate()
{
    // The exchange yields the old value, so the first call goes on and later ones stop here.
    if (std::exchange(_didReposition, true))
        return;
    UISprite& frame = _uiParam->forActionbarSkill ? *_backframeWithIcon : *_backframeNoIcon;
    if (_uiParam->forActionbarSkill) {
        const Object* space = frame.GetObject().GetParent();
        const UIBounds box = UIBounds::Of(frame, space), text = UIBounds::Of(*_descForIcon, space);
        const float textBottom = text.max.y - _descForIcon->GetPrintedSize().y;
        constexpr float pad = 8 + 3;    // the frame drops a shadow of 3
        // The frame grows only if the text reaches below the icon. Its upper edge stays: with a
        // top of 120 and a text bottom of 40, the new bottom is 29 and the height 91.
        if (UIBounds::Of(*_skillIcon, space).min.y > textBottom)
            frame.SetRect(box.min.x, textBottom - pad, box.GetSize().x, box.max.y - textBottom + pad);
    } else {
        UiUtil::WrapTexts(frame, {_title, _desc});
    }
    UiUtil::AlignTooltip(*this, frame, _uiParam->iconWidget, _uiParam->alignDir, _uiParam->spaceWithIcon);
    GetObject().Get<UIPanel>()->SetAlpha(1);
}
