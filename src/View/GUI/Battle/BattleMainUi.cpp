/*
 * Sets up the battle screen and passes what happens in the battle on to its parts. OnInit prepares
 * the icon atlases, the action bars and the gauges and subscribes to the events. Game messages
 * then drive the hero bars, team health and round display, while OnUpdate refreshes boss health
 * and timers. Scenario calls add balloons and named screen texts, and tutorials ask here for the
 * object to point at. OnClose takes down the dialog process, the texts, the world overlays and the
 * atlases that were set up or loaded meanwhile.
 */
#include "View/GUI/Battle/BattleMainUi.h"

#include "DB/I18N.h"
#include "DB/StageDef.h"
#include "Entity/Ranking.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/LogicEvents.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/BattleTextureAtlases.h"
#include "View/GUI/Battle/IWorkersGauge.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/GUI/Guildwar/GlobalBuffIconUi.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

#include <utility>

COMPONENT(BattleMainUi)

// ---- Life ----

void BattleMainUi::OnInit()
{
    // Without a battle nothing is set up; OnUpdate and CanButtonClick hold back in the same case.
    if (!IBattleSimulator_::Instance)
        return;
    _dialogProcess.emplace();
    // Must come before the action bars, which put their icons into these atlases.
    BattleTextureAtlases::CreateAll();
    InitActionBars();
    InitBattleStreak();
    _edgeDimmer->SetActive(false);
    _tacticalResetBt->SetActive(false);
    OnSelectCharacterInTacticsMode(-1);
    const BattleContext& ctx = Battle().GetBattleCtx();
    // A demo battle and the intro cutscene run without the chat and option buttons.
    const bool isFreeFight = !ctx.isDemoBattle && !ctx.isIntroCutscene;
    _chatBt->SetActive(isFreeFight);
    _optionBt->SetActive(isFreeFight);
    ListenToBattle();
    InitIndicators();

    InitWorkersGauge();
    _topRaidScroeUiCtrl->SetActive(false);
    // An arena battle hides the guardian slot, unless it also has a lost tower context.
    _guardianSkillSlotUi->SetActive(!Battle().GetArenaBattleContext() || Battle().GetLostTowerBattleContext());
    _skillNameCutInUi->Init();
    _bossNameplateUi->SetActive(false);
    WorldSpaceUIDrawManager::Load(*this);
    UpdateBossHp();
    ApplyFirstBattleRule();
    _battleSpeedBt->SetActive(HasSpeedButton());
    const StageDef* stage = Battle().GetStageDef();
    // A battle without a stage counts as a normal one.
    _questTickerUi->CheckAndStart(stage ? stage->type : StageType::Normal, true);
    if (stage && stage->type == StageType::GuildRaid && Battle().GetRaidContext())
        _topRaidScroeUiCtrl->ShowBoss(*Battle().GetRaidContext());
    const GuildwarBattleCtx* war = Battle().GetGuildwarContext();
    // Outside a guild war both rows are given an empty list. In one, both get the same buffs and
    // the flag tells the sides apart.
    const std::vector<GwarBattleBuff> buffs = war ? war->battleBuffs : std::vector<GwarBattleBuff>{};
    GlobalBuffIconUi::ShowIn(_allyGwarBuffIcons, buffs, true);
    GlobalBuffIconUi::ShowIn(_enemyGwarBuffIcons, buffs, false);
}

void BattleMainUi::OnClose()
{
    const BattleSceneManager* scene = BattleSceneManager::Find();
    // Otherwise the scene would stay paused after the screen that can resume it has gone.
    if (scene && scene->IsTacticalPaused())
        SetTacticalPaused(false);
    // Destroying the process ends a line still being spoken, which calls its callback and updates
    // the world overlays. It therefore goes before they are unloaded.
    _dialogProcess.reset();
    for (const auto& [name, sfx] : _screenTextSfxes)
        SfxManager::UnloadSfx(sfx);
    _screenTextSfxes.clear();
    WorldSpaceUIDrawManager::Unload();
    BattleTextureAtlases::DestroyAll();
}

void BattleMainUi::InitActionBars()
{
    for (int i = 0; i < int(_actionBarCtrls.size()); i++) {
        // The index goes in before Show, because activating the bar can make it look for its hero
        // by that index. A place without an ally hides its bar until an actor is created there.
        _actionBarCtrls[size_t(i)]->_actionBarIdx = i;
        _actionBarCtrls[size_t(i)]->Show(Battle().FindAllyIActorByIdx(i));
    }
}

