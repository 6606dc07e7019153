/*
 * Drives two popups: one puts a hero of the player into a slot, the other helps the heroes of
 * another member. The first keeps the picked hero in _selectedCharNo, sends a registration or a
 * change depending on whether the slot is taken, and closes on success. The second fills its
 * places once from its parameter; later refreshes touch only the counters and buttons, and Help
 * updates the one place that it concerns.
 */
#include "View/GUI/Guild/GuildTrainingPopups.h"

#include "DB/I18N.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewFor4Hero.h"

#include <algorithm>

COMPONENT(HeroSelectPopupEntryUi)
COMPONENT(GuildTrainingSelectHeroPopupUi)
COMPONENT(GuildTrainingOtherUserHeroPopupUi)

// ---- Who trains ----

void HeroSelectPopupEntryUi::UpdateWith(const std::shared_ptr<Character>& hero, bool isSelected, bool isTraining)
{
    _heroThumb->UpdateWith(hero);
    // The row handles the click, so the thumbnail must not take the touch.
    _heroThumb->EnableTouch(false);
    _selectedFrame->SetActive(isSelected);
    _trainingFrame->SetActive(isTraining);
}

void GuildTrainingSelectHeroPopupUi::OnInit()
{
    // 0 stands for no choice, and OnClick_Training sends nothing until a hero is picked.
    _selectedCharNo = 0;
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

// Gives 0 for an index out of range, an unset slot and an empty one alike, so callers can treat 0
// as free.
int64_t GuildTrainingSelectHeroPopupUi::GetTrainee(int slot)
{
    const auto& slots = IGuildManager::Get().GetTrainingCenterInfo().slotInfo;
    return slot >= 0 && size_t(slot) < slots.size() && slots[size_t(slot)] ? slots[size_t(slot)]->characterId : 0;
}

bool GuildTrainingSelectHeroPopupUi::IsTrainingHero(int64_t charNo)
{
    return std::ranges::any_of(IGuildManager::Get().GetTrainingCenterInfo().slotInfo,
        [charNo](const auto& slot) { return slot && slot->characterId == charNo; });
}

void GuildTrainingSelectHeroPopupUi::OnRefresh(int)
{
    const ICharacterManager::Heroes heroes = ICharacterManager::Get().GetCharactersSorted();
    listView->Rows<HeroSelectPopupEntryUi>(
        heroes,
        [this](HeroSelectPopupEntryUi& cell, const std::shared_ptr<Character>& hero) {
            cell.UpdateWith(hero, hero->charNo == _selectedCharNo, IsTrainingHero(hero->charNo));
        },
        [this, heroes](HeroSelectPopupEntryUi&, int index) {
            // The index belongs to the list captured when the rows were built, so it still fits if
            // the manager's order changes later.
            const int64_t charNo = heroes.at(size_t(index))->charNo;
            // A hero who trains in any slot, this one included, can't be picked.
            if (IsTrainingHero(charNo))
                return;
            _selectedCharNo = charNo;
            // Redrawing the rows is enough, because they compare each hero with _selectedCharNo
            // when they are filled.
            listView->Refresh();
        });
}

void GuildTrainingSelectHeroPopupUi::OnClick_Training()
{
    const int slot = _uiParam->slotIdx;
    // The last check matters when the guild data changed after the choice and the picked hero is
    // already in this slot.
    if (_selectedCharNo == 0 || IsWaiting() || GetTrainee(slot) == _selectedCharNo)
        return;
    const auto close = [this](const TrainingCenterRegCharacterResult&) { Close(); };
    // A taken slot needs the change command and a free one the registration; the slot is looked up
    // at the click, not when the popup opened.
    if (GetTrainee(slot))
        talk::Send(*this, NetChangeHeroTraining(slot, _selectedCharNo), close);
    else
        talk::Send(*this, NetRegHeroTraining(slot, _selectedCharNo), close);
}

// ---- Another member's room ----

void GuildTrainingOtherUserHeroPopupUi::OnTest()
{
    // The third sample hero has the owner's level 30, which UpdateExperience treats as full.
    TrainingOtherUserHeroParam param{.guildMemberID = 1, .guildMemberLv = 30};
    for (int i = 0; i < 3; i++)
        param.characterList.push_back(
            {.slotNum = i, .characterId = i + 1, .sheetId = 220010 + i * 10, .cur_level = 28 + i, .cur_experience = 900});
    SetUiParam(std::move(param));
}

void GuildTrainingOtherUserHeroPopupUi::OnInit()
{
    const Ref<HeroViewFor4Hero> heroView =
        BackdropManager::BindHeroes(*this, "GuildTrainingOtherUserBackDrop", _viewportTopLeft, _viewportBottomRight);
    const auto& heroes = _uiParam->characterList;
    for (size_t i = 0; i < _heroEntries.size(); i++) {
        // With 2 heroes, places 0 and 1 are filled and the others hidden. Heroes beyond the number
        // of places are not shown.
        _heroEntries[i]->SetActive(i < heroes.size());
        heroView->SetCharId(int(i), i < heroes.size() ? heroes[i].sheetId : -1);
        if (i >= heroes.size())
            continue;
        _heroEntries[i]->ShowOther(heroes[i], _uiParam->guildMemberLv);
        _heroEntries[i]->_trainingBtn->SetClickHandler([this, i] { Help(i); });
    }
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildTrainingOtherUserHeroPopupUi::OnRefresh(int)
{
    _helpSendCount->SetText(GuildUtil::GetTrainingHelpSendCount());
    _helpRecvCount->SetText(GuildUtil::GetTrainingHelpRecvCount());
    // The count belongs to the player and not to a hero, so at 0 all buttons are disabled
    // together.
    for (const Ref<GuildTraningHeroEntryUi>& entry : _heroEntries)
        entry->_trainingBtn->SetButtonEnabled(IGuildManager::Get().GetTrainingCenterInfo().helpSendCount >= 1);
}

std::optional<DashboardModification> GuildTrainingOtherUserHeroPopupUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("왕국"), .layout = DashboardLayoutType::Inventory};
}

// The server wants the place in the list that it sent, not the slot. Who can't be helped any more just stays as he is.
void GuildTrainingOtherUserHeroPopupUi::Help(size_t place)
{
    // One request at a time, so a double click doesn't send the same help twice.
    if (IsWaiting())
        return;
    talk::Send(
        *this, NetGuildTrainingHelp(_uiParam->guildMemberID, int(place), _uiParam->characterList[place].characterId),
        [this, place](const TrainingCenterHelpExpResult& result) {
            // Written straight to the place, because OnRefresh doesn't redraw heroes. The list in
            // the parameter keeps its old level and experience.
            _heroEntries[place]->UpdateExperience(_uiParam->guildMemberLv, result.cur_level, result.cur_experience);
        },
        [](const NetError&) { return NetErrorResult::Discard; });
}
