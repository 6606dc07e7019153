/*
 * Drives the screen where siege weapons are crafted from gold and materials, with catapults on one
 * tab and walls on the other. What can be made follows from the tab and the level of the Tech
 * tower, and GetDef works it out anew on each call. A craft runs from OnClick_Craft through the
 * server's reply to the animation in Craft, and ends in EndWork. Meanwhile _isWorking holds
 * refreshes back, so the screen keeps the old amounts until the animation is over.
 */
#include "View/GUI/Guild/GuildSiegeCraftMainUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/NpcDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/GuildDailyCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>
#include <utility>

COMPONENT(GuildSiegeCraftMainUi)

static constexpr int maxCraftCount = 10, firstCatapult = 801000, firstWall = 802000;

void GuildSiegeCraftMainUi::OnInit()
{
    _isWorking = false;
    // The order matters: GetDef takes index 1 for the walls, and the param's tabIdx picks by the
    // same index.
    static constexpr std::string_view titles[] = {"공성무기", "수성무기"};
    _mainTab->Clear();
    for (int tab = 0; tab < int(std::size(titles)); tab++)
        _mainTab->Setup(tab, Tr(titles[tab]), TabState::Enable, [this](int, TabState state) {
            if (state == TabState::Enable)
                SetNeedRefresh();
        });
    _mainTab->Show(_uiParam->tabIdx);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildCraftEnter);
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    Refresh();
}

std::optional<DashboardModification> GuildSiegeCraftMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("왕국"), .layout = DashboardLayoutType::Inventory};
}

const SiegeItemDef* GuildSiegeCraftMainUi::GetDef() const
{
    const int level = GuildUtil::GetTowerLevel(GuildTowerType::Tech);
    return SiegeItemDB::Get().FindDef(
        _mainTab->GetCurrIdx() == 1 ? GuildUtil::GetSiegeSheetID_Wall(level) : GuildUtil::GetSiegeSheetID_Catapult(level));
}

// ---- What shows ----

void GuildSiegeCraftMainUi::OnRefresh(int)
{
    const SiegeItemDef* def = GetDef();
    // EndWork asks for the refresh that is skipped here during a craft.
    if (_isWorking || !def)
        return;
    ShowWeapon(*def);
    ChangeCount(1);
    const int level = GuildUtil::GetTowerLevel(GuildTowerType::Tech);
    _mainTab->buttons[0].button->ShowRedMark(GuildUtil::HasRedMark_Catapult(level));
    _mainTab->buttons[1].button->ShowRedMark(GuildUtil::HasRedMark_Wall(level));
}

void GuildSiegeCraftMainUi::ShowWeapon(const SiegeItemDef& def)
{
    const CharacterDef* weapon = NpcDB::Get().FindDef(def.craftId);
    if (!weapon)
        return;
    // The level is the id's offset within its series: 802003 is a wall of level 3, 801005 a
    // catapult of level 5.
    const int level = def.id - (def.id > firstWall ? firstWall : firstCatapult);
    _baseItemUi->UpdateWithNpc(*weapon, level);
    _catapultItemUi->UpdateWithNpc(*weapon, level);
    _catapultName->SetText(Format("Lv.{0} ", level) + weapon->Name());
    _catapultAtkPoint->SetText(I18N::Number(def.siegePower));
    _catapultCount->SetText(I18N::Number(IItemManager::Get().GetStackItemQuantity(def.id)));
    _catapultDesc->SetText(weapon->Desc());
}

void GuildSiegeCraftMainUi::ChangeCount(int count)
{
    const SiegeItemDef* def = GetDef();
    if (!def)
        return;
    // Stored first, since the price, the materials and HasMaterials all go by it. At the ends it
    // stays put: 10 plus 1 is still 10.
    _currentCraftCount = std::clamp(count, 1, maxCraftCount);
    _itemCount->SetText(Format("{0}/{1}", _currentCraftCount, maxCraftCount));
    _craftPrice->SetText(I18N::Number(def->goldCost * _currentCraftCount));
    for (size_t i = 0; i < _recipeItemUis.size(); i++) {
        // Slots and materials share the index, so mtrlInfos and plusObj need at least as many
        // entries as _recipeItemUis.
        const SiegeItemMtrlInfo& material = def->mtrlInfos[i];
        const ItemDef* item = material.cnt > 0 ? ItemDB::Get().FindDef(material.itemId) : nullptr;
        const int held = IItemManager::Get().GetStackItemQuantity(material.itemId), needed = material.cnt * _currentCraftCount;
        _recipeItemUis[i]->SetActive(item);
        // With 5 needed per weapon and a count of 3, 12 held fall short of 15: the plus shows, and
        // the button ends up disabled.
        plusObj[i]->SetActive(item && held < needed);
        if (item)
            _recipeItemUis[i]->UpdateWith(*item, held, needed);
    }
    _craftBt->SetButtonEnabled(HasMaterials());
}

