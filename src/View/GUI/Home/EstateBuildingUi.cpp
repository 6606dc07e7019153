/*
 * Fills three windows about the realm's buildings from the parameters they were opened with. The
 * first shows either a free reward or a lasting effect, the second compares two levels side by
 * side, and the third shows a name and a description. Levels arrive counted from 0 and are raised
 * by one for display and for picture names. The OnTest methods supply sample parameters in place
 * of a caller's.
 */
#include "View/GUI/Home/EstateBuildingUi.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(EstateBuildingUi)
COMPONENT(EstateBuildingLvUpUi)
COMPONENT(HomeBuildingLockUiCtrl)

static void ShowPicture(UITexture& texture, const std::string& imagePrefix, int lv0)
{
    // Prefix "Castle" with lv0 3 asks for "Castle4", the form that the painters in
    // BuildingPictures.cpp take apart again.
    TextureLoader::Load(texture, "Images/Illust/LobbyPopup/" + imagePrefix + std::to_string(lv0 + 1));
}

static std::string CountReward(const Reward& reward)
{
    return Format("{0} {1}{2}", GameViewUtil::GetRewardName(reward), reward.quantity, Tr("개"));
}

// ---- What a building does ----

void EstateBuildingUi::OnTest()
{
    // Sample data for the reward branch of OnInit: level 3, with 2 of 3 rewards still to take.
    SetUiParam(EstateBuildingUiParam{.type = BuildingType::LordCastle,
        .name = "영주성",
        .imagePrefix = "Castle",
        .lv = 2,
        .reward = Reward(RewardType::Construction, 30, 700001),
        .max = 3,
        .cnt = 1});
}

void EstateBuildingUi::OnInit()
{
    static constexpr std::string_view buffIconName[] = {
        "Icon_Buff_None", "Icon_Buff_Attack", "Icon_Buff_Defense", "Icon_Buff_Hp", "Icon_Buff_Gold"};
    const auto& param = *_uiParam;
    name0->SetText(Tr(param.name));
    lv->SetText(std::to_string(param.lv + 1));
    ShowPicture(*image, param.imagePrefix, param.lv);
    // The presence of a reward chooses the panel: exactly one of the two shows, and without a
    // reward the method returns before it touches the reward fields.
    rewardInfo->SetActive(param.reward.has_value());
    buffInfo->SetActive(!param.reward);
    _gearBt->SetActive(param.type == BuildingType::Forge);
    if (!param.reward) {
        // An effect below 1 shows the first icon. Otherwise the effect type is the index, so the
        // names above must follow the order of BuildingEffectType and need a new entry when it
        // grows.
        const auto icon = param.buffV < 1 ? 0 : size_t(param.buffT);
        TextureLoader::Load(*buffIcon, std::string("Images/Icon/Building/").append(buffIconName[icon]));
        buff->SetText(UiUtil::GetBuildingEffectString(param.buffT, param.buffV));
        return;
    }
    const Reward& reward = *param.reward;
    // Shows what is left of the day: max 3 and cnt 1 give "2 / 3".
    rewardAmount->SetText(Format("{0} / {1}", param.max - param.cnt, param.max));
    // The reward's name and quantity appear here just when it comes alone; with others beside it,
    // the text is the bracketed part about the day.
    rewardTotal->SetText(
        Format("{0}(1{1} X {2})", param.others.empty() ? CountReward(reward) : "", Tr("일_"), Tr("회_", param.max)));
    // Works on a copy, so the parameters stay as they were, and puts the main reward ahead of the
    // others.
    std::vector<Reward> gift = param.others;
    gift.insert(gift.begin(), reward);
    missionRewards::ShowIn(_rewards, gift);
}

// The help index is one below the building type's number: type 1 asks for index 0.
void EstateBuildingUi::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Building, int(_uiParam->type) - 1); }

void EstateBuildingUi::OnClickRaise()
{
    // The type is copied before Close, so that opening the next window does not depend on the
    // parameters of a closed one.
    const BuildingType type = _uiParam->type;
    Close();
    Open(EstateBuildingUpUiParam{.type = type});
}

// The smith works on what lies in the bag.
void EstateBuildingUi::OnClickGear()
{
    Close();
    IShortcutManager::Get().GoToInventoryUi(ShortcutIndexer::invenEquipmentTab);
}

// ---- A building has grown ----

void EstateBuildingLvUpUi::OnTest()
{
    SetUiParam(EstateBuildingLvUpUiParam{.bt = BuildingType::Barracks, .imagePrefix = "Barracks", .currLv = 1, .nextLv = 2});
}

// The castle's text is taken from its definition as it stands, while other buildings have theirs
// built from their effect. A level without a definition gives an empty text.
static std::string DescribeLevel(BuildingType type, int lv0)
{
    const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(type, lv0);
    if (!def)
        return {};
    return type == BuildingType::LordCastle ? def->desc : UiUtil::GetBuildingEffectString(*def);
}

void EstateBuildingLvUpUi::OnInit()
{
    const auto& param = *_uiParam;
    srcLv->SetText(Format("Lv {0}", param.currLv + 1));
    desLv->SetText(Format("Lv {0}", param.nextLv + 1));
    ShowPicture(*srcBuilding, param.imagePrefix, param.currLv);
    ShowPicture(*desBuilding, param.imagePrefix, param.nextLv);
    srcReward->SetText(DescribeLevel(param.bt, param.currLv));
    desReward->SetText(DescribeLevel(param.bt, param.nextLv));
}

// ---- A building that the camera looks at ----

void HomeBuildingLockUiCtrl::OnTest() { SetUiParam(HomeBuildingLockUiParam{.name = Tr("대장간"), .desc = Tr("견본왕국_인사1")}); }

// Both texts arrive translated, so they are not passed through Tr, unlike the name in
// EstateBuildingUi, which is a key.
void HomeBuildingLockUiCtrl::OnInit()
{
    _name->SetText(_uiParam->name);
    _desc->SetText(_uiParam->desc);
}
