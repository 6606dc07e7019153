/*
 * Shows one siege item, a catapult or a wall, and sends the request to install it on a spot.
 * OnRefresh starts from the level of the guild's tower, finds the item's definition, then the
 * character that gives it name and description, and then the number held. The definition stays in
 * _siegeDef, which CanUseSiegeItem and the click handler read, so a refresh has to come before
 * them; OnInit sees to that.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/NpcDB.h"
#include "DB/SiegeItemDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IItemManager.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// Sets up a siege weapon against a spot, or a wall for it: the best that the guild's tower knows.
class GuildwarSiegeItemPopupUi : public UiCtrlT<GwarSiegeItemPopupParam> {
public:
    void OnClick_UseCatapult();
    void OnClickLootingListEntry()    // and from there one step back to the map
    {
        IShortcutManager::Get().GoToKingdomEnginner(ShortcutIndexer::kingdomEnginnerWeapon, true);
    }

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    // Whatever is not Catapult is treated as a wall, Type::None included.
    bool IsCatapult() const { return _uiParam->catapultType == GwarSiegeItemPopupParam::Type::Catapult; }
    bool CanUseSiegeItem() const;

    const SiegeItemDef* _siegeDef = nullptr;
    Ref<ItemEntryUiCtrl> _catapultItem;
    Ref<UILabel> _title, _catapultName, _atkPoint, _catapultCount, _desc;
    Ref<UISmartButton> _useBtn;
    FIELDS_ON(GuildwarSiegeItemPopupUi, UiCtrl, _catapultItem, _title, _catapultName, _atkPoint, _catapultCount, _desc, _useBtn)
    METHODS(GuildwarSiegeItemPopupUi, OnClick_UseCatapult, OnClickLootingListEntry)
};
COMPONENT(GuildwarSiegeItemPopupUi)

void GuildwarSiegeItemPopupUi::OnTest()
{
    SetUiParam(GwarSiegeItemPopupParam{.catapultType = GwarSiegeItemPopupParam::Type::Catapult,
        .spotData = gwarSamples::MakeDetail(GwarSpotCategory::ExBase).spotData});
}

void GuildwarSiegeItemPopupUi::OnInit()
{
    // The number held can change while the popup is open, and with it the label and the state of
    // the button.
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    OnRefresh(0);
}

void GuildwarSiegeItemPopupUi::OnRefresh(int)
{
    const int towerLevel = GuildwarUtil::GetTowerLevel(GuildTowerType::Tech);
    _siegeDef = SiegeItemDB::Get().FindDef(
        IsCatapult() ? GuildUtil::GetSiegeSheetID_Catapult(towerLevel) : GuildUtil::GetSiegeSheetID_Wall(towerLevel));
    Require(_siegeDef, "siegeDef is null!!!");
    const CharacterDef* npc = NpcDB::Get().FindDef(_siegeDef->craftId);
    Require(npc, "npcDef is null!!!");
    // The last three digits of the id are the level: an id that ends in 007 gives level 7.
    const int level = _siegeDef->id % 1000, held = IItemManager::Get().GetStackItemQuantity(_siegeDef->id);
    _title->SetText(Tr(IsCatapult() ? "공성" : "성벽"));
    _catapultItem->UpdateWithNpc(*npc, level);
    _catapultName->SetText(Tr("수치_레벨", level) + " " + npc->Name());
    _atkPoint->SetText(I18N::Number(_siegeDef->siegePower));
    _catapultCount->SetText(std::to_string(held));
    _desc->SetText(npc->Desc());
    // Both are needed: at least one item in stock and a spot where it would be an improvement.
    _useBtn->SetButtonEnabled(held > 0 && CanUseSiegeItem());
}

// Only a stronger one takes the place of what stands there.
bool GuildwarSiegeItemPopupUi::CanUseSiegeItem() const
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    const int team = IGuildwarManager::Get().GetMyTeamIdx();
    // Attack weapons are kept per team, while the spot has a single wall. A player without a team,
    // or a list too short for his index, gives 0, which counts as nothing standing there.
    const int attack = team >= 0 && team < int(spot.attackSiegeIds.size()) ? spot.attackSiegeIds[size_t(team)] : 0;
    // Strength is compared by id, not by siegePower: where 2003 stands, 2005 may be set up, but
    // neither 2003 again nor 2001.
    return (IsCatapult() ? attack : spot.defenseSiegeId) < _siegeDef->id;
}

// The map shows it by itself, as it shows all that changes on a spot.
void GuildwarSiegeItemPopupUi::OnClick_UseCatapult()
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    // The popup closes in the reply, not with the press.
    talk::Send(*this, NetInstallGwarWeapon(_siegeDef->id, spot.occupationCount, spot.x, spot.y),
        [this](const GuildwarChangeResult&) { Close(); });
}
