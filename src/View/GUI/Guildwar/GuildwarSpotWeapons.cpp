/*
 * Runs the technology buttons of GuildwarSpotCmdUi. DrawTechIcons chooses what to offer by the
 * spot's owner and binds the buttons; UpdateWeapons then renews the state of each entry. A click
 * passes the checks in OnClickWeapon, then a question to the player, and ends in UseWeapon, which
 * sends the request and judges the reply. _offers and _weapons share their index, so an offer must
 * stay at the place of its slot.
 */
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Framework/Math/BitFlags.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Option/BattleOption.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guildwar/GuildwarSpotCmdUi.h"
#include "View/GUI/Guildwar/GwarWeaponEntryUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"

#include <algorithm>

// The technologies that the player can use on the spot: weapons against it, or defences for it.

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// Times are stored by the technology's idx. Without player data, or with a list too short for it,
// the answer is 0, as if the last use lay at the beginning of time.
static int64_t GetLastUse(const GwarTechDef& tech)
{
    const auto player = War().GetPlayerData();
    return player && tech.idx() < int(player->lastWeaponTime.size()) ? player->lastWeaponTime[size_t(tech.idx())] : 0;
}

void GuildwarSpotCmdUi::DrawTechIcons()
{
    using enum GwarWeaponFlagType;
    const int owner = _spotData->occuTeam;
    const bool isMine = owner == War().GetMyTeamIdx();
    // An owner of -1 means that nobody holds the spot. The own team is tested first, and the flag
    // must fit as well as the category below.
    const GwarWeaponFlagType place = isMine ? CanUseOnAllySpot : owner == -1 ? CanUseOnNeutralSpot : CanUseOnEnemySpot;
    std::vector<Offer> offers;
    // Stops adding when the slots are full, so _offers is never longer than _weapons.
    // UpdateWeapons relies on this when it indexes the slots.
    for (const GwarTechDef* tech : GwarTechDB::Get().GetAllDefs())
        if (tech->category == (isMine ? GwarTechCategory::Defense : GwarTechCategory::Attack)
            && IntBitFlags::HasFlagIndex(tech->flags, int(place)) && offers.size() < _weapons.size())
            offers.push_back({tech, War().GetTechLv(tech->id)});
    // Nothing to rebind when technologies and levels are the same. The level is part of an offer,
    // so learning or improving one leads to a redraw.
    if (offers == _offers)
        return;
    _offers = std::move(offers);
    for (size_t i = 0; i < _weapons.size(); i++) {
        const WeaponSlot& slot = _weapons[i];
        slot.button->SetActive(i < _offers.size());
        if (i >= _offers.size())
            continue;
        const GwarTechDef& tech = *_offers[i].tech;
        // An unlearned technology has level -1; it is marked as not learned and drawn with the
        // values of level 0.
        slot.entry->Setup(tech, _offers[i].level >= 0, std::max(0, _offers[i].level));
        // The reference leads to the definition itself and not to the loop's variable, so the
        // definition must live as long as the button's handler.
        slot.button->SetClickHandler([this, &tech] { OnClickWeapon(tech); });
        slot.button->SetLongTouchHandler([entry = slot.entry] { entry->ShowTooltip(); });
    }
}

void GuildwarSpotCmdUi::UpdateWeapons()
{
    // Cooling is not asked for here: the entry gets the time of the last use beside the reason.
    for (size_t i = 0; i < _offers.size(); i++)
        _weapons[i].entry->UpdateWith(CanUseTech(*_offers[i].tech, false), GetLastUse(*_offers[i].tech));
}

GwarWeaponForbidReason GuildwarSpotCmdUi::CanUseTech(const GwarTechDef& tech, bool regardingCool) const
{
    using enum GwarWeaponForbidReason;
    // The first reason found wins: not learned, then what the tile forbids, then cooling if the
    // caller cares for it.
    if (War().GetTechLv(tech.id) < 0)
        return NotLeaned;
    if (const auto reason = War().CanUseWeaponForTile(tech, _uiParam->destTileX, _uiParam->destTileY); reason != None)
        return reason;
    return regardingCool && GuildwarUtil::GetWeaponCoolLeft(tech, GetLastUse(tech)) > 0 ? NotCoolDown : None;
}

