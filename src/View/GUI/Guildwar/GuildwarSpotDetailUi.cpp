/*
 * Fills two windows about one spot of the war, both from the spot and definition in _uiParam. The
 * ordinary one copies the level on opening, then draws the growth table and the governing heroes
 * on each refresh. Its party button opens the party window, whose choice goes through SendHeroes
 * to the server; the reply is merged into the war manager and asks for a redraw. The special one
 * draws its texts, and for monsters also buffs, one monster and a countdown that a lazy update
 * renews.
 */
#include "View/GUI/Guildwar/GuildwarSpotDetailUi.h"

#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/MiscDB.h"
#include "DB/NpcDB.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/ICharacterManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/GUI/Guildwar/GuildwarSpotCmdUi.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(GuildwarSpotDetailUi)
COMPONENT(GuildwarSpotDetailUiForSpecial)

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- An ordinary spot ----

void GuildwarSpotDetailUi::OnTest() { SetUiParam(gwarSamples::MakeDetail(GwarSpotCategory::ExBase)); }

void GuildwarSpotDetailUi::OnInit()
{
    // ShowGrowth works from this copy and not from spotData, so it must be set before the first
    // OnRefresh.
    _spotLevel = _uiParam->spotData->lv;
    OnRefresh(0);
}

void GuildwarSpotDetailUi::OnRefresh(int)
{
    ShowGrowth();
    ShowInternalAffairs();
}

// The order of the texts is the order of the _growth rows, which ShowGrowth fills by index, so a
// new value needs its row at the same place. Levels count from 0 inside and from 1 on screen:
// level 0 reads "Lv.1".
static std::vector<std::string> DescribeLevel(const GuildwarSpotDef& def, int level)
{
    const GuildwarResQuantityDef gain = def.occuResEffect();
    return {Format("Lv.{0}", level + 1), Format("+{0}", gain.techPnt), Format("+{0}", gain.mana), Format("+{0}", gain.supply),
        I18N::NumberWithKMBT(I18N::NumberType::K, def.hp), Format("+{0}", def.occuVictoryScore), Format("Lv.{0}", def.npcLv)};
}

// The highest level stands on both sides.
void GuildwarSpotDetailUi::ShowGrowth()
{
    const GuildwarSpotDef &base = *_uiParam->spotDef, &current = GuildwarUtil::GetSpotLevelDef(base, _spotLevel);
    // The levels of a category lie one after another from base.start: with start 10 and level 2
    // the next one is looked up at 13. Null means that there is none.
    const GuildwarSpotDef* next = GuildwarSpotDB::Get().FindDef(base.category, base.start + _spotLevel + 1);
    const std::vector<std::string> now = DescribeLevel(current, _spotLevel),
                                   then = next ? DescribeLevel(*next, _spotLevel + 1) : now;
    // Both lists come from DescribeLevel and are equally long, so one index serves both. The bound
    // keeps a layout with fewer or more rows than texts from reading past an end.
    for (size_t i = 0; i < std::min(_growth.size(), now.size()); i++) {
        _growth[i].current->SetText(now[i]);
        _growth[i].next->SetText(then[i]);
    }
    const GuildwarSpotData& spot = *_uiParam->spotData;
    const int exp = int(spot.exp);
    _head->Setup(current.name(), base, spot);
    _spotDesc->SetText(current.desc());
    // A level without required experience would divide by zero here and in the percentage below,
    // so both show 0 instead.
    _growthProgress->SetValue(current.reqExp ? spot.exp / float(current.reqExp) : 0);
    // 100LL makes the product 64 bits wide before the division, so large experience can't
    // overflow. 450 of 600 reads "450/600 (75%)".
    _gorwthPercent->SetText(Format("{0}/{1} ({2}%)", exp, current.reqExp, current.reqExp ? exp * 100LL / current.reqExp : 0));
}

static std::string FormatRate(float delta)
{
    return Format("{0:F1}({1}{2})", delta, MiscDB::Get().GwarStabilityCheckSec() / 60, Tr("분"));
}

void GuildwarSpotDetailUi::ShowInternalAffairs()
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    _spotStability->SetText(GuildwarUtil::GetStabilityString(spot.stability));
    _growthPointPerMin->SetText(FormatRate(spot.stabilityDelta));
    _totalStarBonus->SetText(FormatRate(spot.expDelta));
    // Only the team that holds the spot may choose its heroes.
    _btnInternalAffairsParty->SetButtonEnabled(spot.occuTeam == War().GetMyTeamIdx());
    // Runs over the thumbs and not over the heroes: a place past the end of nominatedChars gets an
    // empty entry, so no thumb keeps a hero from an earlier refresh.
    for (size_t i = 0; i < _heroThumb.size(); i++) {
        const GuildwarSpotPlayerCharacter placed =
            i < spot.nominatedChars.size() ? spot.nominatedChars[i] : GuildwarSpotPlayerCharacter{};
        const auto own = placed.charUId ? ICharacterManager::Get().FindCharacter(placed.charUId) : nullptr;
        // An id of 0 is a free place and passes null on purpose. An id that the player's own
        // characters lack is drawn from the definition, with the level and grade that the spot's
        // data carry.
        if (own || !placed.charUId)
            _heroThumb[i]->UpdateWith(own);
        else    // another member's
            _heroThumb[i]->UpdateWith(CharacterDB::Get().FindDef(placed.charId), {.lv = placed.lv, .grade = placed.grade});
    }
}

void GuildwarSpotDetailUi::OnClickSpotList()
{
    Close();
    GoTo(UiId::GwarStatusMainUi);
}

