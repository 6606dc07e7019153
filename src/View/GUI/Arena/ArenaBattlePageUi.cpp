/*
 * Fills the arena's page of opponents and carries out its buttons. OnRefresh works in a fixed
 * order, for the parties yield _attackPartyPower, against which the opponents are coloured
 * afterwards. A click on a row brings its index, which is looked up in _opponents, the copy made
 * when the rows were filled. Purchases and new opponents go out as commands whose answers only ask
 * for another refresh, while OnLazyUpdate keeps the entry count and the season clock running in
 * between.
 */
#include "View/GUI/Arena/ArenaBattlePageUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDef.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Rival/ArenaSeason.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/EntranceFeeCommands.h"
#include "View/GUI/Arena/PurchaseArenaPntParam.h"
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Controls/WorldBackdrop.h"
#include "View/GUI/Slots/PartyThumbs.h"
#include "View/Model/HeroViewFor4Hero.h"
#include "View/Util/TierEmblem.h"

COMPONENT(ArenaUserEntryUi)
COMPONENT(ArenaBattlePageUi)

// ---- An opponent ----

void ArenaUserEntryUi::UpdateWith(const ArenaUserData& user, bool isStronger, std::function<void()> onPortrait)
{
    const auto [tierId, tierRank] = ArenaUtil::TotalRankToTierRank(user.ranking);
    // Ranks count from 0, so 0 is the champion; a negative one has no place yet and gets a text
    // instead of a number.
    const bool isChampion = user.ranking == 0;
    _userThumbUi->Setup(user.portraitId, user.badge, user.nobility, user.lv, true);
    _userThumbUi->OnClickAction = std::move(onPortrait);
    _Name->SetText(PlayerText::ToPlain(user.playerName));
    _GuildName->SetText(PlayerText::ToPlain(user.guildName));
    _Ranking->SetText(user.ranking < 0 ? Tr("배치_중") : ArenaUtil::FormatTierRankString(tierRank));
    _Atk->SetText(I18N::Number(user.power));
    constexpr Color red = Color::Rgb(0xe2605a), green = Color::Rgb(0x56c28a);
    _Atk->SetColor(isStronger ? red : green);
    _strength->SetColor(isStronger ? red : green);
    _BackFrame->SetColor(ArenaUtil::GetArenaTierColor(tierId, isChampion));
    ArenaUtil::SetTierEmblemSprites(tierId, isChampion, _tierSp, _tierGradeSp);
}

// ---- The page ----

void ArenaBattlePageUi::OnRefresh(int)
{
    OnUpdateDefenceParties();
    OnArenaDataChanged();
    OnUpateArenaUserEntries();
}

template<class T> static T AtOrLast(const std::vector<T>& list, int index)
{
    // Clamps the index at both ends: in a list of 10, 20, 30 an index of 1 gives 20, while 7 gives
    // 30 and -1 gives 10. An empty list gives T(), which for a price is 0.
    return list.empty() ? T() : list[std::min(size_t(std::max(index, 0)), list.size() - 1)];
}
static int GetRenewPrice()
{
    return AtOrLast(MiscDB::Get().arenaReNewResetGems(), IArenaDataManager::Get().GetArenaReNewCount());
}

void ArenaBattlePageUi::OnArenaDataChanged()
{
    const int rank = IArenaDataManager::Get().GetRankingValue();
    const auto [tierId, tierRank] = ArenaUtil::TotalRankToTierRank(rank);
    _myTierName->SetText(ArenaUtil::GetTierName(tierId, rank == 0));
    _myTierRank->SetText(ArenaUtil::FormatTierRankString(tierRank));
    ArenaUtil::SetTierEmblemSprites(tierId, rank == 0, _tierSp, _tierGradeSp);
    arenaReNewResetGems->SetText(std::to_string(GetRenewPrice()));
    arenaEnergyChargeGems->SetText(std::to_string(NetChargeArenaEnergy::GetPrice()));
}

