/*
 * Turns presses into books that one hero reads, and keeps his level, gauge and book counts up to
 * date on the page. Presses on a book or on the level button put books into _batch, and its
 * answers drive the effects. What waits there is sent on a click elsewhere, on Escape or when the
 * page is disabled. The button for the highest level works out the whole climb first, asks in a
 * popup, then sends at once or joins the batch. Init must come before any press, as the handlers
 * use _hero unchecked.
 */
#include "View/GUI/Barrack/HeroInfoLevelPageUi.h"

#include "DB/CharLevelDB.h"
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/GameUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Barrack/MaxLevelPopUpUiParam.h"
#include "View/GUI/Barrack/ShowOnce.h"
#include "View/GUI/Base/Talk.h"
#include "View/Sound/SoundManager.h"

#include <numeric>

COMPONENT(HeroInfoLevelPageUi)

static constexpr const char* ownButtons = "exp";
static int GetPlayerLv() { return IPlayerManager::Get().GetPlayerData().lv; }
// The experience needed to leave a level stands in the row of the level after it: for lv 4 this
// reads row 5.
static int GetNeededExp(int lv) { return CharLevelDB::Get().GetDef(lv + 1).exp; }

void HeroInfoLevelPageUi::Init(std::shared_ptr<ICharacter> hero)
{
    _hero = std::move(hero);
    SetNeedRefresh();
}

void HeroInfoLevelPageUi::OnInit()
{
    _isGuideOpen = false;
    // The tag lets the handler in OnEnableUI tell these buttons from a click elsewhere, so that
    // pressing them again doesn't send the batch early.
    for (const Ref<UISmartButton>& button : {_levelupBt, _maxLevelupBt})
        button->AddFilter(ownButtons);
    _levelupBt->SetPressingHandler([this](UISmartButton&, int seqNo, int inc) { OnPressingLevelUp(seqNo, inc); });

    _bookIds.clear();
    for (const StockItemDef* book : StockItemDB::Get().FindExpItemDef())
        _bookIds.push_back(book->id);
    // One book for a slot: with six kinds and four slots the last two are dropped, and with fewer
    // kinds than slots UpdateBooks hides the rest.
    _bookIds.resize(std::min(_bookIds.size(), _books.size()));
    for (int i = 0; i < int(_bookIds.size()); i++) {
        UISmartButton& button = *_books[size_t(i)].button;
        button.AddFilter(ownButtons);
        // The handler keeps the index and not the id, so _bookIds must keep its order and length
        // from here on.
        button.SetPressingHandler([this, i](UISmartButton& pressed, int, int inc) {
            OnPressingBook(i, inc, pressed.GetPressState() == UISmartButton::PressState::Hold);
        });
    }
    for (Event<>* event : {&LogicEvents::onCharactersModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] { SetNeedRefresh(); });
}

// ---- What is sent, and when ----

void HeroInfoLevelPageUi::OnEnableUI()
{
    ListenWhileEnabled(UISmartButton::commonHandler, [this](std::function<void(bool)> onEnd) {
        // onEnd gets true only if sending failed. With nothing waiting, or after a click on this
        // page's own buttons, it gets false at once.
        if (_batch.IsEmpty() || !HeroMainUi::IsClickElsewhere(ownButtons))
            return onEnd(false);
        _batch.Send([onEnd](bool isOk) { onEnd(!isOk); });
    });
}

void HeroInfoLevelPageUi::OnDisableUI()
{
    _batch.Send([](bool) {});
}

EscapeKey HeroInfoLevelPageUi::OnEscapeKey()
{
    if (_batch.IsEmpty())
        return EscapeKey::Pass;
    // Escape is held back until the waiting books are sent, and is then raised again. If sending
    // fails, it goes no further.
    _batch.Send([](bool isOk) {
        if (isOk)
            IMainFrame::Get().HandleEscapeKey(false);
    });
    return EscapeKey::Taken;
}

// ---- What it shows ----

void HeroInfoLevelPageUi::OnRefresh(int)
{
    if (_hero)
        UpdateLevel();
}

void HeroInfoLevelPageUi::UpdateLevel()
{
    const int lv = _hero->lv;
    // Levels count from zero here, so lv 9 is shown as "Lv. 10" and the one after it as "Lv. 11".
    _lvCurr->SetText(Format("Lv. {0}", lv + 1));
    _lvNext->SetText(Format("Lv. {0}", lv + 2));
    const bool canGrow = lv < GetPlayerLv();
    for (const Ref<Object>& element : _disableGoWhenMaxLv)
        element->SetActive(canGrow);
    // At the highest level next equals lv, so the stats are compared with themselves and never
    // with a level past the end.
    const int next = std::min(lv + 1, MiscDB::Get().charMaxLv0b());
    baseStat->UpdateStatInfo(*_hero, {lv, _hero->grade}, {next, _hero->grade});
    UpdateExpGauge();
    UpdateBooks();
    ICharRedMarkManager::Get().ExecuteCommandToAllReceiver(CharRedMarkCommandType::LvUp);
}

