/*
 * Fills a speech bubble, keeps it inside the screen and closes it when its time is up. Show sets
 * the text and restarts the clock; OnUpdate then advances the clock, moves the bubble and checks
 * the timeout.
 */
#include "View/GUI/Battle/ActorBalloonUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIBounds.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/Model/CharacterAgent.h"
#include "View/Sound/SoundManager.h"

COMPONENT(ActorBalloonUiCtrl)

void ActorBalloonUiCtrl::OnTest() { Show(Tr("견본왕국_인사2"), {}, 0); }

void ActorBalloonUiCtrl::Show(const std::string& text, const std::string& soundId, float timeout)
{
    constexpr int shortText = 4;    // letters
    // Counting has already put the plain text into the label, so a longer one needs nothing more.
    // Four letters get the padding, five do not.
    if (CountSeenLetters(text) <= shortText)
        _text->SetText("  " + text + "  ");
    if (!soundId.empty())
        SoundManager::Get().PlayVoice(soundId, 1, 1);
    _timeout = timeout;
    _localTime = 0;
    Reposition();
}

void ActorBalloonUiCtrl::OnUpdate()
{
    // Tested before the clock advances, so the first update after Show still hides the parts.
    for (const Ref<UIWidget>& part : {Ref<UIWidget>(_text), _frame, _tail})
        part->SetEnabled(_localTime > 0);    // in its first frame it has no place yet
    _localTime += clocks.gameDelta;
    Reposition();
    if (_timeout > 0 && _localTime > _timeout)
        Close();
}

// Near an edge of the screen the bubble moves inside.
void ActorBalloonUiCtrl::Reposition()
{
    constexpr float margin = 5;
    Object& parent = *_frame->GetObject().GetParent();
    const UIBounds bounds = UIBounds::Of(*_frame, &parent);
    const Vec3 place = parent.GetLocalPosition(), min = bounds.min + place, max = bounds.max + place;
    const Vec2 screen = ResolutionManager::Instance ? ResolutionManager::Get().GetCurrScreenBounds()
                                                    : ResolutionManager::GetScreenBounds(ResolutionManager::DefaultScreenRatio);
    // The screen's middle is 0, so a width of 1280 gives edges at 635 and -635.
    const float right = screen.x / 2 - margin, top = screen.y / 2 - margin;
    Vec3 moved = place;
    if (max.y > top)
        moved.y -= max.y - top;
    // With top at 355 and min.y at -370 the sum is -15, and subtracting it lifts the bubble by 15.
    if (min.y < -top)
        moved.y -= top + min.y;
    if (max.x > right)
        moved.x -= max.x - right;
    if (min.x < -right)
        moved.x -= right + min.x;
    parent.SetLocalPosition(moved);
}

// Marks of untranslated texts don't count.
int ActorBalloonUiCtrl::CountSeenLetters(const std::string& text) const
{
    _text->SetText(text);
    const int marks = text.starts_with("??") ? 2 : text.size() > 1 && text[0] == '?' ? 1 : 0;
    return _text->CountLetters() - marks;
}
