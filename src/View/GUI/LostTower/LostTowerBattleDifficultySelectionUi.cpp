/*
 * Offers the enemy parties of a floor, one for each difficulty, and closes with the difficulty
 * that was chosen. OnInit hands each party to an entry, which shows its leader, its power and the
 * reward that comes next. Entering leaves the power with ILostTowerManager and then calls back to
 * close the screen. The button for a fast victory takes another way: it sends the start and the
 * end of the battle itself and closes the screen without a choice.
 */
#include "View/GUI/LostTower/LostTowerBattleDifficultySelectionUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/LostTowerDB.h"
#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IPartyManager.h"
#include "View/GUI/Base/GuiManager.h"

COMPONENT(LostTowerBattleDifficultySelEntryUi)
COMPONENT(LostTowerBattleDifficultySelectionUi)

// ---- A party ----

// They stand on the floor before the party.
static int GetPowerForMonsters()
{
    // An unknown floor or stage gives 0, so that the power of the party alone decides in Setup.
    const LostTowerDef* floor = LostTowerDB::Get().FindDef(ILostTowerManager::Get().GetLostTowerStatus()->curFloor);
    const StageDef* stage = floor ? StageDB::Get().FindDef(floor->stage) : nullptr;
    return stage ? stage->reqPower : 0;
}

void LostTowerBattleDifficultySelEntryUi::Setup(
    const LostTowerEnemy& enemy, StageDifficultyType difficulty, LostTowerFloorAction next, OnClick onClick)
{
    _enemy = enemy;
    _difficultyType = difficulty;
    _onClick = std::move(onClick);
    // The first of the party stands for all of it and gives the face and the name.
    const int heroId = enemy.party.empty() ? 0 : enemy.party.front().charId;
    _difficulty->SetText(StageDificultyTypeName::GetTypeString(difficulty));
    // The settings need a color for every difficulty in use, as at() throws when one is missing.
    backFrameSp->SetColor(ViewSettings::Get().lostTower.difficultyColors.at(size_t(difficulty)));
    _userThumbUi->Setup(heroId, enemy.lv, true);
    _userThumbUi->OnClickAction = [this] { OnClickEnemyInfo(); };
    _npcName->SetText(CharacterDB::Get().GetDef(heroId).Name());
    // The stronger of the two counts: a party of 8000 behind monsters of 9500 shows 9500. The
    // value is kept for OnClickEnter.
    _power = std::max(ILostTowerManager::CalcNpcPartyPower(enemy), GetPowerForMonsters());
    _npcPower->SetText(I18N::Number(_power));
    _fastVictoryBt->SetActive(DeveloperConfig::Get().misc.useFastVictory);
    ShowReward(next);
}

void LostTowerBattleDifficultySelEntryUi::ShowReward(LostTowerFloorAction next)
{
    const bool isTreasure = next == LostTowerFloorAction::Treasure;
    // Any action but Treasure reads the buff amounts, even None, for which the label stays hidden.
    const std::vector<int>& amounts = isTreasure ? MiscDB::Get().LostTowerGoldKeys() : MiscDB::Get().LostTowerPlusBuff();
    const size_t difficulty = size_t(_difficultyType);
    // The reward waits on the floor after this one: on floor 9 it is floor 10 that decides which
    // box is shown.
    const int nextFloor = ILostTowerManager::Get().GetLostTowerStatus()->curFloor + 1;
    _treasureRewardSp->SetActive(isTreasure);
    _treasureRewardSp->SetSpriteName(
        LostTowerUtil::IsTenthFloor(nextFloor) ? "Reward_Box_Gold_Close" : "Reward_Box_Silver_Close");
    _buffRewardSp->SetActive(next == LostTowerFloorAction::Buff);
    // A difficulty beyond the end of the amounts shows no label instead of reading past them. An
    // amount of 2 reads x2 for keys and +2% for a buff.
    _rewardLb->SetActive(next != LostTowerFloorAction::None && difficulty < amounts.size());
    if (difficulty < amounts.size())
        _rewardLb->SetText(Format(isTreasure ? "x{0}" : "+{0}%", amounts[difficulty]));
}

void LostTowerBattleDifficultySelEntryUi::OnClickEnter()
{
    // Stored before the callback, which closes the screen.
    ILostTowerManager::Get().currentEnemiesPower = _power;
    _onClick(_difficultyType);
}

void LostTowerBattleDifficultySelEntryUi::OnClickEnemyInfo()
{
    GuiManager::Get().ShowPopup(LostTowerPopupUiParam{._enemy = _enemy});
}

void LostTowerBattleDifficultySelEntryUi::OnClickFastVictory()
{
    // A copy, because the answer arrives later and the heroes reported then must be those that
    // were sent.
    const Party party = *IPartyManager::Get().GetParty(CharacterPartyType::LostTower);
    NetSend(NetEnterLostTowerBattle(_difficultyType, party), [party](const EnterLostTowerResult&) {
        constexpr int full = 10000, secondsLeft = 30;
        std::vector<LostTowerCharInfo> heroes;
        // Every hero is reported with full hp and mp, as no battle has been fought.
        for (const int64_t charNo : party.charNos)
            heroes.push_back({{.charNo = charNo, .hp = full, .mp = full}});
        // Sent only from within the answer to the first request, so the battle has been entered
        // before it is ended.
        NetSend(NetExitLostTowerBattle(VictoryType::Win, heroes, std::vector<LostTowerCharInfo>(4), secondsLeft, nullptr),
            [](const ExitLostTowerResult&) {
                // Looked up by its id and not captured, since the screen may be gone when the
                // answer comes. It closes with Close, not Ok, so that the result does not pass for
                // a chosen difficulty.
                if (const Ref<UiCtrl> popup = GuiManager::Get().FindUi(UiId::LostTowerBattleDifficultySelectionUi))
                    popup->Close(LostTowerBattleDifficultySelectionUiResult{{ButtonId::Close}});
            });
    });
}

// ---- The three of them ----

void LostTowerBattleDifficultySelectionUi::OnTest()
{
    LostTowerBattleDifficultySelectionUiParam sample{.NextFloorAction = LostTowerFloorAction::Treasure};
    // The ids also give rising samples: 110011 makes level 7 and power 2200, 240015 makes level 35
    // and power 4800.
    for (int heroId : {110011, 210013, 240015}) {
        LostTowerCharacter hero;
        hero.charId = heroId;
        hero.power = heroId / 50;
        sample.Enemies.push_back({.lv = heroId % 10 * 7, .party = std::vector(4, hero)});
    }
    SetUiParam(std::move(sample));
}

void LostTowerBattleDifficultySelectionUi::OnInit()
{
    for (size_t i = 0; i < _selEntryUis.size(); i++) {
        // A party's place in Enemies is its difficulty, so the order of the list matters. Entries
        // without a party are hidden.
        const bool hasEnemy = i < _uiParam->Enemies.size();
        _selEntryUis[i]->SetActive(hasEnemy);
        if (hasEnemy)
            _selEntryUis[i]->Setup(
                _uiParam->Enemies[i], StageDifficultyType(i), _uiParam->NextFloorAction, [this](StageDifficultyType difficulty) {
                    Close(LostTowerBattleDifficultySelectionUiResult{{ButtonId::Ok}, difficulty});
                });
    }
}

std::optional<DashboardModification> LostTowerBattleDifficultySelectionUi::OnModifyDashboard()
{
    return DashboardModification{.layout = DashboardLayoutType::TitleOnly};
}
