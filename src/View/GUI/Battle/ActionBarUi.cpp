/*
 * Shows one party member's portrait, health, mana and skills, and turns touches on the skill slots
 * into reservations. TakeHero binds the bar to an actor, found by index at start or announced
 * later by a creation message. From then on game messages refresh the slower values through
 * UpdateUI, while OnUpdate redraws cooldowns, flashes and slot states. FindHero and IsMine both
 * rely on the index, so it must be set first. When the actor dies or is removed the reference is
 * dropped, and the bar waits for a new actor at the same index.
 */
#include "View/GUI/Battle/ActionBarUi.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/IStatusEffect.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DevOption.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Battle/BattleTextureAtlases.h"
#include "View/GUI/Battle/GaugeLook.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Model/CharacterAgent.h"
#include "View/Util/TextureLoader.h"

COMPONENT(ActionBarUi)

static constexpr Color grey{0.5f, 0.5f, 0.5f, 1};

// ---- The hero ----

void ActionBarUi::OnInit()
{
    FindHero();
    Listen(LogicEvents::onGameMsg, [this](const GameMsg& msg) { OnGameMsg(msg); });
}

void ActionBarUi::OnEnableUI()
{
    // The hero may not have existed yet at OnInit, so opening the bar tries again until one was
    // taken.
    if (!_initialized)
        FindHero();
}

void ActionBarUi::Show(bool isShown)
{
    SetActive(isShown);
    for (const Ref<Object>& root : _objectRoots)
        root->SetActive(isShown);
}

void ActionBarUi::FindHero()
{
    // With no battle or no ally at this index the bar stays uninitialised, and UpdateUI does
    // nothing until an actor is taken.
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    if (IActor* hero = battle ? battle->FindAllyIActorByIdx(_actionBarIdx) : nullptr)
        TakeHero(*hero);
}

void ActionBarUi::TakeHero(IActor& actor)
{
    // Set first, because InitSlot and UpdateUI read the hero through it.
    _actor = &actor;
    const CharacterDef& hero = _actor->GetCharDef();
    _heroTex->SetSimpleTextureAtlas(BattleTextureAtlases::bigIconAtlas);
    TextureLoader::Load(*_heroTex, hero.id, ResourcesPath::portraitRootDir + hero.portrait);
    // Takes off the grey that UpdateUI gives the portrait when there is no actor.
    _heroTex->SetColor(Color());
    for (int slot = 0; slot < slotCnt; slot++)
        InitSlot(slot);
    // UpdateUI returns at once without this flag, so it has to be set before the call.
    _initialized = true;
    UpdateUI();
}

void ActionBarUi::InitSlot(int slot)
{
    const std::vector<int>& skillIds = _actor->GetCharDef().skillIds;
    SkillSlotInfo& info = _slots[size_t(slot)];
    // A hero with fewer skills than slots gives null here. That hides the slot, makes HasSkill
    // false and keeps OnUpdate away from it.
    const SkillDef* skill = size_t(slot) < skillIds.size() ? &SkillDB::Get().GetDef(skillIds[size_t(slot)]) : nullptr;
    _activeSkillDefs[slot] = skill;
    info.root->SetActive(skill);
    if (!skill)
        return;
    info.activeSkillIcon->SetSimpleTextureAtlas(BattleTextureAtlases::bigIconAtlas);
    TextureLoader::Load(*info.activeSkillIcon, skill->id, ResourcesPath::skillIconRootDir + skill->icon);
    // One ball stands for 200 mana, so a skill that costs 600 shows three. UpdateMana colours the
    // same balls by what the hero has.
    for (size_t i = 0; i < info.skillBalls.size(); i++)
        info.skillBalls[i]->SetActive(int(i) < skill->mpUse / mpOfBall);
    info.condSkillIcon->SetSimpleTextureAtlas(BattleTextureAtlases::buffIconAtlas);
    info.clickFlickerAnim->SetActive(false);
}

// Compares team and place, not pointers, so it also knows a new actor that the bar has not taken
// yet. Null gives false, which lets OnGameMsg pass whatever it found. An index below 0 matches
// nobody.
bool ActionBarUi::IsMine(const IActor* actor) const
{
    return actor && _actionBarIdx >= 0 && actor->GetTeamType() == TeamType::Ally && actor->GetSlotIdx() == _actionBarIdx;
}