// A hero governs one spot only.
static std::vector<int64_t> FindHeroesElsewhere(const GuildwarSpotData& spot)
{
    std::vector<int64_t> heroes;
    // The spot's own heroes are left out, told by its coordinates, so that the player can choose
    // them again. Ids of 0 are free places. Without a status nobody is banned.
    if (const GWInternalGameStatus* status = War().gameStatus())
        for (const auto& other : status->spotStats)
            for (const GuildwarSpotPlayerCharacter& hero : other->nominatedChars)
                if (hero.charUId != 0 && (other->x != spot.x || other->y != spot.y))
                    heroes.push_back(hero.charUId);
    return heroes;
}

void GuildwarSpotDetailUi::OnClick_Party()
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    const auto heroes = std::make_shared<CharacterInfoOnGuildWarSpot>();
    // The loop below writes by index into gwCurSpotCharNos, so a list of another length could run
    // past its end or leave places unfilled. An empty list is allowed: then nothing is written.
    Require(spot.nominatedChars.empty() || spot.nominatedChars.size() == heroes->gwCurSpotCharNos.size(),
        "nominatedChars length is invalid");
    for (size_t i = 0; i < spot.nominatedChars.size(); i++)
        heroes->gwCurSpotCharNos[i] = spot.nominatedChars[i].charUId;
    const Ref<UiCtrl> party =
        GuiManager::Get().LoadMainUi(PartySettingUiParam{.targetPartyType = CharacterPartyType::GWarNomination,
                                         .bannedCharNos = FindHeroesElsewhere(spot),
                                         .chrInfoOnGwSpot = heroes},
            UiPush::Push);
    // The choice comes back later, so the callback holds its own reference and tests it before
    // sending.
    if (party)
        party->SetResultCb([self = Ref<GuildwarSpotDetailUi>(this)](const PartySettingUiResult& result) {
            if (self && result.btId.empty())    // no button has closed it without a choice
                self->SendHeroes({result.PartySettingCharNos.begin(), result.PartySettingCharNos.end()});
        });
}

void GuildwarSpotDetailUi::SendHeroes(std::vector<int64_t> heroes)
{
    const GuildwarSpotData& spot = *_uiParam->spotData;
    NetSend(
        NetSetNomivationGWarSpot(spot.x, spot.y, spot.occupationCount, std::move(heroes)),
        [self = Ref<GuildwarSpotDetailUi>(this)](const GuildwarChangeResult& result) {
            // The war's data take the change even when this window has gone; only the redraw
            // depends on self.
            if (result.guildwarChange)
                War().OnRecvGuildwarChange(*result.guildwarChange, false);
            if (self)
                self->SetNeedRefresh();
        },
        [self = Ref<GuildwarSpotDetailUi>(this)](const NetError& error) {
            // For such an error the window stays open and no toast appears. Any other one tells
            // the player that the placing was cancelled and closes the window.
            if (IsSentAgain(error))
                return NetErrorResult::None;
            talk::Toast(Tr("내정영웅_배치취소"));
            if (self)
                self->Close();
            return NetErrorResult::Discard;
        });
}

// ---- A special one ----

void GuildwarSpotDetailUiForSpecial::OnTest()
{
    GuildwarSpotDetailUiParam sample = gwarSamples::MakeDetail(GwarSpotCategory::Monster);
    // Without this OnRefresh would return early and the test would show nothing of the monster's
    // part.
    sample.monster = true;
    SetUiParam(sample);
}

void GuildwarSpotDetailUiForSpecial::OnRefresh(int)
{
    const GuildwarSpotDef& def = *_uiParam->spotDef;
    const GuildwarSpotData& spot = *_uiParam->spotData;
    // A level of -1 means that the spot has none, so the name stands alone. Level 0 reads "Lv.1".
    _head->Setup(spot.lv == -1 ? def.name() : Format("Lv.{0} {1}", spot.lv + 1, def.name()), def, spot);
    _spotDescTitle->SetText(def.name());
    _spotDesc->SetText(def.desc());
    _monsterRoot->SetActive(_uiParam->monster);
    // Everything below concerns monsters only. OnLazyUpdate makes the same test before it renews
    // the time.
    if (!_uiParam->monster)
        return;
    GwarCmdUiBuffThumbUi::ShowIn(_attackBuffIcons, spot, {GwarTechCategory::Attack});
    GwarCmdUiBuffThumbUi::ShowIn(_defenseBuffIcons, spot, {GwarTechCategory::Defense});
    // Only the first of the party is shown, and the loop hides the other thumbs. The test for an
    // empty party must come before party[0].
    const CharacterDef* monster = def.party.empty() ? nullptr : NpcDB::Get().FindDef(def.party[0]);
    for (size_t i = 0; i < _monsterInfos.size(); i++) {
        _monsterInfos[i]->SetActive(i == 0);
        if (i == 0 && monster)
            _monsterInfos[i]->UpdateWith(monster, {.grade = int(monster->birthGrade)});
    }
    ShowWaitTime();
}

void GuildwarSpotDetailUiForSpecial::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every100ms && _uiParam->monster)
        ShowWaitTime();
}

void GuildwarSpotDetailUiForSpecial::ShowWaitTime()
{
    const auto status = War().GetGuildwarStatus();
    if (!status)
        return;
    // The next appearance is the last one plus an interval. Monsters of a portal quest have a time
    // and an interval of their own.
    const int64_t next = _uiParam->potalQuest ? status->potalMobRegenTimeMS + MiscDB::Get().gwarPotalMonsterRegenTime()
                                              : status->monsterRegenTimeMS + MiscDB::Get().gwarMonsterRegenTime();
    // Clamped, so that an overdue appearance shows 00:00 and no negative time. 125,400 ms left
    // make 125 seconds, shown as 02:05.
    const int64_t seconds = std::max<int64_t>(0, next - ClockManager::serverTime()) / 1000;
    _waitTime->SetText(Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}
