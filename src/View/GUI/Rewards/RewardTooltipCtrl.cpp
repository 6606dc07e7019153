/*
 * Fills a tooltip from one of three sources and then places it. A reward goes before a reward
 * group, and plain title and text are used when neither is given. Show finds the widget to align
 * with, and OnInit does the rest.
 */
#include "View/GUI/Rewards/RewardTooltipCtrl.h"

#include "DB/ItemDB.h"
#include "DB/RewardGroupDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "View/Util/TextureLoader.h"

COMPONENT(RewardTooltipCtrl)

void RewardTooltipCtrl::Show(const Object& touched, RewardTooltipCtrlParam param)
{
    // AlignTooltip needs this widget as its anchor, so it is set before the parameter is moved on.
    param.iconWidget = touched.FindDown<UIWidget>();
    ShowFor(touched, std::move(param));
}

void RewardTooltipCtrl::OnTest()
{
    SetUiParam(RewardTooltipCtrlParam{.reward = Reward(RewardType::General, 12000, PredefinedItemId::Gold)});
}

void RewardTooltipCtrl::SetTexts(std::string_view title, std::string_view desc, std::string_view desc1)
{
    if (_title)
        _title->SetText(title);
    _desc->SetText(desc);
    _desc1->SetText(desc1);
}

void RewardTooltipCtrl::OnInit()
{
    TooltipUi::OnInit();
    if (_uiParam->reward) {
        const Reward& reward = *_uiParam->reward;
        // Stays null for a reward that is no item or has no definition; its name and icon are
        // still shown, with both descriptions empty.
        const ItemDef* item = RewardUtil::IsItemReward(reward) ? ItemDB::Get().FindDef(reward.sheetId) : nullptr;
        TextureLoader::Load(*_icon, GameViewUtil::GetRewardIconResPath(reward));
        SetTexts(GameViewUtil::GetRewardName(reward), item ? item->Desc2() : "", item ? item->Desc() : "");
    } else if (const RewardGroupDef* group = _uiParam->rewardGroupDef) {
        TextureLoader::Load(*_icon, group->icon);
        SetTexts(group->Name(), group->Desc(), "");
    } else {
        TextureLoader::Load(*_icon, ResourcesPath::dummyIconRootDir);
        SetTexts(_uiParam->title, _uiParam->desc, "");
    }
    constexpr float roomForIcon = 72;
    // The texts must be set by now, and the frame wrapped before AlignTooltip places the tooltip
    // by it.
    UiUtil::WrapTexts(*_backframe, {_title, _desc, _desc1}, roomForIcon);
    const bool isPlainText = !_uiParam->reward && !_uiParam->rewardGroupDef;    // stands in the middle
    if (_uiParam->bForceLocation || isPlainText)
        GetObject().SetLocalPosition({});
    else
        UiUtil::AlignTooltip(*this, *_backframe, _uiParam->iconWidget, TooltipAlignDirection::Top, _uiParam->spaceWithIcon);
}