void BattleMainUi::InitBattleStreak()
{
    const bool isStreak = BattleStreakStatus::IsProgressing();
    _battleStreakBt->SetActive(isStreak);
    _battleStreakStatusGo->SetActive(false);
    // Outside a streak the counters are hidden with their button and need no text.
    if (!isStreak)
        return;
    _battleStreakSuccessCntLb->SetText(Tr("회", BattleStreakStatus::GetSuccessCount()));
    _battleStreakFailureCntLb->SetText(Tr("회", BattleStreakStatus::GetFailureCount()));
}

void BattleMainUi::InitWorkersGauge()
{
    // A raid is tested before a guild war, here and in UpdateWorkersGauge. Other battles load no
    // gauge, and the update below then finds null and returns.
    if (Battle().GetRaidContext())
        _raidWorkersGaugeUi = GuiManager::Get().LoadChildUi(this, UiId::RaidWorkersGaugeUi);
    else if (Battle().GetGuildwarContext())
        _raidWorkersGaugeUi = GuiManager::Get().LoadChildUi(this, UiId::GwarWorkersGaugeUi);
    UpdateWorkersGauge();
}

void BattleMainUi::UpdateWorkersGauge()
{
    // Both kinds of gauge are reached through one interface, so the caller need not know which was
    // loaded.
    auto* gauge = IBattleSimulator_::Instance ? dynamic_cast<IWorkersGauge*>(_raidWorkersGaugeUi.Get()) : nullptr;
    if (!gauge)
        return;
    if (const RaidContext* raid = Battle().GetRaidContext())
        gauge->UpdateWith(raid->workers);
    else if (GuildwarBattleCtx* war = Battle().GetGuildwarContext())
        gauge->UpdateWith(*war);
}

std::optional<DashboardModification> BattleMainUi::OnModifyDashboard()
{
    return DashboardModification{.layout = DashboardLayoutType::BattleScene, .backFrameType = DashboardOpacity::Hide};
}

bool BattleMainUi::CanButtonClick(UISmartButton& button) { return IBattleSimulator_::Instance && UiCtrl::CanButtonClick(button); }

// ---- What happens in the battle ----

void BattleMainUi::ListenToBattle()
{
    Listen(LogicEvents::onGameMsg, [this](const GameMsg& msg) { OnGameMsg(msg); });
    // Looks the overlays up at the time of the event, since they may be unloaded by then.
    Listen(LogicEvents::onShowWorldSpaceUI, [](bool show) {
        if (WorldSpaceUIDrawManager::Instance)
            WorldSpaceUIDrawManager::Get().Show(show);
    });
    Listen(LogicEvents::onItemDropped, [this](IActor&, const FieldDropBoxInfo& box, int) { OnItemDropped(box); });
    Listen(LogicEvents::onCustomCmd, [this](CustomCmdFacility, const std::string& cmd) { OnCustomCmd(cmd); });
    Listen(LogicEvents::onRaidContextModfied, [this] { UpdateWorkersGauge(); });
    Listen(IBattleDialog::onActorDialogEvent, [this](IActor*, bool isBegin) { OnActorDialog(isBegin); });
}

void BattleMainUi::OnGameMsg(const GameMsg& msg)
{
    if (const auto* created = msg.As<GMActorCreated>()) {
        const IActor& actor = *created->actor;
        const int slot = actor.GetSlotIdx();
        // The index is checked because an ally may have no bar here. Showing is enough: the bar
        // takes the actor itself from the same kind of message.
        if (!created->preCreate && actor.GetTeamType() == TeamType::Ally && slot >= 0 && slot < int(_actionBarCtrls.size()))
            _actionBarCtrls[size_t(slot)]->Show(true);
    } else if (msg.As<GMActorHPChanged>()) {
        // A change to one actor refreshes both teams, without asking whose it was.
        UpdateTeamHp(_myTeam, TeamType::Ally);
        UpdateTeamHp(_otherTeam, TeamType::Enemy);
    } else if (msg.As<GMBattleSceneStarted>()) {
        InitIndicators();
    } else if (msg.As<GMBattleSceneFinished>()) {
        HideTeamWarnings();
    } else if (msg.As<GMBeginMoveRoom>()) {
        UpdateTimers();
        UpdateRoundNo();
    } else if (msg.As<GMBattleActualStarted>()) {
        StartTeamHp(_myTeam, TeamType::Ally);
        StartTeamHp(_otherTeam, TeamType::Enemy);
    }
}

// Who speaks has the screen to himself.
void BattleMainUi::OnActorDialog(bool isBegin)
{
    BattleSceneManager* scene = BattleSceneManager::Find();
    if (!scene)
        return;
    // The end comes once for a whole chain of lines, so the screen stays hidden between them.
    scene->ShowHideUI(!isBegin, BattleUiHideReasons::ByDialog);
    if (isBegin)
        GuiManager::Get().StackBackTo(UiId::BattleMainUi);
}

