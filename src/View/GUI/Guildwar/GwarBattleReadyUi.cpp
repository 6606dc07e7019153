/*
 * Presents the two parties of a fight for a spot for a moment, then closes by itself. OnInit fills
 * the player's side from the party, player and guild managers, and the other side from the battle
 * context in _uiParam. Both turn their heroes into the same plain Hero list, which Side::Show
 * draws, so own and foreign characters need no separate drawing.
 */
#include "View/GUI/Guildwar/GwarBattleReadyUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Hero/BattleHeroes.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/OfflineOpponents.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GwarBattleReadyUi)

void GwarBattleReadyUi::OnTest()
{
    const auto war = std::make_shared<GuildwarBattleCtx>();
    // This copy shares the object with the list, so what is set on it below also reaches the
    // context.
    const auto enemy = war->customEnemies.emplace_back(std::make_shared<BattlePlayerInfo>());
    enemy->InitWith(BattleHeroes(), *OfflineOpponents::GetArmed(OfflineOpponents::FindAt(100)));
    enemy->playerName = Tr("플레이어이름");
    enemy->guildName = Tr("왕국이름");
    war->customEnemyTeamIdx = 1;
    *_uiParam = {.guildwarCtx = war};
}

void GwarBattleReadyUi::OnInit()
{
    constexpr float seconds = 1;    // both sides have come in by then
    ShowMySide();
    ShowOtherSide();
    routines::After(this, seconds, [this] { Close(); });
}

void GwarBattleReadyUi::Side::Show(const std::vector<Hero>& heroes, int teamIdx)
{
    const GuildwarSettings& settings = GuildwarSettings::Get();
    // A negative team index stands for a side without a team and takes the neutral colour; it must
    // not reach the list of colours.
    _backFrameSp->SetColor(teamIdx < 0 ? settings.nonTeamColor.flag : EntryOrFirst(settings.teamColors, teamIdx).flag);
    for (size_t i = 0; i < _HeroThumbs.size(); i++) {
        // A place past the end of the list, or a hero without a definition, hides its thumb.
        const CharacterDef* def = i < heroes.size() ? CharacterDB::Get().FindDef(heroes[i].charId) : nullptr;
        _HeroThumbs[i]->SetActive(def != nullptr);
        if (!def)
            continue;
        _HeroThumbs[i]->UpdateWith(def, {.lv = heroes[i].lv, .grade = heroes[i].grade});
        _HeroThumbs[i]->ShowLeaderMark(heroes[i].isLeader);
        // The portrait is that of the hero in the first place, whether or not he is the leader.
        if (i == 0)
            TextureLoader::Load(*_Portrait, ResourcesPath::portraitRootDir + def->portrait);
    }
}

void GwarBattleReadyUi::ShowMySide()
{
    const auto party = IPartyManager::Get().GetParty(CharacterPartyType::GuildWar);
    std::vector<Hero> heroes;
    // An id of 0 and an id that is not found both add an empty Hero. Skipping them would move the
    // later heroes to other places, and the first place also decides the portrait.
    for (const int64_t charNo : party->charNos)
        if (const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr)
            heroes.push_back({hero->charId, hero->lv, hero->grade, charNo == party->leaderNo});
        else
            heroes.push_back({});    // his place stays free
    // A team index of -1 becomes 0, so the own side is drawn in a team's colour.
    _mine.Show(heroes, std::max(0, IGuildwarManager::Get().GetMyTeamIdx()));
    _mine._Name->SetText(PlayerText::ToPlain(IPlayerManager::Get().GetPlayerData().name));
    _mine._GuildName->SetText(PlayerText::ToPlain(IGuildManager::Get().guildName()));
}

void GwarBattleReadyUi::ShowOtherSide()
{
    const auto& war = _uiParam->guildwarCtx;
    // Only the first enemy is shown. Without a context or an enemy the other side stays as the
    // layout has it.
    const auto enemy = war && !war->customEnemies.empty() ? war->customEnemies.front() : nullptr;
    if (!enemy)
        return;
    std::vector<Hero> heroes;
    // Empty entries keep their place as on the own side. The false means that no enemy is marked
    // as leader.
    for (const auto& hero : enemy->chars)
        heroes.push_back(hero ? Hero{hero->charId, hero->lv, hero->grade, false} : Hero{});
    _other.Show(heroes, war->customEnemyTeamIdx);
    _other._Name->SetText(PlayerText::ToPlain(enemy->playerName));
    _other._GuildName->SetText(PlayerText::ToPlain(enemy->guildName));
}
