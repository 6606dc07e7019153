/*
 * Shows the player's rank of nobility, the progress towards the next, the missions that earn
 * points and what a rank brings; a popup tells of a new rank. OnRefresh reloads _nobilityDefs
 * first, because GetRank and ShowBenefit rely on it. Ranks count from 1, so rank r stands at index
 * r - 1. A change of the guild asks for a refresh, which also brings the benefit text back to the
 * player's own rank.
 */
#include "View/GUI/Guild/GuildNobilityPageUi.h"

#include "DB/ConstraintDB.h"
#include "DB/ContentsUnlockDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShortcutManager.h"

#include <algorithm>

COMPONENT(GuildNobilityPageUi)
COMPONENT(GuildNobilityLvUpPopupUi)

static std::string CrownOf(int rank) { return Format("Crown_Nobility_{0}", rank); }

void GuildNobilityPageUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

int GuildNobilityPageUi::GetRank() const
{
    // The list must not be empty here, because clamp needs a lower bound that doesn't exceed the
    // upper one. With 5 ranks, 0 becomes 1 and 9 becomes 5.
    return std::clamp(IGuildManager::Get().GetMyNobility(), 1, int(_nobilityDefs.size()));
}

void GuildNobilityPageUi::OnRefresh(int)
{
    _nobilityDefs.clear();
    for (const NobilityDef* def : NobilityDB::Get().GetAllDefs())
        _nobilityDefs.push_back(def);
    // Without ranks there is nothing to show, and GetRank may not be called.
    if (_nobilityDefs.empty())
        return;
    InitNobilityGrow();
    for (int mission = 0; mission < int(missions.size()); mission++)
        InitMission(mission);
    ShowBenefit(GetRank());
}

void GuildNobilityPageUi::InitNobilityGrow()
{
    const int rank = GetRank(), portrait = IPlayerManager::Get().GetPlayerData().portrait;
    const NobilityDef& now = *_nobilityDefs[size_t(rank) - 1];
    const bool isLast = size_t(rank) >= _nobilityDefs.size();
    const int64_t points = IGuildManager::Get().self()->pnt;
    // With 150 points and a goal of 600 this is 0.25, shown as 25 percent and "(150/600)". The
    // last rank or a goal of 0 gives 0, which also avoids dividing by zero.
    const float share = isLast || now.pnt <= 0 ? 0 : float(points) / float(now.pnt);
    currentNobilityPort->UpdateWith(rank, portrait, true);
    currentNobilityCrown->SetSpriteName(CrownOf(rank));
    currentNobilityName->SetText(Tr(now.peerageNameId));
    nextNobilityPort->SetActive(!isLast);
    nextNobilityCrown->SetActive(!isLast);
    nextNobilityCrown->SetSpriteName(CrownOf(rank + 1));
    // Index rank holds the next rank, which exists only if this isn't the last one.
    nextNobilityName->SetText(isLast ? "" : Tr(_nobilityDefs[size_t(rank)]->peerageNameId));
    if (!isLast)
        nextNobilityPort->UpdateWith(rank + 1, portrait, true);
    nobilityExp->SetValue(share);
    nobilityExpPoint->SetText(isLast ? Tr("MAX") : Format("({0}/{1})", points, now.pnt));
    nobilityPercent->SetText(Tr("퍼센트", int(share * 100)));
}

// ---- What earns points ----

// Why the player can't do it yet. Empty: he can.
static std::string FindLock(int unlockId)
{
    constexpr int firstUnlockId = 100000;
    const ContentsUnlockDef* unlock = ContentsUnlockDB::Get().FindDef(unlockId);
    // A button's number is its unlock id less 100000, so 100204 asks about button 204. No entry,
    // no constraint or no lock on the button means that the way is free.
    if (!unlock || unlock->constraint.empty()
        || !IContentsLockManager::Get().IsLockedByBtnId(ButtonType(unlockId - firstUnlockId)))
        return {};
    // Only the first constraint is told, even if there are several.
    const ConstraintDef* constraint = ConstraintDB::Get().FindDef(unlock->constraint.front());
    return constraint ? constraint->Desc() : "";
}

