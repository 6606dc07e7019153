/*
 * Draws one hero row and answers its buttons. UpdateWith stores the hero, the look and the dungeon
 * condition first, and the helpers and click handlers read them from there, so a row has to be
 * filled before its buttons can be used. The look comes from the list panel, which decides on
 * bans, membership and gauges; the row works out power, job bonus, synergies and revival by
 * itself.
 */
#include "DB/CharSynergyDB.h"
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "DB/StageDB.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/HeroVertListPanelUi.h"
#include "View/GUI/Tooltip/JobBuffTooltipUi.h"
#include "View/GUI/Tooltip/PartyBuffTooltipUi.h"
#include "View/GUI/Tooltip/SynergyBuffTooltipUi.h"

COMPONENT(HeroVertListEntryUi)

// Heroes of this job are better here than others.
static JobType GetJob(const HeroVertListEntryUi::Look& look)
{
    // A known stage decides alone, even if its job is None. The party type counts only when no
    // stage is found for the id.
    if (const StageDef* stage = StageDB::Get().FindDef(look.stageId))
        return stage->job;
    return look.partyType == CharacterPartyType::ArenaDefense ? JobType::Gladiator
        : look.partyType == CharacterPartyType::GWarDefense   ? JobType::Conqueror
                                                              : JobType::None;
}

// Pairs of friends that the player has both.
static int CountSynergies(const CharacterDef& def)
{
    // Synergies are keyed by soulstone id, so the hero's id is converted before the lookup. A hero
    // without an entry has 0.
    const CharSynergyDef* synergy = CharSynergyDB::Get().FindDef(CharacterUtil::CharIdToSoulstoneId(def.id));
    const ICharacterManager& heroes = ICharacterManager::Get();
    return !synergy ? 0 : int(std::ranges::count_if(synergy->entries, [&](const CharSynergyEntryDef& pair) {
        // The test for an empty list has to come first, as the first buff hero is read after it.
        // That one is accepted at whatever rarity, while the target must be held as the given id
        // or a higher rarity.
        return !pair.buffCharIds.empty() && heroes.FindCharacterByCharIdOrUpperRarity(pair.targetCharId)
            && heroes.FindCharacterRegardlessRarity(pair.buffCharIds[0]);
    }));
}

void HeroVertListEntryUi::UpdateWith(const std::shared_ptr<Character>& hero, const Look& look)
{
    _character = hero;
    _look = look;
    // Kept for later: the tooltip and the detail screen get the same condition that the power
    // below is worked out with.
    _dungeonCondition = StageUtil::GetDungeonConditionFlagForStage(look.stageId, look.partyType);
    // A negative rate hides both gauges. It is raised to 0 below so that the bars never get the
    // -1.
    _hpMpUiRootGo->SetActive(look.hpRate >= 0);
    _hpGaugeBar->SetValue(std::max(look.hpRate, 0.f));
    _mpGaugeBar->SetValue(std::max(look.mpRate, 0.f));
    thumb->UpdateWith(hero, !look.isBanned, look.isClicked);
    _redMarkGo->SetActive(ICharRedMarkManager::Get().HasRedMark_Character(hero->charId));

    const CharacterDef& def = *hero->charDefCache();
    const JobType job = GetJob(look);
    // The test for None keeps heroes without a job from matching a place that favours no job.
    const bool hasStageJob = job != JobType::None && def.job == job;
    _name->SetText(def.Name());
    _name->SetColor(HeroThumbUi::GetPromoteCharNameColor(hero->grade));
    const int power = CharacterUtil::GetTotalPower(*hero, _dungeonCondition);
    // The job bonus is added only where it applies: 5000 with a bonus of 300 shows 5,300 here and
    // 5,000 elsewhere.
    _desc->SetText(I18N::Number(power + (hasStageJob ? hero->_jobPowerCache : 0)));
    _selectionBoxGo->SetActive(look.isMember);
    _bannedMarkGo->SetActive(look.isBanned);
    // Reads _character and _look, so it can't move above their assignment.
    ShowBuffs(hasStageJob);
    _revivalBt->SetActive(CanBeRevived());
}

