#include "View/GUI/Forge/ForgePageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/LogicEvents.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/Sound/SoundManager.h"

// Whoever holds one keeps the page still and its buttons covered.
class ForgePageUi::Working {
public:
    explicit Working(ForgePageUi& page) : _page(&page)
    {
        page._workCount++;
        page._backSp->SetActive(true);
    }
    ~Working()
    {
        if (!_page)
            return;
        _page->_backSp->SetActive(--_page->_workCount > 0);
        _page->SetNeedRefresh();
    }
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
    _nameLb->SetText("");
    _gradeLb->SetText("");
    if (!_baseItem)
        return;
    const ItemDef& def = ItemDB::Inst().GetDef(_baseItem->itemId);
    _baseItemUi->UpdateWith(*_baseItem);
    _nameLb->SetText(def.Name());
    _nameLb->SetColor(EntryOrFirst(ViewSettings::Instance().inven.rarityNameColors, def.rarity));
    _gradeLb->SetText(ItemRarityNames::GetTypeString(def.rarity));
}

void ForgePageUi::ShowCaution(const std::string& text)
{
    _cautionTextFrame->SetActive(!text.empty());
    _cautionText->SetText(text);
}

int ForgePageUi::GetHeldGold() { return IPlayerManager::Get().GetPlayerData().gold; }
void ForgePageUi::PlaySound(std::string_view id) { SoundManager::Instance()->PlaySoundId(id); }

// ---- Work ----

void ForgePageUi::Start(Work work) { routines::Start(this, DoWork(std::move(work))); }

Routine ForgePageUi::DoWork(Work work)
{
    const Working working(*this);
    for (int i = 0; i < 2 && work.isHammered; i++) {
        PlaySound("sfx_gear_craft");
        co_await Seconds(1);
    }
    constexpr float flight = 0.3f, allThrows = 0.4f, rest = 0.8f;
    const size_t count = work.throws.size();
    for (size_t i = 0; i < count; i++) {
        const auto& [thumb, def, left, needed] = work.throws[i];
        thumb->UpdateWith(def, left, needed);
        PlaySound("sfx_gear_in");
        thumb->StartThrowingAnimation(
            _baseItemUi->GetObject(), flight, flight, i + 1 == count, [flash = _baseItemFlashEffect](bool isFinal) {
                if (!isFinal || !flash)
                    return;
                flash->SetActive(false);
                flash->SetActive(true);
            });
        co_await Seconds(allThrows / float(count));
    }
    if (!work.isHammered)
        PlaySound("sfx_gear_upgrade");
    co_await Seconds(rest);
    ShowResult(work);
}

void ForgePageUi::ShowResult(const Work& work)
{
    if (work.returnsJewels)
        GuiManager::Get().ShowInstantError(Tr("제련_보석_반환"), 1, false, 0.7f);
    const auto end = [this, then = work.then] {
        ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
        SetNeedRefresh();
        if (const auto last = then)    // may close this page
            last();
    };
    const Ref<UiCtrl> popup = work.result ? GuiManager::Get().ShowPopup(work.result->shownAs, *work.result)
        : work.failure != UiId::Invalid   ? GuiManager::Get().ShowPopup(work.failure)
                                          : nullptr;
    if (!popup)
        return end();
    popup->SetResultCb([end, life = Opening().GetLife()] {
        if (life.IsAlive())
            end();
    });
}