void ActionBarUi::OnGameMsg(const GameMsg& msg)
{
    const IActor* changed = nullptr;    // whose mana or skills
    if (const auto* created = msg.As<GMActorCreated>()) {
        if (IsMine(created->actor) && !created->preCreate)
            TakeHero(*created->actor);
    } else if (const auto* hp = msg.As<GMActorHPChanged>()) {
        changed = hp->actor;
        // Damage starts the flash; healing has a positive delta and does not.
        if (hp->delta < 0 && IsMine(changed))
            _hpBarFlashTime = 1;
    } else if (const auto* mp = msg.As<GMActorMPChanged>()) {
        changed = mp->actor;
    } else if (const auto* cancelled = msg.As<GMAllySkillActionCancelled>()) {
        changed = cancelled->actor;
    } else if (const auto* impact = msg.As<GMSkillImpactTime>()) {
        changed = impact->actor;
    } else if (msg.As<GMActorSelectionChanged>()) {
        // This refresh is not tied to one actor, so a bar updates whoever was selected.
        UpdateUI();
    }
    if (IsMine(changed))
        UpdateUI();

    const auto* died = msg.As<GMActorDied>();
    const auto* gone = msg.As<GMActorWillDestroy>();
    // The last refresh runs while the actor is still held, so the gauges show his final values.
    // After the pointer is cleared, the next UpdateUI greys the portrait and the skill masks stay
    // full.
    if (IsMine(died ? died->actor : gone ? gone->actor : nullptr)) {
        UpdateUI();
        _actor = nullptr;
    }
}

// ---- What changes now and then ----

void ActionBarUi::UpdateUI()
{
    if (!_initialized || !BattleSceneManager::Find())
        return;
    if (!_actor)
        return _heroTex->SetColor(grey);
    constexpr int lowHpPercent = 15;
    const int64_t hp = _actor->GetHp();
    // Comparing products avoids rounding: with 1000 at most, 149 gives 14900 < 15000 and shows the
    // mark, 150 does not. At 0 the mark is hidden.
    _lowHpMarkGo->SetActive(hp != 0 && hp * 100 < _actor->GetMaxHp() * lowHpPercent);
    _hpSlider->SetValue(GaugeLook::GetHealth(*_actor));
    UpdateMana();
    UpdateConditionalSkills();
}

void ActionBarUi::UpdateMana()
{
    const float mana = GaugeLook::GetMana(*_actor);
    // The old slider value must be read before SetValue below replaces it. This way the impact
    // starts on the update that fills the bar, and not again while it stays full.
    if (mana == 1 && _mpSlider->GetValue() != 1)
        _mpBarImpactTimer = 1;
    _mpSlider->SetValue(mana);
    // With 450 mana two balls are full; those from the third on turn grey, in both slots alike.
    const int fullBalls = _actor->GetMp() / mpOfBall;
    for (const SkillSlotInfo& slot : _slots)
        for (size_t i = 0; i < slot.skillBalls.size(); i++)
            slot.skillBalls[i]->SetColor(int(i) < fullBalls ? Color() : grey);
}

void ActionBarUi::UpdateConditionalSkills()
{
    // The two lists may differ in length: slots past the last conditional skill are hidden, and
    // skills past the last slot are not shown.
    const std::vector<const SkillDef*>& skills = _actor->GetCondSkillDefs();
    for (size_t slot = 0; slot < _slots.size(); slot++) {
        const bool isShown = slot < skills.size();
        _slots[slot].condSkillRoot->SetActive(isShown);
        if (isShown)
            TextureLoader::Load(
                *_slots[slot].condSkillIcon, skills[slot]->id, ResourcesPath::skillIconRootDir + skills[slot]->icon);
    }
}

// ---- Every frame ----

void ActionBarUi::OnUpdate()
{
    if (DevOption::turnOffBattleUiLogic)
        return;
    UpdateBars();
    for (int slot = 0; slot < slotCnt; slot++)
        if (_activeSkillDefs[slot]) {
            UpdateActiveSkillCool(slot);
            UpdateSlotState(slot);
            UpdateCondSkillCool(slot);
        }
    // Comes after the loop, because CanAct reads the masks that UpdateActiveSkillCool has just
    // set.
    if (_readyGo)
        _readyGo->SetActive(CanAct());
}

void ActionBarUi::UpdateBars()
{
    // Runs in real time and before the check for a hero, so it also runs out while the bar has
    // none.
    _mpBarImpactTimer = std::max(0.f, _mpBarImpactTimer - clocks.unscaledDelta);
    if (!_actor)
        return;
    _mpSlider->foreground->SetColor(GaugeLook::GetManaColor(_mpBarImpactTimer));
    // Falls twice as fast as battle time, so the 1 set by damage lasts half a second of battle.
    _hpBarFlashTime = std::max(0.f, _hpBarFlashTime - 2 * clocks.gameDelta);
    _hpSlider->foreground->SetColor(GaugeLook::GetHealthColor(*_actor, _hpBarFlashTime));
}