// Only to be called once GetDef() is known to give a def. A material with a cnt of 0 is met even
// with nothing held.
bool GuildSiegeCraftMainUi::HasMaterials() const
{
    return std::ranges::all_of(GetDef()->mtrlInfos, [this](const SiegeItemMtrlInfo& material) {
        return IItemManager::Get().GetStackItemQuantity(material.itemId) >= material.cnt * _currentCraftCount;
    });
}

void GuildSiegeCraftMainUi::OnClickCount(int change) { ChangeCount(_currentCraftCount + change); }

// ---- Work ----

void GuildSiegeCraftMainUi::OnClick_Craft()
{
    const SiegeItemDef* def = GetDef();
    if (!def || _isWorking || IsWaiting())
        return;
    // The button's state depends on materials alone, so a lack of gold is found here and leads to
    // the gold shop.
    if (IPlayerManager::Get().GetPlayerData().gold < def->goldCost * _currentCraftCount)
        return IScreens::Get().GoToGoldShop();
    if (!HasMaterials())
        return talk::Toast(Tr("재료가_부족합니다"));
    _isWorking = true;    // the reply's changes wait for the end
    // Taken before the request goes out, so that Craft can tell the gain: 4 before and 7 after
    // make 3.
    const int held = IItemManager::Get().GetStackItemQuantity(def->id);
    talk::Send(
        *this, NetCraftGuildSiege(def->id, _currentCraftCount),
        [this, id = def->id, held](const DefaultResult&) {
            if (!IsShown())    // nobody would see it
                return EndWork();
            // Remembered so that EndWork releases input just when it was locked here; a failed or
            // unseen craft never gets this far.
            _hasLockedInput = true;
            GuiManager::Get().LockUserInput();
            routines::Start(this, Craft(id, held));
        },
        [this](const NetError&) {
            EndWork();
            return NetErrorResult::None;
        });
}

Routine GuildSiegeCraftMainUi::Craft(int siegeId, int heldBefore)
{
    constexpr float flight = 0.3f, allThrows = 0.4f, rest = 0.8f;
    std::vector<Ref<RecipeItemThumbUiCtrl>> materials;
    std::ranges::copy_if(
        _recipeItemUis, std::back_inserter(materials), [](const auto& thumb) { return thumb->GetObject().IsActiveSelf(); });
    for (size_t i = 0; i < materials.size(); i++) {
        SoundManager::Get().PlaySoundId("sfx_gear_in");
        // Only the last throw is marked as final, so the base flashes once for all materials.
        materials[i]->StartThrowingAnimation(
            _baseItemUi->GetObject(), flight, flight, i + 1 == materials.size(), [flash = _baseItemFlashEffect](bool isFinal) {
                if (!isFinal || !flash)
                    return;
                // Turned off first, so that an effect that is still on starts over.
                flash->SetActive(false);
                flash->SetActive(true);
            });
        // The throws share 0.4 seconds however many there are: four materials start 0.1 seconds
        // apart.
        co_await Seconds(allThrows / float(materials.size()));
    }
    SoundManager::Get().PlaySoundId("sfx_SiegeWeapon_craft");
    co_await Seconds(rest);
    // Input has to be released before the popup opens, or the player couldn't close it.
    EndWork();
    const int gained = IItemManager::Get().GetStackItemQuantity(siegeId) - heldBefore;
    if (gained >= 1)
        Open(RewardPopupUiParam{.rewardArray = {Reward(RewardType::Siege, gained, siegeId)}});
}

void GuildSiegeCraftMainUi::EndWork()
{
    // Each flag is cleared as it is read, so a second call does nothing.
    if (std::exchange(_hasLockedInput, false))
        GuiManager::Get().UnlockUserInput();
    if (std::exchange(_isWorking, false))
        SetNeedRefresh();
}