void HeroVertListEntryUi::ShowBuffs(bool hasStageJob)
{
    const CharacterDef& def = *_character->charDefCache();
    // Hides all buff icons at once for this party type, whatever is set on them below.
    _buffsRootGo->SetActive(_look.partyType != CharacterPartyType::GWarNomination);
    const int synergies = CountSynergies(def);
    _synergyBuffIconBt->SetActive(synergies > 0);
    _synergyBuffCntLb->SetText(Format("{0}", synergies));
    _jobBuffCntLb->SetText(Format("{0}", hasStageJob ? CharacterUtil::GetJobSkillsCnt(*_character) : 0));
    for (const Ref<UIWidget>& widget : _jobColorWidgets)
        widget->SetColor(JobTypeS::GetTypeColor(def.job));
    _jobBuffIconBt->SetActive(hasStageJob);
}

bool HeroVertListEntryUi::CanBeRevived() const
{
    const auto tickets = CashItemManager::GetTrialDungeonResurrection();
    // Stops before the tower's status is asked for: revival exists only in the lost tower and
    // needs enough tickets. The null check guards the stack that is read after it.
    if (_look.partyType != CharacterPartyType::LostTower || !tickets
        || tickets->stack < CashItemManager::GetTrialDungeonResurrectionNeedCount())
        return false;
    const auto status = ILostTowerManager::Get().GetLostTowerStatus();
    const auto info = std::ranges::find(status->useCharInfo, _character->charNo, &LostTowerCharInfo::charNo);
    // A hero that isn't in the tower's list can't be revived. One that is must have no health left
    // and no revival used: hp 0 with revivalCnt 1 is refused.
    return info != status->useCharInfo.end() && info->hp <= 0 && info->revivalCnt < 1;
}

// ---- Buttons ----

void HeroVertListEntryUi::OnClickHeroDetailBt()
{
    // An active tutorial keeps the player on this screen and shows a message instead.
    if (ITutorialManager::Get().HasActiveTutorial())
        return talk::Toast(Tr("튜토리얼_경고문구"));
    GoTo(HeroMainUiParam{.hero = _character, .dungeonCondition = _dungeonCondition});
}

void HeroVertListEntryUi::OnClickBuffIconBt()
{
    // Banned heroes open no buff tooltip here, nor in the two handlers below.
    if (_look.isBanned)
        return;
    PartyBuffTooltipUi::Replace(GetObject(), {.character = _character, .iconWidget = GetObject().FindDown<UIWidget>(true)});
}

void HeroVertListEntryUi::OnClickSynergyBuffIcon()
{
    if (!_look.isBanned)
        SynergyBuffTooltipUi::Replace(GetObject(), {.chr = _character, .alignIcon = _synergyBuffIconBt->_frame});
}

void HeroVertListEntryUi::OnClickJobBuffIcon()
{
    if (!_look.isBanned)
        JobBuffTooltipUi::Replace(
            GetObject(), {.chr = _character, .dungeonCondFlag = _dungeonCondition, .alignIcon = _jobBuffIconBt->_frame});
}

void HeroVertListEntryUi::OnClickRevivalBt()
{
    const auto tickets = CashItemManager::GetTrialDungeonResurrection();
    // Having no ticket item at all is shown as 0.
    const std::string text = Tr("시험던전_부활권_사용") + "\n" + Tr("시험던전_부활권_개수", tickets ? tickets->stack : 0);
    talk::Ask(*this, text, [this] {
        // The request is sent only once the player agrees. The list is looked up at that moment
        // and refreshed after the revival, if there is one, since hp and order concern more than
        // this row.
        CashItemManager::RequestRevivalLostTower(_character->charNo, [list = GetObject().FindUp<HeroVertListPanelUi>()] {
            if (list)
                list->SetNeedRefresh();
        });
    });
}
