/*
 * Plays a conversation line by line in one of three slots: a figure on the left, one on the right,
 * or text alone. DoSay stores the callbacks, picks the slot, starts its typewriter and brings in
 * the figure. The typewriter reports its end to OnFinishTypewriting, and until then OnUpdate
 * counts no time. Touch, back key and timers lead to the next callback, which is expected to say
 * the following line.
 */
#include "View/GUI/Popups/NpcDialogUi.h"

#include "DB/CommonDialogDB.h"
#include "DB/I18N.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/IPlayerManager.h"

#include <utility>

COMPONENT(NpcDialogSlot)
COMPONENT(NpcDialogUi)

// ---- Who speaks ----

void NpcDialogSlot::Say(std::string_view speaker, std::string_view line)
{
    _npcNameLb->SetText(speaker);
    _msgLb->SetText(line);
    _nextPageNotiIcon->SetActive(false);
    GetTypewriter().ResetToBeginning();
}

bool NpcDialogSlot::ShowDoll(const std::string& name, bool isMirrored, int renderQueue)
{
    // The exchange stores the new name while comparing it with the old one, so the same name twice
    // in a row keeps the standing figure. A slot without a pivot never has one.
    if (!_dollPivot || std::exchange(_dollResName, name) == name)
        return false;
    if (_dollModel)
        world::Destroy(&_dollModel->GetObject());
    // A name without a prefab falls back to NPC_Guide. The name asked for is still the one
    // remembered, so repeating it builds nothing new.
    const std::string path = ResourcesPath::dialogDollModelRootDir + name;
    const Ref<Object> made = QvUtil::InstantiatePrefab(
        assets::Exists(path) ? path : ResourcesPath::dialogDollModelRootDir + "NPC_Guide", _dollPivot, true);
    _dollModel = made ? made->Get<DollModel>() : nullptr;
    if (_dollModel)
        _dollModel->SetRenderQueue(renderQueue);
    if (made)
        made->SetLocalScale({isMirrored ? -_dollScale : _dollScale, _dollScale, _dollScale});
    return true;
}

void NpcDialogSlot::SlideIn(float from, float time)
{
    if (!_dollModel)
        return;
    Object& doll = _dollModel->GetObject();
    // Set to the offset first, so that the tween has a way to go to the pivot's origin.
    doll.SetLocalPosition({from, 0, 0});
    tweens::Member(Ref<Object>(doll), "pos", Vec3{}, {.duration = time, .ease = Ease::CubicOut, .isUnscaled = true});
}

void NpcDialogSlot::StandAt(bool isRight, float room)
{
    constexpr float tallest = 630;    // a figure with its hat, at full size
    // Figures are shrunk but never enlarged: at a _dollScale of 1, a room of 315 gives 315 / 630,
    // half size, and a room of 900 gives 1.
    const float fitting = std::min(1.0f, room / (tallest * _dollScale));
    _dollPivot->SetLocalScale({fitting, fitting, fitting});
    Vec3 place = _dollPivot->GetLocalPosition();
    // Taking the absolute value first makes the result independent of the side the pivot stood on
    // before.
    place.x = isRight ? std::abs(place.x) : -std::abs(place.x);
    _dollPivot->SetLocalPosition(place);
}

void NpcDialogSlot::LeaveFree(float atLeft, float atRight)
{
    // The margins are given in full, but the widgets move by the difference from the last call.
    // Going from 100 to 130 at the left shifts them by 30, and asking for 130 again shifts
    // nothing.
    const Vec2 before = std::exchange(_free, {std::floor(atLeft), std::floor(atRight)});
    const float left = _free.x - before.x, right = _free.y - before.y;
    for (UIWidget* widget : {static_cast<UIWidget*>(_frame.Get()), static_cast<UIWidget*>(_msgLb.Get())}) {
        const Vec3 place = widget->GetObject().GetLocalPosition();
        const Vec2 pivot = widget->GetPivotOffset();
        const float width = float(widget->GetWidth()), height = float(widget->GetHeight());
        // The pivot offset leads from the position back to the rectangle's corner. With left 20
        // and right 10, that corner moves by 20 and a width of 400 becomes 370.
        widget->SetRect(place.x - pivot.x * width + left, place.y - pivot.y * height, width - left - right, height);
    }
    const auto move = [](Object& object, float distance) {
        object.SetLocalPosition(object.GetLocalPosition() + Vec3{distance, 0, 0});
    };
    move(_npcNameLb->GetObject(), left);
    move(*_nextPageNotiIcon, -right);
}

// ---- What is said ----

static const std::string& GetPlayerName() { return IPlayerManager::Get().GetPlayerData().name; }
static std::string WithPlayerName(const std::string& line)
{
    // A line without the placeholder is returned as it is, so other braces in it never reach
    // Format.
    if (line.find("{0}") == line.npos)
        return line;
    try {
        return Format(line, GetPlayerName());
    } catch (const FormatError&) {    // it has other braces, too
        return line;
    }
}
static bool IsPlayer(std::string_view speaker) { return speaker.find("user") != speaker.npos; }

static std::string TranslateSpeaker(const std::string& key)
{
    if (IsPlayer(key))
        return GetPlayerName();
    // The quest table is tried first, then the direction table. Both return an empty text on a
    // miss, which lets the next table have its turn.
    std::string name = I18N::Translate<QuestLocalDB>(key, I18N::TranslationOption::ReturnEmptyIfNoVaue);
    if (name.empty())
        name = I18N::Translate<DirectionLocalDB>(key, I18N::TranslationOption::ReturnEmptyIfNoVaue);
    return name.empty() ? I18N::Translate<CharNameLocalDB>(key) : name;
}

