/*
 * Passes an actor's visible state on to its model proxy and the effects tied to it, and works out
 * points on the body from the model's metrics. Calls through _proxy are guarded, so an actor
 * without one still records its hidden flag and playback speed.
 */
#include "DB/CharacterDef.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/Skill/StatusEffect.h"

namespace GameLogicInternal {

    void Actor::SetHidden(bool hidden)
    {
        _hidden = hidden;
        if (_proxy)
            _proxy->SetVisible(!hidden);
        if (_statusMarkSfx)
            _simul.ports.sfx->SetVisible(_statusMarkSfx, !hidden);
    }

    // The one whose skill is shown in close-up keeps its own speed.
    void Actor::SetPlaybackSpeed(float value, bool isSkillFocusCaster)
    {
        // For the focus caster this skips the stored speed, the model and the effects of the
        // current action. The projectile actions and status effects below still take the new
        // value.
        if (!isSkillFocusCaster) {
            _playbackSpeed = value;
            if (_proxy)
                _proxy->SetPlaybackSpeed(value);
            if (_currSkillAction)
                _currSkillAction->SetAllSfxesPlaybackSpeed(value);
        }
        for (SkillAction* action : _projectiledSkillActions)
            action->SetAllSfxesPlaybackSpeed(value);
        for (const auto& effect : _statusEffects)
            effect->SetPlaybackSpeed(value);
    }

    void Actor::MoveToSkillActionFocusLayer(bool mode)
    {
        if (_proxy)
            _proxy->MoveToSkillActionFocusLayer(mode);
    }

    void Actor::StartSelectionFlash()
    {
        if (_proxy)
            _proxy->StartFlash(ModelFlashType::Selection);
    }

    void Actor::ShowSpawnEffect(const std::string& spawnSfx)
    {
        // An empty name means no spawn effect, and the cheat switch mutes it as well.
        if (_proxy && !spawnSfx.empty() && !_simul.cheats.turnOffBattleSfx)
            _proxy->PlaySfx(spawnSfx, AttachmentSite::Base, SfxAttachType::FixedPos);
    }

    float Actor::GetModelHeight() const { return _simul.settings.GetModelMetrics(_charDef->model).height * _charDef->scale; }

    // How high a site is on the body, as a part of its height.
    static constexpr float GetSiteHeight(AttachmentSite site)
    {
        switch (site) {
        case AttachmentSite::None:
        case AttachmentSite::Base:
        case AttachmentSite::BGCenter: return 0;
        case AttachmentSite::Head: return 0.85f;
        case AttachmentSite::Top: return 1;
        default: return 0.5f;
        }
    }

    Vec3 Actor::GetSitePosition(AttachmentSite site) const
    {
        // The scaled model height sets the offset. With a metric height of 2 and a scale of 1.5
        // the body is 3 high, so Head lies 2.55 above _position, and a site the switch doesn't
        // list lies 1.5 above.
        return _position + Vec3{0, GetModelHeight() * GetSiteHeight(site), 0};
    }

}