void ActionBarUi::UpdateActiveSkillCool(int slot)
{
    const SkillSlotInfo& info = _slots[size_t(slot)];
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // A full mask without a number remains when there is no hero or battle, or when this very
    // skill is about to fire.
    float fill = 1;
    std::string seconds;
    if (_actor && battle && _actor->GetActiveSkillIdxPreparingFire() != slot) {
        const SkillBlockReason reasons = _actor->GetSkillDisabledReason(*_activeSkillDefs[slot], false);
        const CoolLeftInfo cool = battle->GetSKillCoolLeftInfo(_actionBarIdx, slot, false);
        const bool isTooWeak = Has(reasons, SkillBlockReason::LowHP) || Has(reasons, SkillBlockReason::LowMP);
        if (cool.left > 0)
            seconds = std::to_string(int(std::ceil(cool.left)));
        // Too little life or mana covers the icon whole, though the seconds still show. Otherwise
        // the skill's own cooldown counts, 3 of 12 seconds giving 0.25, and after it the global
        // one. The seconds are rounded up, so 2.1 reads 3.
        fill = isTooWeak ? 1 : cool.left > 0 ? cool.left / cool.total : _actor->GetGlobalCoolLeft();
    }
    info.activeSkillCoolMask->SetFillAmount(fill);
    info.activeSkillCoolLabel->SetText(seconds);
}

void ActionBarUi::UpdateSlotState(int slot)
{
    const SkillSlotInfo& info = _slots[size_t(slot)];
    const ActorActiveSkillStatus* status = _actor ? _actor->GetActiveSkillStatus(slot) : nullptr;
    const bool isReserved = status && status->isReserved;
    info.reservationEffect->SetActive(isReserved);
    info.reservStateText->SetActive(isReserved);
    if (!_actor)
        return info.stateText->SetActive(false);
    // Casting takes precedence over a hindrance in the one state text.
    if (_actor->GetActiveSkillIdxCasting() == slot)
        return info.stateText->ShowText(Tr("시전중"));
    const IStatusEffect* hindrance = _actor->GetLatestCCForActionBar();
    info.stateText->ShowText(hindrance ? CCTypeS::GetTypeString(hindrance->GetCCType()) : std::string());
}

void ActionBarUi::UpdateCondSkillCool(int slot)
{
    if (!_actor || size_t(slot) >= _actor->GetCondSkillDefs().size())
        return;
    // Rounded up, so the last 0.2 seconds still read 1 and keep the icon grey.
    const int left = int(std::ceil(_actor->GetCondSkillCoolLeft(slot)));
    const SkillSlotInfo& info = _slots[size_t(slot)];
    info.condSkillCool->SetText(left > 0 ? std::to_string(left) : std::string());
    info.condSkillIcon->SetColor(left > 0 ? grey : Color());
}

// Judges by the masks, not by the actor: a fill of exactly 0 means ready.
bool ActionBarUi::CanAct() const
{
    for (int slot = 0; slot < slotCnt; slot++)
        if (_activeSkillDefs[slot] && _slots[size_t(slot)].activeSkillCoolMask->GetFillAmount() == 0)
            return true;
    return false;
}

// ---- Touches ----

void ActionBarUi::OnClickSkillSlot(int slot)
{
    if (!_actor || _actor->GetActorState() == ActorState::Dead)
        return;
    TweenAlpha& flicker = *_slots[size_t(slot)].clickFlickerAnim;
    flicker.SetActive(true);
    // Without the reset, a second touch would not play the flicker from its start.
    flicker.ResetToBeginning();
    flicker.PlayForward();
    const ActorActiveSkillStatus* status = _actor->GetActiveSkillStatus(slot);
    // A touch on a reserved slot takes the reservation back.
    if (status && status->isReserved)
        return _actor->ClearSkillReservation(slot);
    // Leaves one reservation per hero. The loop runs over the actor's own skill count, so it also
    // clears skills that have no slot here.
    for (int other = 0; other < _actor->GetActiveSkillCnt(); other++)
        _actor->ClearSkillReservation(other);
    _actor->SetSkillReservation(slot);
}

void ActionBarUi::OnLongTouch(int slot)
{
    const Ref<UISmartButton> button = UISmartButton::current;
    // Called when the button is no longer held, this closes the tooltip instead of opening one.
    if (!button || !button->IsPressed())
        return TooltipManager::CloseTooltip();
    button->ForceUnpress();
    const SkillDef* skill = _activeSkillDefs[slot];
    if (_actor && skill)
        TooltipManager::ShowActionBarSkillTooltip(*UIPanel::Find(button->GetObject()), skill->id, _actor->GetSkillLv(*skill) + 1,
            {.iconWidget = Ref<UIWidget>(_heroTex), .spaceWithIcon = 50});
}

void ActionBarUi::OnClickPortrait()
{
    BattleSceneManager* scene = BattleSceneManager::Find();
    // The portrait selects its hero during a tactical pause and does nothing otherwise.
    if (_actor && scene && scene->IsTacticalPaused())
        scene->SetSelectedAgent(dynamic_cast<CharacterAgent*>(_actor->GetProxy()), true);
}
