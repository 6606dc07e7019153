/*
 * Keeps the inhabitant with the top quest in step with the quests, by looking again each frame. He
 * is loaded when there is a quest to show, updated while he stands there, and hidden during
 * dialogs or when the tutorial asks for it.
 */
#include "View/GUI/TerritoryQuest/TerritoryQuestNpcPlace.h"

#include "DB/BuildingQuestDB.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/TerritoryQuest/TerritoryQuestNpcUiCtrl.h"
#include "View/SceneManagers/NpcDialogManager.h"

COMPONENT(TerritoryQuestNpcPlace)

void TerritoryQuestNpcPlace::OnDestroyed()
{
    // Another place may have filled the port since; it must not be emptied then.
    if (&Get() == this)
        Fill(nullptr);
}

void TerritoryQuestNpcPlace::AcceptQuestAndShowPopupUi(const Quest& quest)
{
    TerritoryQuestNpcUiCtrl::AcceptQuestAndShowPopupUi(quest);
}

void TerritoryQuestNpcPlace::TryAutoClickOnTerritoryQuestNpcUi()
{
    // Brings him up to date first, so that the click can also work before the next frame.
    LoadOrUpdateTerritoryQuestNpcUi();
    if (_npc)
        _npc->OnClickNpc();
}

static bool IsHidden()
{
    return ITutorialManager::Get().IsNeedHidingTerritoryQuestNpcUi()
        || (NpcDialogManager::Instance && NpcDialogManager::Get().IsDialogPlaying());
}

void TerritoryQuestNpcPlace::LoadOrUpdateTerritoryQuestNpcUi()
{
    const auto quest = ITerritoryQuestsManager::Get().GetTopQuest();
    const BuildingQuestDef* def = quest ? BuildingQuestDB::Get().FindDef(quest->sheetId) : nullptr;
    const bool isHere = def && !IsHidden();
    // One that is about to be destroyed counts as gone, and a new one is loaded in his stead.
    const bool isOpen = _npc && _npc->GetUiState() != UiState::WillDestroy;
    if (isOpen)
        _npc->SetActive(isHere);
    // Hiding was done above, so it still works while the quest's popup is open; loading and
    // updating wait until that is closed.
    if (!isHere || GuiManager::Get().FindUi(UiId::TerritoryQuestPopUpUi))
        return;
    const TerritoryQuestNpcUiParam param{
        .npcName = def->npcNameId, .texture = def->npcTx, .questId = def->id, .state = quest->state};
    if (isOpen)
        return _npc->Update(param);
    const Ref<UiCtrl> ui = GuiManager::Get().LoadChildUi(GetObject().FindUp<UiCtrl>(), TerritoryQuestNpcUiParam::screen, param);
    _npc = dynamic_cast<TerritoryQuestNpcUiCtrl*>(ui.Get());
    if (ui)
        ui->GetObject().SetParent(&GetObject());
}