static std::string ExplainRefusal(GwarWeaponForbidReason reason)
{
    using enum GwarWeaponForbidReason;
    // NotLeaned does not come here from a click, since OnClickWeapon answers it before with a
    // toast of its own.
    switch (reason) {
    case NotCoolDown: return Tr("대기시간_남음");
    case NotToBase: return Tr("[기술사용오류]_본진에_사용할_수_없는_기술입니다");
    case NotToShieldSpot: return Tr("[기술사용오류]_보호중인_거점입니다");
    case NotCurrStandSpot: return Tr("[기술사용오류]_방어기술은_현재_거점에만_사용할_수_있습니다");
    case NotToGroundSpot: return Tr("[기술사용오류]_평지에_사용할_수_없는_기술입니다");
    default: return Tr("[기술사용오류]_이_거점에_사용할_수_없는_기술입니다");
    }
}

void GuildwarSpotCmdUi::OnClickWeapon(const GwarTechDef& tech)
{
    const int level = War().GetTechLv(tech.id);
    if (GuildwarSceneManager::Find()->isViewMode())
        return talk::Toast(Tr("버튼_사용불가"));
    // Must come before the mana check, which would otherwise ask for the price of level -1.
    if (level < 0)
        return talk::Toast(Tr("배우지_않은_무기"));
    if (const auto reason = CanUseTech(tech, true); reason != GwarWeaponForbidReason::None)
        return talk::Toast(ExplainRefusal(reason));
    // Having exactly the price is enough: 300 mana pay for a cost of 300.
    if (float(tech.GetManaReq(level)) > War().GetMyResourcePnt(GwarResType::Mana).pnt)
        return talk::Toast(Tr("필요_자원이_부족합니다."));
    talk::Ask(*this, Tr("거점에_기술을_사용하겠습니까?") + "\n[ffffff]" + tech.name(), [this, &tech] { UseWeapon(tech); });
}

// Weapons that stay on the spot must be there afterwards. Else somebody else was faster.
static bool HasArrived(const GuildwarChangeResult& result, const GwarTechDef& tech, int x, int y)
{
    constexpr int staying[] = {1, 2, 3, 5, 6};
    // A technology outside the list leaves nothing to look for, so it counts as arrived.
    if (!std::ranges::count(staying, tech.id))
        return true;
    const auto& change = result.guildwarChange;
    // A reply without a change, without spots or without this spot leaves null, which counts as
    // not arrived. The buff must also be of the own team, as another team may have used the same
    // technology.
    const GuildwarSpotDataChange* spot =
        change && change->spotDataArray ? GuildwarUtil::GetCurrentSpotData(*change->spotDataArray, x, y) : nullptr;
    return spot && spot->buffs && std::ranges::any_of(*spot->buffs, [&](const GuildwarSpotBuff& buff) {
        return buff.teamIdx == War().GetMyTeamIdx() && buff.techId == tech.id;
    });
}

// A raid also gives the guardians strength, which they take into the next battle.
static void StrengthenGuardians(const GwarTechDef& raid)
{
    constexpr int most = 1000;
    BattleOption& option = BattleOption::Get();
    // Added up over several raids but capped: 950 and a gain of 80 give 1000. The inner max keeps
    // level -1 away from GetBuffVal.
    option.guardianMP = std::min(most, option.guardianMP + int(raid.GetBuffVal(std::max(0, War().GetTechLv(raid.id)))));
    option.Save();
}

void GuildwarSpotCmdUi::UseWeapon(const GwarTechDef& tech)
{
    constexpr int raid = 4;
    // Copied for the callback, so the reply is checked against the spot that was asked for, even
    // if _spotData has changed by then.
    const int x = _spotData->x, y = _spotData->y;
    talk::Send(
        *this, NetGwarInstallWeapon(x, y, tech.id, _spotData->occupationCount), [=, &tech](const GuildwarChangeResult& result) {
            if (tech.id == raid)
                StrengthenGuardians(tech);
            if (HasArrived(result, tech, x, y))
                talk::Toast(Tr("거점에_기술을_사용하였습니다", tech.name()), 1, true);
            else
                talk::Tell(Tr("정복전_동기화_오류_메시지"));
        });
}
