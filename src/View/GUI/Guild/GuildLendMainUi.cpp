/*
 * Runs the lending of heroes to the guild: one tab with the player's slots, one with the heroes
 * lent most. Slots are read afresh from IGuildManager for each redraw and each touch, so the page
 * keeps no copy that could grow old. Lending, taking back one hero and taking back all build a
 * list of slot changes and pass through Register, which sends them, redraws and shows what was
 * earned. The ranking is requested by its tab and handed to the page by Init.
 */
#include "View/GUI/Guild/GuildLendMainUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/TutorialTaskDB.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewFor4Hero.h"

#include <algorithm>

COMPONENT(GuildLendMainUiPanelUi)
COMPONENT(GuildLendHeroEntryUiCtrl)
COMPONENT(GuildLendHeroSettingPanelUi)
COMPONENT(GuildLendRankingPanelUi)

static constexpr int maxSlotCount = 10;

// ---- The screen ----

void GuildLendMainUiPanelUi::OnInit()
{
    mainTabCtrl->Clear();
    AddPage(0, "용병임대", "LendHero", "GUI/Guild/GuildLendHeroSettingPanelUi", [this](UiCtrl&) { bg->SetActive(false); });
    // Marks the tab while a slot that could earn something stands empty.
    mainTabCtrl->buttons[0].onUpdate = [](TabBehaviourInfo& tab) {
        tab.button->ShowRedMark(IGuildManager::Get().IsExistEmptyLendSlot());
    };
    AddPage(1, "임대순위", "LendRnaking", "GUI/Guild/GuildLendRankingPanelUi", [this](UiCtrl& page) {
        bg->SetActive(true);
        // The ranking is asked for when its page is shown. The callback holds that page, so the
        // answer reaches it without a search by name.
        talk::Send(*this, NetGetGuildLendRanking(),
            [shown = Ref<GuildLendRankingPanelUi>(dynamic_cast<GuildLendRankingPanelUi*>(&page))](
                const GetGuildRentCharacterRankingResult& result) { shown->Init(result.rankings); });
    });
    mainTabCtrl->Show(0);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildLentEnter);
}

// ---- Slots ----

static std::shared_ptr<Character> GetLentHero(const RentCharacter& slot)
{
    // Null for an empty slot, and also for a number the hero manager doesn't know, so callers have
    // to test the result.
    return slot.charNo > 0 ? ICharacterManager::Get().FindCharacter(slot.charNo) : nullptr;
}

static std::vector<RentCharacter> GetSlots()
{
    std::vector<RentCharacter> slots = IGuildManager::Get().own().rents;
    // The stored list may be shorter; filling it up to 10 lets callers use any slot index from 0
    // to 9.
    slots.resize(maxSlotCount);
    return slots;
}

// Three looks: a hero with price and button, a lock with its text, or a plus for a slot that is
// open and empty. A hero in a locked slot is shown along with the lock.
void GuildLendHeroEntryUiCtrl::UpdateWith(const std::shared_ptr<Character>& hero, int64_t price, const std::string& lockedBy)
{
    thumb->SetActive(bool(hero));
    if (hero)
        thumb->UpdateWith(hero);
    _name->SetText(hero ? hero->charDefCache()->Name() : "");
    lendPrice->SetText(hero ? I18N::Number(price) : "");
    getBtn->SetActive(bool(hero));
    lockObj->SetActive(!lockedBy.empty());
    lockText->SetText(lockedBy);
    plusObj->SetActive(!hero && lockedBy.empty());
}

