/*
 * Fills and folds a ticker that shows the looting goal in progress or, failing that, a territory
 * quest. CheckAndStart makes the choice and remembers its arguments, so that the quest event can
 * repeat it with the same ones. Each of the two setup methods fills one of _lootingCtx and _quest
 * and empties the other, and the click handlers read these to decide where a touch leads. In
 * battle, _isBattleUi stops the touches that would lead elsewhere, while folding still works.
 */
#include "View/GUI/Battle/BattleQuestTickerUi.h"

#include "DB/BuildingQuestDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/Format.h"
#include "Logic/LogicEvents.h"
#include "Ports/IItemManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IShortcutManager.h"
#include "Ports/ITerritoryQuestNpc.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Util/TextureLoader.h"

COMPONENT(BattleQuestTickerUi)

void BattleQuestTickerUi::OnCreated()
{
    _tweenPos->SetFactor(1);
    LogicEvents::onTerritoryQuestModified.Add<&BattleQuestTickerUi::OnTerritoryQuestModified>(this);
}

void BattleQuestTickerUi::OnDestroyed()
{
    // Has to mirror OnCreated: the event is static and would otherwise still hold this component
    // after its end.
    LogicEvents::onTerritoryQuestModified.Remove<&BattleQuestTickerUi::OnTerritoryQuestModified>(this);
}

// ---- What it shows ----

static std::optional<QuestUtil::TerritoryQuest> FindQuest()
{
    // Quests in a negative state are passed over. One without a definition counts as none, so that
    // callers can use def unchecked.
    const auto quest = ITerritoryQuestsManager::Get().FindQuest([](const Quest& quest) { return quest.state >= 0; });
    const BuildingQuestDef* def = quest ? BuildingQuestDB::Get().FindDef(quest->sheetId) : nullptr;
    return def ? std::optional(QuestUtil::TerritoryQuest{quest, def}) : std::nullopt;
}

static bool WaitsForNpc(const Quest& quest) { return quest.state == QuestState::NEW || quest.state == QuestState::RESOLVED; }

void BattleQuestTickerUi::CheckAndStart(StageType stageType, bool isBattleUi)
{
    _stageType = stageType;
    _isBattleUi = isBattleUi;
    const bool isWanted = stageType == StageType::Normal || stageType == StageType::Boss;
    // Looting wins over the quest: with a looting context at hand, no quest is looked up.
    if (isWanted && LootingProgressStatus::_ctx) {
        SetActive(true);
        return SetupWithItemLooting(*LootingProgressStatus::_ctx);
    }
    const auto quest = isWanted ? FindQuest() : std::nullopt;
    // A NEW quest stays hidden in battle, but shows on the maps, together with the button that
    // leads to its NPC.
    const bool isShown = quest && (!isBattleUi || quest->quest->state != QuestState::NEW);
    SetActive(isShown);
    if (isShown)
        SetupWithBuildingQuest(*quest);
}

void BattleQuestTickerUi::SetupWithItemLooting(const LootingProgressCtx& looting)
{
    _lootingCtx = looting;
    _quest = nullptr;
    _questStateIcon->SetEnabled(false);
    _questNpcTex->SetEnabled(false);
    _goBt->SetActive(false);
    if (looting.type == LootingProgressCtx::Type::Item) {
        const int goal = looting.goalCnt, held = IItemManager::Get().GetItemQuantity(looting.itemId);
        const bool isReached = held >= goal;
        _title->SetText(Tr("수집중") + " [" + ItemDB::GetLocalizedItemName(looting.itemId) + "]");
        // With a goal of 5 and 3 held this reads 3/5 in red, and from 5 held on it turns green. A
        // goal of 0 means that there is no target: the text gives just the quantity, and the red
        // mark stays off.
        _desc->SetText(goal ? Format("[{0}]{1}/{2}[-]", isReached ? "00ff00" : "ff0000", held, goal)
                            : Tr("보유_수량") + Format(" [00ff00]{0}[-]", held));
        _redMark->SetActive(goal > 0 && isReached);
    }
    constexpr float leftForLooting = 56;
    PlaceTexts(leftForLooting);
}

