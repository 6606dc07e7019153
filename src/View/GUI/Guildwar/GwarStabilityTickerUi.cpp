/*
 * Shows the three parts of a guild's stability, their sum and the state that the sum falls into,
 * in a panel that a click slides out and back. The texts are refilled at the start, before a click
 * unfolds the panel, and once a second while it is unfolded. _expanded holds the direction last
 * asked for; the timed refresh and the callback at the end of a slide both read it.
 */
#include "DB/GwarStabilityDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/Guildwar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "View/GUI/Base/UiCtrl.h"

// Folded away at the edge of the war's map: what makes up the stability of the player's guild, and what it does.
class GwarStabilityTickerUi : public UiCtrl {
public:
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override
    {
        if (type == LazyUpdateType::Every1s && _expanded)
            RefreshUi();
    }
    void OnClickToggleSliding();

private:
    void DoFold() { Slide(false); }
    void DoExpand() { Slide(true); }
    void Slide(bool out);
    void RefreshUi();

    Ref<Object> _infoRoot, _arrow;
    Ref<TweenPosition> _tweenPos;
    Ref<UILabel> _stabilityBySpots, _stabilityByDiplomacy, _stabilityBySkill, _stabilityTotal, _stabilityState, _effectsDesc;
    bool _expanded = false;
    FIELDS_ON(GwarStabilityTickerUi, UiCtrl, _infoRoot, _arrow, _tweenPos, _stabilityBySpots, _stabilityByDiplomacy,
        _stabilityBySkill, _stabilityTotal, _stabilityState, _effectsDesc)
    METHODS(GwarStabilityTickerUi, OnClickToggleSliding)
};
COMPONENT(GwarStabilityTickerUi)

// A value behind what it is, red when it harms.
static std::string MakePart(std::string_view title, std::string_view value, bool minus)
{
    return Format("{0} [{1}]{2}[-]", title, minus ? "ff0000" : "00ff00", value);
}
static std::string MakePart(float value) { return MakePart("", Format("{0}", value), value < 0); }
// The format has a section each for positive, negative and zero: 5 gives "+5", -5 gives "-5", and
// 0 stays "0".
static std::string WithSign(int value) { return Format("{0:+#;-#;0}", value); }

void GwarStabilityTickerUi::OnInit()
{
    RefreshUi();
    _expanded = false;
    // Runs when a slide ends and reads _expanded then, not at the click, so a slide turned round
    // midway ends with the contents right for the last direction.
    _tweenPos->onFinished.Set([this] { _infoRoot->SetActive(_expanded); });
    // Playing backward at factor 0 puts the panel at its folded end and leaves IsForward() false,
    // so that the first click unfolds it.
    _tweenPos->Play(false);
    _tweenPos->SetFactor(0);
    _infoRoot->SetActive(false);
    _arrow->SetLocalScale({1, -1, 1});
}

void GwarStabilityTickerUi::OnClickToggleSliding()
{
    if (_tweenPos->IsForward())
        return DoFold();
    RefreshUi();
    DoExpand();
}

void GwarStabilityTickerUi::Slide(bool out)
{
    _expanded = out;
    // The contents must show during the slide either way; after folding, the tween's callback
    // hides them.
    _infoRoot->SetActive(true);
    _arrow->SetLocalScale({1, out ? 1.f : -1.f, 1});
    _tweenPos->delay = 0;
    _tweenPos->Play(out);
}

void GwarStabilityTickerUi::RefreshUi()
{
    // States with an id below this are painted as harmful: 4 is red, 5 is green.
    constexpr int ordinary = 5;
    const auto team = IGuildwarManager::Get().GetMyTeamData();
    if (!team || !team->resource)
        return;
    const GuildwarResource& resource = *team->resource;
    const float total = float(resource.totalStability) + resource.incStability + float(resource.diplomacyStability);
    _stabilityBySpots->SetText(MakePart(float(resource.totalStability)));
    _stabilityByDiplomacy->SetText(MakePart(float(resource.diplomacyStability)));
    _stabilityBySkill->SetText(MakePart(resource.incStability));
    _stabilityTotal->SetText(MakePart(total));
    // The cast cuts towards zero, so a total of 12.7 is looked up as 12, though the label above
    // shows the fraction.
    const GwarStabilityDef* state = GuildwarUtil::FindStabilityDef(int(total));
    if (!state)
        return;
    // winPnt is a factor around 1: 1.1 gives 10%, 0.9 gives -10%.
    const float winPercent = (state->winPnt - 1) * 100;
    _stabilityState->SetText(MakePart(Tr("상태"), GuildwarUtil::GetStabilityTypeString(state->id), state->id < ordinary));
    // Using more supplies harms, so here a plus is red, while the two lines below turn red when
    // their value falls short.
    _effectsDesc->SetText(MakePart(Tr("보급품_소모"), WithSign(state->supply), state->supply > 0) + "\\n"
        + MakePart(Tr("안정도_데미지"), WithSign(state->buffSkill) + "%", state->buffSkill < 0) + "\\n"
        + MakePart(Tr("승점"), Format("{0:0.#}%", winPercent), state->winPnt < 1));
}