void ArenaBattlePageUi::OnUpateArenaUserEntries()
{
    _opponents = IArenaDataManager::Get().GetMatchingUserData();
    for (size_t i = 0; i < _UserEntries.size(); i++) {
        // Rows without an opponent are hidden, and opponents beyond the last row are not shown. An
        // opponent of equal power counts as not stronger and shows green.
        const bool isThere = i < _opponents.size();
        _UserEntries[i]->SetActive(isThere);
        if (isThere)
            _UserEntries[i]->UpdateWith(
                _opponents[i], _opponents[i].power > _attackPartyPower, [this, i] { OnClickInfo(int(i)); });
    }
}

// ---- Parties ----

static int GetPower(const Party& party)
{
    int power = 0;
    for (const int64_t charNo : party.charNos)
        if (const auto hero = ICharacterManager::Get().FindCharacter(charNo)) {
            power += CharacterUtil::GetTotalPower(*hero, DungeonConditionFlags::Arena);
            if (CharacterDB::Get().GetDef(hero->charId).job == JobType::Gladiator)
                power += hero->_jobPowerCache;
        }
    return power;
}

// In the place behind the whole screen.
Ref<HeroViewFor4Hero> ArenaBattlePageUi::FindFigures() const
{
    const Ref<UiCtrl> screen = GetParentUi();
    // The screen, its backdrop and the backdrop's world may each be absent; the page then does
    // without the figures.
    const Ref<WorldBackdrop> place = screen ? screen->GetObject().FindDown<WorldBackdrop>(true) : nullptr;
    return place && place->GetWorld() ? place->GetWorld()->FindDown<HeroViewFor4Hero>(true) : nullptr;
}

void ArenaBattlePageUi::OnUpdateDefenceParties()
{
    IArenaDataManager::Get().RefreshMyParty();
    // One copy serves the thumbs, the figures and the defence power, so the three agree.
    const Party party = *IPartyManager::Get().GetParty(CharacterPartyType::ArenaDefense);
    partyThumbs::Show(_HeroThumbs, party);
    if (const Ref<HeroViewFor4Hero> figures = FindFigures())
        for (size_t slot = 0; slot < party.charNos.size(); slot++) {
            // A place without a hero is still written, with -1 and no costume, so that no earlier
            // hero stays in it.
            const auto hero = ICharacterManager::Get().FindCharacter(party.charNos[slot]);
            figures->SetCharId(int(slot), hero ? hero->charId : -1, hero ? CharacterUtil::FindCostumeItemDef(*hero) : nullptr);
        }
    _attackPartyPower = GetPower(*IPartyManager::Get().GetParty(CharacterPartyType::ArenaOffense));
    _attackPower->SetText(I18N::Number(_attackPartyPower));
    _defensePower->SetText(I18N::Number(GetPower(party)));
}

void ArenaBattlePageUi::OpenPartySetting(int partyType, std::shared_ptr<BattleContext> ctx)
{
    GoTo(PartySettingUiParam{.targetPartyType = partyType, .battleCtx = std::move(ctx)});    // back here it refreshes
}

void ArenaBattlePageUi::OnClickDefencePartySetting()
{
    OpenPartySetting(CharacterPartyType::ArenaDefense, std::make_shared<BattleContext>());
}

// ---- Fights ----

void ArenaBattlePageUi::OnClickBattle(int row)
{
    // The cast turns a negative row into a huge number, so one comparison turns away -1 as well as
    // a row past the end.
    if (size_t(row) >= _opponents.size())
        return;
    // Entries are checked before the defence party: with none left the player is offered a
    // purchase and hears nothing yet of an empty defence.
    if (IArenaDataManager::Get().GetEnterActiveCount() < 1)
        return AskForEntry();
    if (IPartyManager::Get().GetParty(CharacterPartyType::ArenaDefense)->GetValidCharCnt() == 0)
        return talk::Toast(Tr("방어덱_없음_경고"));
    constexpr int arenaStage = 1000100;
    const ArenaUserData& opponent = _opponents[size_t(row)];
    const auto arena = std::make_shared<ArenaBattleCtx>();
    // The fight gets its own copy, since a refresh replaces _opponents.
    arena->userData = std::make_shared<const ArenaUserData>(opponent);
    arena->enemyUid = opponent.uid;
    arena->enemyName = opponent.playerName;
    arena->enemyRanking = opponent.ranking;
    arena->customEnemy = {std::make_shared<BattlePlayerInfo>()};    // the party screen asks for his heroes
    const auto ctx = std::make_shared<BattleContext>(arenaStage);
    ctx->arenaCtx = arena;
    OpenPartySetting(CharacterPartyType::ArenaOffense, ctx);
}