void BattleQuestTickerUi::SetupWithBuildingQuest(const QuestUtil::TerritoryQuest& quest)
{
    static constexpr const char* stateIcons[] = {"Icon_HomeQuest01", "Icon_HomeQuest02", "", "Icon_HomeQuest03", ""};
    _lootingCtx.reset();
    _quest = quest.quest;
    const int state = _quest->state;
    if (state == QuestState::NEW) {
        _title->SetText("");
        _desc->SetText(Format("[00ffff]{0} {1}", Tr("퀘스트"), quest.def->seq));
    } else {
        // Progress comes from the first goal alone. A quest without goals falls back to a default
        // QuestGoal, so that the description can still be formatted.
        const QuestGoal goal = _quest->goals.empty() ? QuestGoal() : _quest->goals.front();
        const bool isDone = state == QuestState::RESOLVED || state == QuestState::DONE;
        _title->SetText(quest.def->title);
        _desc->SetText(Format(quest.def->desc, goal.done, goal.cnt) + (isDone ? " [00ff00]" + Tr("완료") + "[-]" : ""));
    }
    _questStateIcon->SetEnabled(true);
    // A state past the end of the table gets an empty name instead of a read out of bounds.
    // Negative states were already left out by FindQuest.
    _questStateIcon->SetSpriteName(state < int(std::size(stateIcons)) ? stateIcons[state] : "");
    _questNpcTex->SetEnabled(true);
    TextureLoader::Load(*_questNpcTex, ResourcesPath::charillustWithoutBGRootDir + quest.def->npcTx);
    _redMark->SetActive(false);
    _goBt->SetActive(!_isBattleUi && WaitsForNpc(*_quest));
    constexpr float leftForQuest = 145;
    PlaceTexts(leftForQuest);
}

// The dark ground reaches just behind the longer text.
void BattleQuestTickerUi::PlaceTexts(float left)
{
    constexpr float behindTexts = 10;
    // The ground's left edge is the fixed point from which the texts, the width and the button are
    // measured.
    const float edge = _dimmer->GetObject().GetLocalPosition().x + _dimmer->GetDrawingRect().x;
    for (const Ref<UILabel>& text : {_title, _desc}) {
        const Vec3 place = text->GetObject().GetLocalPosition();
        text->GetObject().SetLocalPosition({edge + left, place.y, 0});
    }
    // Both setup methods call this after setting the texts, as the width would otherwise be that
    // of the former ones.
    const float width = std::max(_title->GetPrintedSize().x, _desc->GetPrintedSize().x);
    const int height = _dimmer->GetHeight();
    // With left at 145 and a longer text of 200, the ground becomes 355 wide. The button's centre
    // then lies 365 plus half its own width from the edge, which leaves a gap of 10.
    _dimmer->SetRect(edge, -float(height) / 2, left + width + behindTexts, float(height));
    _goBt->GetObject().SetLocalPosition({edge + left + width + behindTexts * 2 + float(_goBt->GetWidth()) / 2, 0, 0});
}

// ---- Folding ----

void BattleQuestTickerUi::DoFold()
{
    // Without a delay the slide starts at once.
    _tweenPos->delay = 0;
    if (!_tweenPos->IsForward())
        return;
    _tweenPos->PlayReverse();
    _expanded = false;
    _arrow->GetObject().SetLocalScale({-1, 1, 1});
}

void BattleQuestTickerUi::DoExpand()
{
    _tweenPos->delay = 0;
    if (_tweenPos->IsForward())
        return;
    _tweenPos->PlayForward();
    _expanded = true;
    _arrow->GetObject().SetLocalScale({1, 1, 1});
}

void BattleQuestTickerUi::OnClickToggleSliding()
{
    // Once the player has toggled it, the ticker no longer folds by itself: nothing in this class
    // sets the flag again.
    _allowAutoFold = false;
    if (_tweenPos->IsForward())
        DoFold();
    else
        DoExpand();
}