void NpcDialogUi::DoSay(
    CommonDialogType type, const CommonDialogDef& line, const NpcDialogOptions& options, Callback onNext, Callback onSkip)
{
    const bool isOfQuest = type == CommonDialogType::TerritoryQuest;
    Require(isOfQuest || type == CommonDialogType::ChapterDialog, "Invalid CommonDialogType:{0}", type);
    const std::string msg =
        isOfQuest ? I18N::Translate<QuestLocalDB>(line.msgKey) : I18N::Translate<DirectionLocalDB>(line.msgKey);
    DoSay(line.charPos, TranslateSpeaker(line.charNameKey), line.charTexName, msg, options, std::move(onNext), std::move(onSkip));
}

void NpcDialogUi::DoSay(int slotIdx, const std::string& speakerName, const std::string& charTexName, const std::string& msg,
    const NpcDialogOptions& options, Callback onNext, Callback onSkip)
{
    const Ref<NpcDialogSlot> before = _currSlot;
    // An empty texture name means text alone, whatever slotIdx says; otherwise 0 is left and other
    // values are right.
    ChooseSlot(charTexName.empty() ? _slotNoNpc : slotIdx == 0 ? _slotLeftNpc : _slotRightNpc);
    _onClickNextBt = std::move(onNext);
    _onClickSkipBt = std::move(onSkip);
    _timeToAutoNext = options.timeToAutoNext;
    _idleTime = _autoTimeSpan = 0;
    _showSkipBt = options.showSkipBt;
    _dimmerGo->SetActive(options.showDimmer);
    _skipBtGo->SetActive(_showSkipBt);

    std::string line = WithPlayerName(msg);
    if (ToUtf16(line).size() <= 2)
        line += "  \n";    // the box keeps its height
    // Cleared before Say starts the typewriter, so that a report of its end is not overwritten.
    _isTypewritingDone = false;
    _currSlot->Say(IsPlayer(speakerName) ? GetPlayerName() : speakerName, line);
    const bool isNewDoll =
        _currSlot->ShowDoll(charTexName, slotIdx == 1, GetObject().Get<UIPanel>()->startingRenderQueue + _dollModelRenderQueue);
    // The same figure in the same slot stays put. A new figure or a change of slots slides in,
    // from the negative side for slot 0.
    if (isNewDoll || _currSlot != before)
        _currSlot->SlideIn(slotIdx == 0 ? -_charPosTweenOffset : _charPosTweenOffset, _charPosTweenTime);
}

void NpcDialogUi::ChooseSlot(const Ref<NpcDialogSlot>& slot)
{
    // An empty reference matches none of the three and so hides them all, which is how OnInit
    // begins.
    _currSlot = slot;
    for (const Ref<NpcDialogSlot>& each : {_slotLeftNpc, _slotRightNpc, _slotNoNpc})
        each->SetActive(each == slot);
}

// ---- Going on ----

void NpcDialogUi::OnTest()
{
    routines::EndOfFrame(this, [this] {    // once it is open
        DoSay(CommonDialogType::TerritoryQuest, TerritoryDialogDB::Get().GetDef(1), {.showSkipBt = true}, {}, {});
    });
}

void NpcDialogUi::OnInit()
{
    for (const Ref<NpcDialogSlot>& slot : {_slotLeftNpc, _slotRightNpc, _slotNoNpc})
        slot->GetTypewriter().onFinished.Set([this] { OnFinishTypewriting(); });
    ChooseSlot({});
    _autoTimeSpan = 0;
}

void NpcDialogUi::OnFinishTypewriting()
{
    _isTypewritingDone = true;
    // A dialog that goes on by itself shows no next-page icon, as touches do not move it.
    if (_currSlot && _showSkipBt)
        _currSlot->ShowNextPageIcon(true);
}

void NpcDialogUi::HandleClickNextBt()
{
    if (!_currSlot)
        return;
    // The first touch completes the line, and only the second goes on.
    if (!_isTypewritingDone)
        return _currSlot->GetTypewriter().Finish();
    // Called through a copy, because saying the next line replaces _onClickNextBt while the
    // callback is still running.
    if (const Callback next = _onClickNextBt)    // it says the next line
        next();
}

void NpcDialogUi::OnClickNextBt()
{
    if (_showSkipBt)
        HandleClickNextBt();
}

// As a touch does. One that goes on by itself leaves the key to the screen below.
EscapeKey NpcDialogUi::OnEscapeKey()
{
    if (!_showSkipBt)
        return EscapeKey::Pass;
    HandleClickNextBt();
    return EscapeKey::Taken;
}

void NpcDialogUi::OnClickSkipBt()
{
    // Copied before closing and called last, so the skip callback finds the dialog closed and its
    // content reset.
    const Callback skip = _onClickSkipBt;
    Close();
    NpcDialogManager::Get().ResetContent();
    if (skip)
        skip();
}

static bool IsDemoBattle()
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    return battle && battle->GetBattleCtx().isDemoBattle;
}

void NpcDialogUi::OnUpdate()
{
    if (!_isTypewritingDone)
        return;
    const float delta = float(clocks.gameDelta);
    _idleTime += delta;
    // Fires once for a line: 0 means off, and it is set before the callback because DoSay may
    // store a new time there.
    if (_timeToAutoNext != 0 && _idleTime > _timeToAutoNext) {
        _timeToAutoNext = 0;
        if (const Callback next = _onClickNextBt)
            next();
    }
    _autoTimeSpan += delta;
    // This second limit comes from the view settings and acts like a touch. In a demo battle it
    // never fires, but the caller's own timer above still does.
    if (_autoTimeSpan > ViewSettings::Get().npcDialogAutoNextTime && !IsDemoBattle()) {
        _autoTimeSpan = 0;
        HandleClickNextBt();
    }
}