void ArenaBattlePageUi::OnClickInfo(int row)
{
    if (size_t(row) < _opponents.size())
        Open(UserInfoPopupUiParam{._userdata = _opponents[size_t(row)]});
}

// ---- What gems buy ----

bool ArenaBattlePageUi::CanPay(int gems) const
{
    // Having exactly enough suffices. A shortfall opens the ruby shop at once, so ask only when
    // the player has chosen to pay.
    if (IPlayerManager::Get().GetPlayerData().ruby >= gems)
        return true;
    IScreens::Get().GotoRubyShop();
    return false;
}

void ArenaBattlePageUi::OnUseCount() { AskForEntry(); }

void ArenaBattlePageUi::AskForEntry()
{
    const int price = NetChargeArenaEnergy::GetPrice();
    // The price is captured, so the sum offered and the sum checked after Ok are the same. The
    // gems are checked only then, and without enough of them nothing is sent.
    Open(PurchaseArenaPntParam{.srcCnt = price}, [this, price](const UiResult& result) {
        if (result.btId == ButtonId::Ok && CanPay(price))
            talk::Send(*this, NetChargeArenaEnergy(), [this](const DefaultResult&) { SetNeedRefresh(); });
    });
}

void ArenaBattlePageUi::OnClickRefreshMatching()
{
    // IsWaiting comes first, so a second tap during a request neither sends again nor opens the
    // shop.
    if (!IsWaiting() && CanPay(GetRenewPrice()))
        talk::Send(*this, NetGetArenaStatusReNew(), [this](const GetArenaStatusResult&) { SetNeedRefresh(); });
}

// ---- Clocks ----

void ArenaBattlePageUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every100ms)
        return;
    UpdateEntries();
    UpdateSeason();
}

void ArenaBattlePageUi::UpdateEntries()
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    const IntTimed* const held = fees ? fees->GetIntTimed(EntranceFeeType::Arena) : nullptr;
    const int max = IArenaDataManager::Get().GetEnterActiveMaxCount();
    const int64_t step = IPlayerManager::Get().GetServerStatus().stamina4IncTime;
    IntTimed entries = held ? *held : IntTimed();
    TimeLeft left;
    // With the entries full or a step of 0 there is nothing to reckon, and left keeps its default.
    if (entries.now < max && step != 0)
        entries = TimeStepPntUtil::GetNormalized(entries, max, step, 0, &left);
    // Judged after GetNormalized, which may have filled the count: 4 of 5 raised to 5 hides the
    // countdown and, unless contentsUnlock is set, disables the plus button.
    const bool canGrow = entries.now < max;
    _EnterActiveCountValue->SetText(Format("{0} / {1}", entries.now, max));
    _arenaPointRemineTimeLb->SetText(
        step > 0 && canGrow ? "[cccccc]" + DateUtil::FormatTimeLeft_HMMSS(left.toNextPnt, false) : "");
    _ArenaPointPlusBt->SetButtonEnabled(canGrow || DeveloperConfig::Get().misc.contentsUnlock);
}

void ArenaBattlePageUi::UpdateSeason()
{
    const ArenaSeason::Clock season = ArenaSeason::Get(ClockManager::TimestampToServerDateTime(ClockManager::serverTime()));
    // A closed season shows the notice alone, and an open one shows its clock only when the time
    // left is known.
    _noticeMsg->SetActive(season.isClosed);
    _season->SetActive(!season.isClosed && season.left);
    // The labels keep their old text here, but _season was hidden just above.
    if (!season.left)
        return;
    const TimeSpan left = *season.left;
    _arenaSeasonDayLb->SetText(std::to_string(left.GetDays()));
    // Two digits each: 3 hours, 4 minutes and 5 seconds show as 03:04:05, with the days in a label
    // of their own.
    _arenaSeasonTimeLb->SetText(Format("{0:00}:{1:00}:{2:00}", left.GetHours(), left.GetMinutes(), left.GetSeconds()));
}