void HeroInfoLevelPageUi::UpdateExpGauge()
{
    const int needed = GetNeededExp(_hero->lv);
    // A need of 0 counts as full too, since it is the divisor below.
    if (_hero->lv >= MiscDB::Get().charMaxLv0b() || needed == 0) {
        _expGauge->SetValue(1);
        return _expPercentDesc->SetText(Tr("MAX"));
    }
    _expGauge->SetValue(float(_hero->exp) / float(needed));
    // Widened before multiplying, as exp * 100 would overflow an int from about 21 million on. The
    // division rounds down: 150 of 400 gives 37%.
    _expPercentDesc->SetText(Format("{0}/{1} ({2}%)", _hero->exp, needed, int64_t(_hero->exp) * 100 / needed));
}

void HeroInfoLevelPageUi::UpdateBooks()
{
    int total = 0;
    for (size_t i = 0; i < _books.size(); i++) {
        const BookSlotUi& slot = _books[i];
        const bool isUsed = i < _bookIds.size();
        slot.place->SetActive(isUsed);
        if (!isUsed)
            continue;
        const int count = IItemManager::Get().GetStackItemQuantity(_bookIds[i]);
        total += count;
        slot.icon->Setup(Reward(RewardType::General, 0, _bookIds[i]), {.showCount = false});
        slot.icon->EnableTouch(false);
        slot.exp->SetText("+" + I18N::Number(StockItemDB::Get().GetDef(_bookIds[i]).useParam));
        slot.plus->SetActive(count < 1);
        slot.count->SetText(std::to_string(count));
    }
    const bool isHighest = _hero->lv >= MiscDB::Get().charMaxLv0b();
    for (const Ref<UISmartButton>& button : {_levelupBt, _maxLevelupBt}) {
        button->SetClickMsgForDiabledState(isHighest ? Tr("이미_최대_레벨입니다") : "");
        // One book of any kind is enough to enable both buttons; whether it suffices for a level
        // is found out on the press.
        button->SetButtonEnabled(total > 0 && !isHighest);
    }
}

// ---- Limits ----

bool HeroInfoLevelPageUi::CheckWithLevel()
{
    // The highest level is tested first, so a hero who has reached it gets the message and not the
    // guide, even if he is also at the player's level.
    if (_hero->lv >= MiscDB::Get().charMaxLv0b())
        talk::Tell(Tr("이미_최대_레벨입니다"));
    else if (_hero->lv >= GetPlayerLv())
        ShowLevelUpGuide();
    else
        return false;
    return true;
}

void HeroInfoLevelPageUi::ShowLevelUpGuide()
{
    // A held button comes here again and again. The flag keeps the guide from opening twice and
    // falls when the guide gives its result.
    if (std::exchange(_isGuideOpen, true))
        return;
    if (const Ref<UiCtrl> guide = Open(UiId::HeroLvupGuideUi))
        guide->SetResultCb(*this, [this](const UiResult&) { _isGuideOpen = false; });
}

// ---- Reading ----

void HeroInfoLevelPageUi::OnPressingBook(int index, int count, bool isHeld)
{
    if (GrowthBatch::IsUnderWay())
        return;
    const int bookId = _bookIds[size_t(index)];
    const auto item = IItemManager::Get().FindStackItem(bookId);
    if (!item || item->stack <= 0)
        return _batch.Send([bookId](bool) {
            if (HeroMainUi::Instance)
                HeroMainUi::Instance->ShowItemPopup(bookId);
        });
    if (_hero->lv >= MiscDB::Get().charMaxLv0b() || count < 1)
        return;
    const int playerLv = GetPlayerLv(), exp = StockItemDB::Get().GetDef(bookId).useParam;
    if (CharacterUtil::CheckLevelMaxExp(playerLv, _hero->lv, _hero->exp, 0))
        return ShowLevelUpGuide();
    int used = 0;    // no more than the hero can take in
    // Tries one book at a time on a copy of the hero's level and experience. It ends at the number
    // asked for, at the end of the stack, or once he can take no more: asked for 5 with 3 in the
    // stack, it uses 3 at most. The checks above make sure that at least one is used.
    for (LvAndExp now{_hero->lv, _hero->exp};
         used < std::min(count, item->stack) && !CharacterUtil::CheckLevelMaxExp(playerLv, now.lv, now.exp, 0); used++)
        now = GameUtil::CalcCharacterLvExp(now, exp, playerLv);
    StepEffects effects;
    _batch.Use({{item->itemNo, _hero->charNo, used}}, [&](const DefaultResult& result) { ShowEffects(result, isHeld, effects); });
    UpdateLevel();
}

void HeroInfoLevelPageUi::OnPressingLevelUp(int seqNo, int levels)
{
    if (GrowthBatch::IsUnderWay())
        return;
    // A new press clears the stop. Without the flag, a button still held after a refusal would
    // show the same message at each repeat.
    if (seqNo == 0)
        _isStreakOver = false;
    if (_isStreakOver || CheckWithLevel())
        return;
    StepEffects effects;
    // The steps share one StepEffects, so gaining three levels in one call plays the light, the
    // sound and the flash once.
    for (int i = 0; i < levels && !_isStreakOver; i++)
        _isStreakOver = DoLevelUpOnce(effects) == StepResult::Stop;
}