// After a while the first fights show the button that they began without.
void BattleMainUi::OnCustomCmd(const std::string& cmd)
{
    // A button already in sight makes the command do nothing, so it cannot reset the player's
    // choice. Mode and button are both set to off, so that they agree when the button appears.
    if (cmd != "AutoSkillShowForTutorial" || _autoSkillBt->GetObject().IsActiveSelf())
        return;
    Battle().SetAutoSkillMode(false);
    _autoSkillBt->Select(false);
    _autoSkillBt->SetActive(true);
}

// ---- Every frame ----

void BattleMainUi::OnUpdate()
{
    // The battle may be gone while this screen is still open.
    if (!IBattleSimulator_::Instance)
        return;
    LeaveLateTacticalPause();
    UpdateBossHp();
    UpdateTimers();
    FlashSelectedPortrait();
}

// ---- What the scene and its scenario show ----

void BattleMainUi::StartSkillViewUiAnim(IActor& caster, const SkillDef& skill) { _skillNameCutInUi->StartAnim(caster, skill); }

void BattleMainUi::ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds)
{
    if (WorldSpaceUIDrawManager::Instance)
        WorldSpaceUIDrawManager::Get().ShowActorBalloon(actor, text, soundId, seconds);
}

static void ShowTextSfx(Sfx& sfx, int x, int y, const std::string& text)
{
    sfx.GetObject().SetLocalPosition({float(x), float(y), 0});
    sfx.SetParam(0, SfxLabelProperty(text));
}

void BattleMainUi::ShowPopupMessage(int x, int y, const std::string& sfxId, const std::string& text)
{
    // The effect is not remembered here, unlike a named screen text, so it cannot be changed or
    // taken away later.
    if (const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById(sfxId))
        ShowTextSfx(*sfx, x, y, text);
}

// A text with a name stays until it is changed. An empty one takes it away.
void BattleMainUi::ShowScreenText(const std::string& name, int x, int y, const std::string& sfxId, const std::string& text)
{
    // A new name gets an empty entry. While an effect is loaded under the name, a further call
    // moves and rewrites it and ignores the given sfxId.
    Ref<Sfx>& sfx = _screenTextSfxes[name];
    if (!sfx && !text.empty())
        sfx = SfxManager::Get().LoadSfxById(sfxId);
    if (!sfx)
        return;
    // The entry is emptied as the effect is unloaded, so a later text with the same name loads a
    // new one.
    if (text.empty())
        std::exchange(sfx, nullptr)->Unload();
    else
        ShowTextSfx(*sfx, x, y, text);
}

// ---- Tutorials ----

bool BattleMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    if (param.findType == ButtonFindType::ActionBar) {
        int bar = 0, slot = 0;
        // "1 0" means the second bar's first slot. Numbers that are missing stay 0, so "2" means
        // the third bar's first slot.
        std::sscanf(param.id.c_str(), "%d %d", &bar, &slot);
        // The ranges are tested before the bar is indexed. A slot without a skill is refused
        // because it is hidden.
        if (bar < 0 || bar >= int(_actionBarCtrls.size()) || slot < 0 || slot >= ActionBarUi::slotCnt
            || !_actionBarCtrls[size_t(bar)]->HasSkill(slot))
            return false;
        param.SetResult(_actionBarCtrls[size_t(bar)]->GetSkillButton(slot).GetObject());
        return true;
    }
    // Relies on the ExploreHero values following one another; the subtraction below turns
    // ExploreHero2 into party index 2.
    const bool isHero = param.findType >= ButtonFindType::ExploreHero0 && param.findType <= ButtonFindType::ExploreHero3;
    if (param.findType != ButtonFindType::CharNameKey && !isHero)
        return UiCtrl::FindButtonForTutorial(param);
    if (!IBattleSimulator_::Instance)
        return false;
    // A given name goes before the place in the party.
    const IActor* actor = !param.id.empty()
        ? Battle().FindIActorByName(param.id)
        : Battle().FindAllyIActorByIdx(int(param.findType) - int(ButtonFindType::ExploreHero0));
    const auto* agent = actor ? dynamic_cast<const CharacterAgent*>(actor->GetProxy()) : nullptr;
    // The tutorial points at the model in the world, not at a button, so an actor without a model
    // cannot be found.
    if (!agent || !agent->GetModel())
        return false;
    param.SetResult(agent->GetModel()->GetObject());
    return true;
}