void GuildNobilityPageUi::InitMission(int mission)
{
    constexpr int warUnlock = 100204, raidUnlock = 100207;
    NobilityMissonInfo& info = missions[size_t(mission)];
    // The position in missions is taken as the enum's value, so both orders must agree. Only war
    // and raid are tested for a lock.
    const auto source = PlayerGuildNobilityPntIdx(mission);
    const std::string lock = source == PlayerGuildNobilityPntIdx::Guildwar ? FindLock(warUnlock)
        : source == PlayerGuildNobilityPntIdx::Raid                        ? FindLock(raidUnlock)
                                                                           : "";
    const auto& todayPnts = IGuildManager::Get().own().todayPnts;
    const int cap = MiscDB::Get().GetDailyMaxNobilityPnt(source);
    // A locked mission, or one that the list of points doesn't reach, counts as 0 today.
    const int today = lock.empty() && size_t(mission) < todayPnts.size() ? todayPnts[size_t(mission)] : 0;
    // 20 points under a cap of 30 are shown as 66 percent, since the cast to int below cuts off
    // the fraction.
    const float share = cap > 0 ? float(today) / float(cap) : 0;
    info.missonPercent->SetText(lock.empty() ? Tr("퍼센트", int(share * 100)) : "0%");
    // While the mission is locked, the reason takes the place of the count, in red, and the
    // shortcut is off.
    info.missonPoint->SetText(lock.empty() ? Format("({0}/{1})", today, cap) : lock);
    info.missonPoint->SetColor(lock.empty() ? Color::Rgb(0xf4f0e4) : Color::Rgb(0xe2605a));
    info.missonProgress->SetValue(share);
    info.shortcutBtn->SetButtonEnabled(lock.empty());
}

void GuildNobilityPageUi::OnClick_ShortCut(int mission)
{
    // The mission is copied into the callback, which may run after this handler has returned. A
    // number without a case leads nowhere.
    ContentResetUtil::CheckGuildReset([mission](bool) {
        IShortcutManager& shortcuts = IShortcutManager::Get();
        switch (PlayerGuildNobilityPntIdx(mission)) {
        case PlayerGuildNobilityPntIdx::Guildwar: return shortcuts.GoToGuildWarUi(ShortcutIndexer::conquestBattle);
        case PlayerGuildNobilityPntIdx::Donation: return shortcuts.GoTo(ShortcutIndexer::kingdomBuild);
        case PlayerGuildNobilityPntIdx::Raid: return shortcuts.GoTo(ShortcutIndexer::raid);
        case PlayerGuildNobilityPntIdx::Attention: return shortcuts.GoToGuildAttentionPopupUi();
        case PlayerGuildNobilityPntIdx::MakeOffenseSiege: return shortcuts.GoTo(ShortcutIndexer::kingdomEnginnerWeapon);
        case PlayerGuildNobilityPntIdx::MakeDefenseSiege: return shortcuts.GoTo(ShortcutIndexer::kingdomEnginnerRampart);
        case PlayerGuildNobilityPntIdx::TrainingHelp: return shortcuts.GoToGuildTrainingCenter(ShortcutIndexer::GuildTrainning1);
        }
    });
}

// ---- What a rank brings ----

void GuildNobilityPageUi::ShowBenefit(int rank)
{
    const int count = int(_nobilityDefs.size());
    if (count == 0)
        return;
    // Ranks wrap round at both ends: with 5 of them, 6 shows rank 1 and 0 shows rank 5.
    _shownRank = rank > count ? 1 : rank < 1 ? count : rank;
    const NobilityDef& def = *_nobilityDefs[size_t(_shownRank) - 1];
    nobilityBenefitTitle->SetText(Tr("왕국_작위_혜택", Tr(def.peerageNameId)));
    nobilityBenefitDesc->SetText(Tr(def.benefitDec));
}

void GuildNobilityLvUpPopupUi::OnInit()
{
    const int rank = _uiParam->nowLv1B;
    // A rank without a definition still shows its crown and number, but no name or benefit.
    const NobilityDef* def = NobilityDB::Get().FindDef(rank);
    _crown->SetSpriteName(CrownOf(rank));
    _prevLv->SetText(Format("Lv.{0}", rank - 1));
    _nowLv->SetText(Format("Lv.{0}", rank));
    _name->SetText(def ? Tr(def->peerageNameId) : "");
    _benefitDesc->SetText(def ? Tr(def->benefitDec) : "");
}