void BattleQuestTickerUi::OnFrame()
{
    if (_allowAutoFold && _expanded) {
        _timeSpan += clocks.gameDelta;
        if (_timeSpan > ViewSettings::Get().questTicker.lobbyTickerTime) {
            DoFold();
            // A later unfolding gets the full time again.
            _timeSpan = 0;
        }
    }
    if (_isBattleUi)
        return;
    const ITutorialManager& tutorials = ITutorialManager::Get();
    // Hiding by scale leaves the active flag to CheckAndStart, so that the two reasons to hide
    // don't overwrite each other.
    const float scale = tutorials.HasActiveTutorial() && tutorials.IsNeedHidingTerritoryQuestNpcUi() ? 0 : 1;
    GetObject().SetLocalScale({scale, scale, scale});
}

// ---- Touches ----

static void ShowQuestPopup()
{
    if (auto param = QuestUtil::GetTerritoryQuestPopUpUiParam())
        GuiManager::Get().ShowPopup(std::move(*param));
}

bool BattleQuestTickerUi::TryGoToLootingLocation() const
{
    // A location of -1 means that there is no place to go. False tells the caller to carry on with
    // the quest.
    if (!_lootingCtx || _lootingCtx->locationId == -1)
        return false;
    IShortcutManager::Get().DoShortCutByLootingLocationID(_lootingCtx->locationId);
    return true;
}

// During a fight it only tells.
void BattleQuestTickerUi::OnClickBattleQuestTickerUi()
{
    // The middle test also acts: if there is a looting place, it sends the player there and the
    // touch ends. For looting without a place, _quest is null, so nothing happens.
    if (_isBattleUi || TryGoToLootingLocation() || !_quest)
        return;
    if (_quest->state == QuestState::GOING)
        return ShowQuestPopup();
    if (!WaitsForNpc(*_quest))
        return;
    talk::ShowBox(Tr("알림"), Tr("퀘스트_영지_이동"), MsgBoxType::OkCancel, {Tr("영지_이동"), Tr("취소")})
        ->SetResultCb([](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                GuiManager::Get().StackBackTo(UiId::HomeMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis);
        });
}

void BattleQuestTickerUi::OnClickGoToHome()
{
    if (!_isBattleUi && !TryGoToLootingLocation() && _quest)
        RunNpcQuestUiAutomatically();
}

void BattleQuestTickerUi::RunNpcQuestUiAutomatically()
{
    // Being static, this can't use _quest and asks the manager for the top quest.
    const std::shared_ptr<Quest> quest = ITerritoryQuestsManager::Get().GetTopQuest();
    if (ITutorialManager::Get().HasActiveTutorial() || !quest)
        return;
    if (quest->state == QuestState::GOING)
        return ShowQuestPopup();
    if (!WaitsForNpc(*quest))
        return;
    const BuildingQuestDef& def = BuildingQuestDB::Get().GetDef(quest->sheetId);
    // NEW and RESOLVED are the two states left here, each with its own dialogue. If that id is 0
    // there is nothing to hear from the NPC, and the quest is handled on the spot without going
    // home.
    if (!(quest->state == QuestState::NEW ? def.npcDialogueId0 : def.npcDialogueId1))
        return ITerritoryQuestNpc::Get().AcceptQuestAndShowPopupUi(*quest);
    // Handed on to run after the way home. It looks at the main screen again, because the NPC is
    // touched only if HomeMainUi is really the current one.
    const auto meetHim = [] {
        if (GuiManager::Get().GetCurrMainUiId() == UiId::HomeMainUi)
            ITerritoryQuestNpc::Get().TryAutoClickOnTerritoryQuestNpcUi();
    };
    if (ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::HomeScene)
        GuiManager::Get().StackBackTo(UiId::HomeMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis, meetHim);
    else
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home, {}, ScenePush::None, meetHim);
}
