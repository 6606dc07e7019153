/*
 * Shows the quest giver, with a model and a mark for the state of his quest, and takes the player
 * from a click through the dialog to the quest's popup. New parameters and quest changes both end
 * in a refresh, which redraws name, model and mark. After a click he closes first, so the steps
 * that follow are static and work on the quest rather than on this window.
 */
#include "View/GUI/TerritoryQuest/TerritoryQuestNpcUiCtrl.h"

#include "DB/BuildingQuestDB.h"
#include "DB/I18N.h"
#include "Engine/Data/Assets.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Protocol/HomeCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/SceneManagers/NpcDialogManager.h"

COMPONENT(TerritoryQuestNpcUiCtrl)

static constexpr int modelAbovePanel = 50;     // in the order of drawing
static constexpr float wayIn = 500;            // units from the left while he fades in
static constexpr float seenFromAbove = -14;    // degrees, as everybody else on the square

void TerritoryQuestNpcUiCtrl::OnTest()
{
    SetUiParam(TerritoryQuestNpcUiParam{.npcName = "Hale", .texture = "Hale", .questId = 810001, .state = QuestState::NEW});
}

void TerritoryQuestNpcUiCtrl::OnInit()
{
    _panel = GetObject().Get<UIPanel>();
    Listen(LogicEvents::onTerritoryQuestModified, [this] { OnQuestsChanged(); });
    OnRefresh(-1);
}

// ---- What he looks like ----

void TerritoryQuestNpcUiCtrl::OnRefresh(int)
{
    _npcName->SetText(_uiParam->npcName);
    UpdateModel();
    UpdateButtonState();
}

void TerritoryQuestNpcUiCtrl::UpdateModel()
{
    // A refresh for a mere change of state ends here and keeps the model; it is built anew only
    // for another name.
    if (std::exchange(_dollResName, _uiParam->texture) == _uiParam->texture)
        return;
    if (_dollModel)
        world::Destroy(&_dollModel->GetObject());
    const std::string path = ResourcesPath::dialogDollModelRootDir + _uiParam->texture;
    // A character without a model of his own appears as NPC_Guide.
    const Ref<Object> made = QvUtil::InstantiatePrefab(
        assets::Exists(path) ? path : ResourcesPath::dialogDollModelRootDir + "NPC_Guide", _dollPivot, true);
    _dollModel = made ? made->Get<DollModel>() : nullptr;
    if (made) {
        made->SetLocalScale({_dollScale, _dollScale, _dollScale});
        made->SetLocalRotation(Quat::Euler({seenFromAbove, 0, 0}));
    }
    // Follows the panel's own place in the drawing order, so he stays in front of it wherever the
    // panel is.
    if (_dollModel && _panel)
        _dollModel->SetRenderQueue(_panel->GetRenderQueue() + modelAbovePanel);
}

void TerritoryQuestNpcUiCtrl::Update(const TerritoryQuestNpcUiParam& param)
{
    // The home calls this every frame; without the comparison there would be a refresh every
    // frame, too.
    if (param == *_uiParam)
        return;
    *_uiParam = param;
    SetNeedRefresh();
}

void TerritoryQuestNpcUiCtrl::UpdateButtonState()
{
    _blueExclamationMarkBt->SetActive(_uiParam->state == QuestState::NEW);
    _greyQuestionMarkBt->SetActive(_uiParam->state == QuestState::GOING);
    _yellowQuestionMarkBt->SetActive(_uiParam->state == QuestState::RESOLVED);
}

void TerritoryQuestNpcUiCtrl::OnUpdate()
{
    // Tied to the panel's alpha: at 0 he stands at -500, at 0.5 at -250, and at 1 in his place.
    if (_dollModel && _panel)
        _dollModel->GetObject().SetLocalPosition({-wayIn * (1 - _panel->GetAlpha()), 0, 0});
}

void TerritoryQuestNpcUiCtrl::OnQuestsChanged()
{
    // If the quest is no longer found, the last known state stays.
    if (const auto quest = ITerritoryQuestsManager::Get().FindQuest(_uiParam->questId))
        _uiParam->state = quest->state;
    SetNeedRefresh();
}

// ---- The quest ----

void TerritoryQuestNpcUiCtrl::OnClickNpc()
{
    const int state = _uiParam->state;
    if (state == QuestState::GOING) {
        Close();
        if (auto popup = QuestUtil::GetTerritoryQuestPopUpUiParam())
            GuiManager::Get().ShowPopup(std::move(*popup));
        return;
    }
    // In any other state the click does nothing and he stays.
    if (state != QuestState::NEW && state != QuestState::RESOLVED)
        return;
    Close();
    // Asked for again, since the top quest may not be the one he was shown with; its own state
    // picks the lines below.
    const auto quest = ITerritoryQuestsManager::Get().GetTopQuest();
    const BuildingQuestDef* def = quest ? BuildingQuestDB::Get().FindDef(quest->sheetId) : nullptr;
    if (!def)
        return;
    // Holds the quest itself and not this window, which is closed by the time the dialog ends.
    // Skipping leads to the same step as listening to the end.
    const auto accept = [quest] { AcceptQuestAndShowPopupUi(*quest); };
    const auto& lines = quest->state == QuestState::RESOLVED ? def->npcDialogueId1 : def->npcDialogueId0;
    NpcDialogManager::Get().StartDialog(CommonDialogType::TerritoryQuest, lines.value_or(std::vector<int>()),
        {.showSkipBt = true, .onDialogEnd = accept, .onSkipBt = accept});
}

void TerritoryQuestNpcUiCtrl::AcceptQuestAndShowPopupUi(const Quest& quest)
{
    // A new quest has to be accepted by the server before its popup is shown; a resolved one needs
    // no request here. Other states do nothing.
    if (quest.state == QuestState::NEW)
        NetSend(NetBuildingQuestAcceptor(quest.sheetId), [](const DefaultResult&) { ShowPopup(true); });
    else if (quest.state == QuestState::RESOLVED)
        ShowPopup(false);
}

// What was asked for may have been done before: then the player sees the quest first, and learns that it is done.
void TerritoryQuestNpcUiCtrl::ShowPopup(bool hasJustBegun)
{
    auto param = QuestUtil::GetTerritoryQuestPopUpUiParam();
    if (!param)
        return;
    // Shown as GOING, the popup's button closes it instead of claiming the reward, and
    // neverShortcut keeps it from leading the player to a task that is already done. The toast
    // follows when the popup gives its result.
    const bool wasDoneBefore = hasJustBegun && param->questState == QuestState::RESOLVED;
    if (wasDoneBefore) {
        param->questState = QuestState::GOING;
        param->neverShortcut = true;
    }
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(std::move(*param));
    if (popup && wasDoneBefore)
        popup->SetResultCb([] { talk::Toast(Tr("퀘스트가_이미_완료되었습니다"), 1.5f); });
}