void GuildLendHeroSettingPanelUi::OnInit()
{
    // The scene has to be bound before Refresh, because OnRefresh puts the heroes into it.
    _heroView = BackdropManager::BindHeroes(*this, "HeroLendBackdrop", _viewportTopLeft, _viewportBottomRight);
    _heroListCtrl->Init({});
    _heroListCtrl->cbClickedHeroListEntry = [this](const std::shared_ptr<Character>& hero) { OnClickHero(hero); };
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildLendHeroSettingPanelUi::OnRefresh(int)
{
    const std::vector<RentCharacter> slots = GetSlots();
    int64_t total = 0;
    // Built anew each time, or heroes already taken back would stay marked in the list.
    _heroListCtrl->selectedList.clear();
    for (int i = 0; i < maxSlotCount; i++) {
        const std::shared_ptr<Character> hero = GetLentHero(slots[size_t(i)]);
        total += GuildUtil::GetLendIncome(slots[size_t(i)]).GetSum();
        if (hero)
            _heroListCtrl->selectedList.push_back(hero->charNo);
        // Every position is set, with -1 for none, so that a hero who was taken back leaves the
        // scene.
        _heroView->SetCharId(i, hero ? hero->charId : -1);
    }
    _heroListCtrl->SetNeedRefresh();
    totalLend->SetText(I18N::Number(total));
    // Goes by the number in the slot, as OnClick_GetTotal does, so the button is on exactly when
    // that would send something.
    btnGetTotal->SetButtonEnabled(std::ranges::any_of(slots, [](const RentCharacter& slot) { return slot.charNo > 0; }));
    const int open = IGuildManager::Get().GetMyNobility();
    listView->Init(
        maxSlotCount,
        [this, slots, open](Object& entry, int index) {
            const RentCharacter& slot = slots[size_t(index)];
            auto& row = *layouts::FindPart<GuildLendHeroEntryUiCtrl>(entry);
            // The number of open slots equals the nobility. At 3, indexes 0 to 2 are open, and
            // index 3 is locked with the name of nobility 4.
            row.UpdateWith(GetLentHero(slot), GuildUtil::GetLendIncome(slot).GetSum(),
                index < open ? "" : GuildUtil::GetStringNobility(index + 1));
            // Set again on each fill, as the handlers carry the index of the slot the entry now
            // stands for.
            row.getBtn->SetClickHandler([this, index] { AskTakingBack(index); });
            row.thumb->customClickHandler = [this, index] { AskTakingBack(index); };
        },
        {}, {}, true);
}

void GuildLendHeroSettingPanelUi::OnClickHero(const std::shared_ptr<Character>& hero)
{
    const std::vector<RentCharacter> slots = GetSlots();
    const auto find = [&](int64_t charNo) {
        // Gives the first slot with that number, or 10 if there is none.
        return int(std::ranges::find(slots, charNo, &RentCharacter::charNo) - slots.begin());
    };
    // A hero already lent is offered for return, so he can't be put into a second slot.
    if (const int lent = find(hero->charNo); lent < maxSlotCount)
        return AskTakingBack(lent);
    // Empty slots have the number 0. At nobility 3 with two heroes lent in front, this gives 2 and
    // he is lent; with three it gives 3, which is still locked, and the toast appears.
    const int free = find(0);
    if (free >= IGuildManager::Get().GetMyNobility())
        return talk::Toast(Tr("빈_슬롯이_없습니다"));
    Register({{.idx = free, .charNo = hero->charNo}});
}

void GuildLendHeroSettingPanelUi::AskTakingBack(int slot)
{
    // A charNo of -1 empties the slot. The slot is remembered by index while the question is open.
    talk::Ask(*this, Tr("임대_복귀"), [this, slot] { Register({{.idx = slot, .charNo = -1}}); });
}

void GuildLendHeroSettingPanelUi::OnClick_GetTotal()
{
    // All returns go in one request, because Register turns away a second one while the first is
    // under way.
    std::vector<RegisterCharacter> changes;
    const std::vector<RentCharacter> slots = GetSlots();
    for (int i = 0; i < maxSlotCount; i++)
        if (slots[size_t(i)].charNo > 0)
            changes.push_back({.idx = i, .charNo = -1});
    if (!changes.empty())
        Register(std::move(changes));
}

void GuildLendHeroSettingPanelUi::Register(std::vector<RegisterCharacter> changes)
{
    // Drops a touch made during a request, which would otherwise be based on slots about to
    // change.
    if (IsWaiting())
        return;
    talk::Send(*this, NetRegisterGuildRentCharacter(std::move(changes)), [this](const RegisterGuildRentCharacterResult& result) {
        Refresh();
        // The two kinds of earnings are merged into one popup. Lending alone may earn nothing, and
        // then none opens.
        const auto rewards = RewardUtil::MergeRewards({result.rentTimeRewards, result.rentUserRewards});
        if (!rewards.empty())
            Open(RewardPopupUiParam{.rewardArray = rewards});
    });
}

// ---- The ranking ----

void GuildLendRankingPanelUi::OnTest()
{
    std::vector<GuildRentCharacterRank> rankings;
    // The counts are the first two digits, 11, 22, 13 and 23. They aren't in order, and Init shows
    // them as they come, without sorting.
    for (const int charId : {110010, 220010, 130010, 230010})
        rankings.push_back({.stoneId = CharacterUtil::CharIdToSoulstoneId(charId), .rentCnt = charId / 10000});
    Init(rankings);
}

void GuildLendRankingPanelUi::Init(const std::vector<GuildRentCharacterRank>& rankings)
{
    _emptyMark->SetActive(rankings.empty());
    for (size_t i = 0; i < ranks.size(); i++) {
        // The number of places is fixed by the layout: further rankings aren't shown, and a place
        // without one looks up id 0. A place whose hero has no definition is hidden, and the rest
        // of the loop relies on that before it reads rankings[i] again.
        const int charId = i < rankings.size() ? CharacterUtil::SoulstoneIdToMinRarityCharId(rankings[i].stoneId) : 0;
        const CharacterDef* hero = CharacterDB::Get().FindDef(charId);
        ranks[i].root->SetActive(hero);
        if (!hero)
            continue;
        ranks[i].thumb->UpdateWith(hero, {.disableRarityStar = true});
        // The thumbs are only for looking at here, unlike those in the slots, which react to a
        // touch.
        ranks[i].thumb->EnableTouch(false);
        ranks[i].userName->SetText(hero->Name());
        ranks[i].lendCount->SetText(std::to_string(rankings[i].rentCnt));
    }
}
