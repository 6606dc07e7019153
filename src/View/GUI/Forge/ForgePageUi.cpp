/*
 * Holds what the forge's pages share: the head with the item, the caution text and the show that
 * plays while something is made. A page calls Start with a Work; DoWork then plays blows, throws
 * and lights in turn and ends in ShowResult, which opens a popup and runs the page's follow-up.
 * Meanwhile a Working object locks input and holds refreshes back, so the outcome isn't seen
 * early.
 */
#include "View/GUI/Forge/ForgePageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/LogicEvents.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/Sound/SoundManager.h"

// Whoever holds one keeps the page still, and the player there until he has seen what comes of it.
class ForgePageUi::Working {
public:
    explicit Working(ForgePageUi& page) : _page(&page)
    {
        // Counted rather than flagged, so that several holders can overlap and the page rests when
        // the last one goes.
        page._workCount++;
        page._backSp->SetActive(true);
        GuiManager::Get().LockUserInput();
    }
    ~Working()
    {
        // The manager may already be gone when a routine is torn down. The unlocking comes before
        // the test of the page, as input must be freed even if the page no longer exists.
        if (GuiManager::Instance)
            GuiManager::Get().UnlockUserInput();
        if (!_page)
            return;
        // The count goes down before the refreshes are asked for, since page and forge skip them
        // while work is going on.
        _page->_backSp->SetActive(--_page->_workCount > 0);
        _page->_baseItemFlashEffect->SetActive(false);
        _page->SetNeedRefresh();
        if (_page->_mainUi)
            _page->_mainUi->SetNeedRefresh();
    }
    // A copy would unlock the input and lower the count a second time.
    Working(const Working&) = delete;

private:
    Ref<ForgePageUi> _page;
};

void ForgePageUi::OnInit()
{
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
}

void ForgePageUi::SetItem(std::shared_ptr<IItem> item, ForgeMainUi& forge)
{
    _baseItem = std::move(item);
    // Until this is set OnRefresh does nothing, so it has to come before Refresh.
    _mainUi = &forge;
    _baseItemFlashEffect->SetActive(false);
    _backSp->SetActive(false);
    OnItemSet();
    Refresh();
}

void ForgePageUi::OnRefresh(int /*flags*/)
{
    if (IsWorking() || !_mainUi)
        return;
    ShowHead();
    ShowItem();
}

void ForgePageUi::ShowHead()
{
    _baseItemUi->SetActive(bool(_baseItem));
    // Emptied first, so that no name or grade of an earlier item stays when there is none.
    _nameLb->SetText("");
    _gradeLb->SetText("");
    if (!_baseItem)
        return;
    const ItemDef& def = ItemDB::Get().GetDef(_baseItem->itemId);
    _baseItemUi->UpdateWith(*_baseItem);
    _nameLb->SetText(def.Name());
    _nameLb->SetColor(EntryOrFirst(ViewSettings::Get().inven.rarityNameColors, def.rarity));
    _gradeLb->SetText(ItemRarityNames::GetTypeString(def.rarity));
}

void ForgePageUi::ShowCaution(const std::string& text)
{
    _cautionTextFrame->SetActive(!text.empty());
    _cautionText->SetText(text);
}

int ForgePageUi::GetHeldGold() { return IPlayerManager::Get().GetPlayerData().gold; }
void ForgePageUi::PlaySound(std::string_view id) { SoundManager::Get().PlaySoundId(id); }

// ---- Work ----

void ForgePageUi::Start(Work work) { routines::Start(this, DoWork(std::move(work))); }

// The light flares up and dies away.
void ForgePageUi::Flash()
{
    _baseItemFlashEffect->SetActive(true);
    // Swell leaves the light at twice its size, so the scale is put back.
    _baseItemFlashEffect->GetObject().SetLocalScale({1, 1, 1});
    tweens::Number(AnyRef(&GetObject()), 1, 0, [light = _baseItemFlashEffect](float alpha) { light->SetAlpha(alpha); },
        {.duration = 0.5f, .ease = Ease::SineOut});
}

// It grows until something else has come of the item.
void ForgePageUi::Swell(float seconds)
{
    _baseItemFlashEffect->SetActive(true);
    tweens::Number(AnyRef(&GetObject()), 0, 1,
        [light = _baseItemFlashEffect](float share) {
            light->SetAlpha(share);
            // From half size at share 0 through 1.25 at 0.5 to double size at 1.
            light->GetObject().SetLocalScale(Vec3{1, 1, 1} * (0.5f + 1.5f * share));
        },
        {.duration = seconds, .ease = Ease::SineIn});
}

// Takes the work by value, as the routine outlives the call that started it and reads it after
// each wait.
Routine ForgePageUi::DoWork(Work work)
{
    // Lives as long as the routine, so input is also released if the routine is destroyed halfway.
    const Working working(*this);
    // Two blows a second apart, for hammered work alone.
    for (int i = 0; i < 2 && work.way == Work::Way::Hammered; i++) {
        Flash();
        PlaySound("sfx_gear_craft");
        co_await Seconds(1);
    }
    // The throws share 0.4 seconds: four of them start 0.1 apart, and as a flight takes 0.3, they
    // overlap in the air.
    constexpr float flight = 0.3f, allThrows = 0.4f, fading = 2.5f;
    const size_t count = work.throws.size();
    for (size_t i = 0; i < count; i++) {
        const auto& [thumb, def, left, needed] = work.throws[i];
        thumb->UpdateWith(def, left, needed);
        PlaySound("sfx_gear_in");
        thumb->StartThrowingAnimation(
            _baseItemUi->GetObject(), flight, flight, i + 1 == count, [page = Ref<ForgePageUi>(this)](bool isFinal) {
                if (isFinal && page && page->IsWorking())
                    page->Flash();
            });
        // With four throws that makes three pauses, or a fourth if the work asks for one after the
        // last.
        if (i + 1 < count || work.pausesAfterLast)
            co_await Seconds(allThrows / float(count));
    }
    // Otherwise the last piece sets off the flash on arrival; with nothing thrown it has to come
    // from here.
    if (count == 0)
        Flash();
    if (work.way == Work::Way::Forged)
        PlaySound("sfx_gear_upgrade");
    co_await Seconds(work.rest);
    if (work.way == Work::Way::Dissolved) {
        Swell(fading);
        co_await Seconds(fading);
    }
    // Working is still held here and ends right after, so the refresh follows once the popup has
    // been opened.
    ShowResult(work);
}

void ForgePageUi::ShowResult(const Work& work)
{
    if (work.returnsJewels)
        talk::Toast(Tr("제련_보석_반환"), 1, false, 0.7f);
    // The follow-up is copied because the work is gone before a popup is answered. It is copied
    // once more before the call, so that it survives if the page goes, and this closure with it.
    const auto end = [this, then = work.then] {
        ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
        SetNeedRefresh();
        if (const auto last = then)    // may close this page
            last();
    };
    // A result takes precedence over a failure; with neither there is nothing to wait for, and the
    // end comes at once.
    const Ref<UiCtrl> popup = work.result ? Open(work.result->shownAs, *work.result)
        : work.failure != UiId::Invalid   ? Open(work.failure)
                                          : nullptr;
    if (!popup)
        return end();
    popup->SetResultCb(*this, [end] { end(); });
}