// Books in the order of the table. Each kind is reckoned from all that the level takes.
HeroInfoLevelPageUi::StepResult HeroInfoLevelPageUi::DoLevelUpOnce(StepEffects& effects)
{
    if (CheckWithLevel())
        return StepResult::Stop;
    // At least 1, so that a hero whose experience already fills the level still has a need and the
    // divisions below pick a book.
    const int needed = std::max(GetNeededExp(_hero->lv) - _hero->exp, 1);
    int total = 0, used = 0, given = 0;
    std::vector<UseItem> uses;
    for (int bookId : _bookIds) {
        const auto item = IItemManager::Get().FindStackItem(bookId);
        const int exp = StockItemDB::Get().GetDef(bookId).useParam;
        if (!item || item->stack <= 0 || exp <= 0)
            continue;
        // Counted even after the need is met, so that used == total below really means that no
        // book is left.
        total += item->stack;
        if (given >= needed)
            continue;
        // Rounded up, and from the whole need, not from what is still missing. For a need of 100
        // with three books of 30 and many of 50, it takes 3 and then 2, which gives 190.
        const int count = std::min((needed + exp - 1) / exp, item->stack);
        uses.push_back({item->itemNo, _hero->charNo, count});
        given += count * exp;
        used += count;
    }
    // Books are used only if they reach the next level; otherwise the batch stays as it was.
    if (total == 0 || given < needed) {
        talk::Toast(Tr(total == 0 ? "경험치_아이템을_모두_사용하였습니다" : "경험치_아이템이_부족합니다"));
        return StepResult::Stop;
    }
    _batch.Use(uses, [&](const DefaultResult& result) { ShowEffects(result, false, effects); });
    UpdateLevel();
    if (used == total)
        talk::Toast(Tr("경험치_아이템을_모두_사용하였습니다"));
    return StepResult::GoOn;
}

// ---- To the highest level at once ----

void HeroInfoLevelPageUi::OnClickMaxLevelUpBt()
{
    if (GrowthBatch::IsUnderWay() || CheckWithLevel())
        return;
    const int playerLv = GetPlayerLv();
    LvAndExp reached{_hero->lv, _hero->exp};
    std::vector<UseItem> uses;
    for (int bookId : _bookIds) {
        const auto item = IItemManager::Get().FindStackItem(bookId);
        const int exp = StockItemDB::Get().GetDef(bookId).useParam;
        int count = 0;
        // The level reached carries over from one kind to the next, and counting ends with the
        // book that brings the hero to the player's level. Later kinds then count 0 and aren't
        // sent.
        for (; item && exp > 0 && count < item->stack && reached.lv < playerLv; count++)
            reached = CharacterUtil::CalcNewLvAndExp(reached, exp, playerLv);
        if (count > 0)
            uses.push_back({item->itemNo, _hero->charNo, count});
    }
    // Books that would add experience but no level aren't offered here.
    if (reached.lv == _hero->lv)
        return talk::Toast(Tr("경험치_아이템이_부족합니다"));
    // The list is captured by value, as the popup answers after this method has returned.
    Open(MaxLevelPopUpUiParam{.useItems = uses, .oldLv = _hero->lv, .newLv = reached.lv}, [this, uses](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            DoMaxLevelUp(uses);
    });
}

// It joins what waits to be sent; else the server is asked at once.
void HeroInfoLevelPageUi::DoMaxLevelUp(const std::vector<UseItem>& uses)
{
    const auto show = [this](const DefaultResult& result) {
        StepEffects effects;
        ShowEffects(result, false, effects);
        UpdateLevel();
    };
    if (_batch.IsEmpty())
        talk::Send(*this, NetStockItemUse(uses), show);
    else
        _batch.Use(uses, show);
}

// ---- Effects ----

void HeroInfoLevelPageUi::ShowEffects(const DefaultResult& result, bool isQuiet, StepEffects& effects)
{
    if (!result.changed || !result.changed->characters || result.changed->characters->empty())
        return;
    const bool isLevelUp = std::ranges::any_of(*result.changed->characters, [](const auto& change) { return bool(change.lv); });
    // The exchange comes last, so a quiet gain doesn't use up the light, and a level gained later
    // in the same step can still show it.
    if ((isLevelUp || !isQuiet) && !std::exchange(effects.hasLight, true))
        ShowOnce(isLevelUp ? *_levelUpFx : *_gainFx, _expGauge->GetObject());
    // Not bound to isQuiet: a held book button stays dark without a new level but is still heard.
    if (!std::exchange(effects.hasSound, true))
        SoundManager::Get().PlaySoundId("sfx_char_levelup");
    if (isLevelUp && HeroMainUi::Instance && !std::exchange(effects.hasFlash, true))
        HeroMainUi::Instance->heroPortrait->ShowPowerUpEffect(_hero->charDefCache()->charType);
}
