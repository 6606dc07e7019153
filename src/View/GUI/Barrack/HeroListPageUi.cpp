/*
 * Shows the heroes a player has, and those still missing, as a scrolling grid of cards in up to
 * four sections. Changes of filter call UpdateList directly, while data events ask for a refresh
 * that leads there. UpdateList clears the old list and lays out a new one from CollectSections. It
 * places a holder for each entry; the card itself comes from a pool when the holder calls
 * onEntryVisible, or when a tutorial needs it. Cards, holders and copied templates are recorded in
 * three lists, from which Clear gives them back.
 */
#include "View/GUI/Barrack/HeroListPageUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/SummonHero.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Rewards/SceneChange.h"
#include "View/GUI/Slots/CommonUiObjPools.h"
#include "View/Util/GuiUtil.h"

#include <set>

COMPONENT(HeroListPageUi)

static constexpr float margin = 14;    // beside the cards, and between them

void HeroListPageUi::OnInit()
{
    for (Event<>* event : {&LogicEvents::onCharactersModified, &LogicEvents::onItemsModified})
        Listen(*event, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onTutorialSkip, [this](int) { SetNeedRefresh(); });

    _mainDropDown->SetupBirthGrades(_gradeIndex = 0, [this](int index) {
        _gradeIndex = index;
        UpdateList(true);
    });

    _mainTab->Clear();
    constexpr BattleType roles[] = {{}, BattleType::Defender, BattleType::Attacker, BattleType::Magician, BattleType::Supporter};
    // Tab 0 stands for all roles, so the first element of roles is just a filler and the filter
    // becomes -1. The array is copied into the handler, which outlives this method.
    for (int i = 0; i < int(std::size(roles)); i++)
        _mainTab->Setup(i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(roles[i]), TabState::Enable,
            [this, roles](int idx, TabState state) {
                if (state != TabState::Enable)
                    return;
                _battleType = idx == 0 ? -1 : int(roles[idx]);
                // The tab for all starts at the top; a role tab keeps the scroll position as far
                // as the new list allows.
                UpdateList(idx == 0);
            });
}

void HeroListPageUi::Init(JobType jobType)
{
    _jobType = jobType;
    // On the first call no tab is chosen yet, and showing tab 0 fills the list through its
    // handler. Later the chosen role stays and the list is rebuilt directly.
    if (_mainTab->GetCurrIdx() < 0)
        _mainTab->Show(0);
    else
        UpdateList(true);
}

void HeroListPageUi::OnClose()
{
    ICharacterManager::Get().ClearAllNewState();
    Clear();
}

// While the list is pressed the refresh is put off, not dropped: it asks for another one.
// Refreshes keep the scroll position.
void HeroListPageUi::OnRefresh(int)
{
    if (_heroListScrollView->IsPressed())
        return SetNeedRefresh();    // the card under the finger would go
    UpdateList(false);
}

// ---- Who is in the list ----

bool HeroListPageUi::IsWanted(const CharacterDef& def) const
{
    // JobType::None, a negative _battleType and grade index 0 each switch their filter off. The
    // other indexes of the dropdown are compared with birthGrade directly, so they must be the
    // grades themselves.
    return (_jobType == JobType::None || def.job == _jobType) && (_battleType < 0 || int(def.battle) == _battleType)
        && (_gradeIndex == 0 || def.birthGrade == _gradeIndex);
}

std::vector<HeroListPageUi::Section> HeroListPageUi::CollectSections() const
{
    Section summonable{"Summonable", ""}, party{"PartyChars", "파티사용_영웅"}, others{"NonPartyChars", "미사용_영웅"},
        missing{"NoHave", "미보유_용병"};
    // Heroes that the player has at no rarity, one for each soulstone. They are filtered by their
    // definition of lowest rarity, owned ones below by their present definition.
    for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs()) {
        const CharacterDef& def = CharacterUtil::GetMinRarityCharDef(stone->baseCharId);
        if (IsWanted(def) && FrontInfo::CanService(int(def.serviceType))
            && !ICharacterManager::Get().FindCharacterRegardlessRarity(stone->baseCharId))
            (CharacterUtil::IsSummonable(def, false) ? summonable : missing).entries.push_back({.def = &def});
    }
    const PartyUtil::HeroesByParty heroes = PartyUtil::GetHeroesByParty();
    const auto add = [this](Section& section, const auto& list, bool isParty) {
        for (const auto& hero : list)
            if (IsWanted(*hero->charDefCache()))
                section.entries.push_back({hero, hero->charDefCache(), isParty});
    };
    add(party, heroes.members, true);
    add(others, heroes.others, false);
    // This is the order on the screen.
    return {std::move(summonable), std::move(party), std::move(others), std::move(missing)};
}

// ---- Laying it out ----

void HeroListPageUi::UpdateList(bool resetScroll)
{
    // Must come first: the steps below fill the same three lists again.
    Clear();
    const float width = _heroListScrollView->GetPanel()->GetViewSize().x;
    // A view 640 wide with cards of 200 gives int(626 / 200) = 3 columns. At least 1, because
    // AddHolders divides by it.
    _entryColumns = std::max(int((width - margin) / _entryWidth), 1);
    constexpr float roomForMarks = 6;    // they stand out above the first cards
    AddCopy(*_splitterTempl, roomForMarks)->Get<UIElement>()->SetAlpha(0);
    // The running lower edge of what is laid out. It goes down into the negative, and each section
    // starts where the one before ended.
    float y = 0;
    for (const Section& section : CollectSections()) {
        if (section.entries.empty())
            continue;
        if (!section.title.empty())
            AddHeading(section, y);
        AddHolders(section, y);
    }
    constexpr int maxHeroes = 100;
    _heroCntLb->SetText(Format("{0} [f4f0e4]{1}[-] / {2}", Tr("보유"), ICharacterManager::Get().GetCharacterCnt(), maxHeroes));
    // Both calls below depend on the bounds, which still belong to the former list until they are
    // marked.
    _heroListScrollView->MarkBoundsStale();
    if (resetScroll)
        _heroListScrollView->ResetPosition();
    else
        _heroListScrollView->RestrictWithinBounds(true);
}

void HeroListPageUi::Clear()
{
    for (const Ref<Object>& entry : _entryUis)
        CommonUiObjPools::Get().heroWideListEntryUiPool().ReleaseObj(entry);
    for (const Ref<UIScrollViewEntryHolder>& holder : _entryHolders) {
        // A holder refers to its card and has a callback into this page, so its references go
        // before it returns to the pool.
        holder->ClearRefs();
        CommonUiObjPools::Get().heroWideListEntryHolderPool().ReleaseObj(holder->GetObject());
    }
    // The copies aren't pooled. They have to be gone at once, since UpdateList goes straight on to
    // fill the same scroll view.
    for (const Ref<Object>& misc : _miscObjs)
        world::DestroyNow(misc);
    _entryUis.clear();
    _entryHolders.clear();
    _miscObjs.clear();
}

// Keeps the template's x and takes only y from the caller. The copy is recorded in _miscObjs, so
// Clear destroys it and the caller must not.
Ref<Object> HeroListPageUi::AddCopy(Object& templ, float y)
{
    const Ref<Object> made = world::Clone(templ, &_heroListScrollView->GetObject());
    made->SetLocalPosition({templ.GetLocalPosition().x, y, 0});
    made->SetActive(true);
    _miscObjs.push_back(made);
    return made;
}

void HeroListPageUi::AddHeading(const Section& section, float& y)
{
    constexpr float lineGap = 10, titleGap = 2;
    y -= lineGap;
    AddCopy(*_splitterTempl, y);
    y -= lineGap;
    const Ref<UILabel> title = AddCopy(*_captionTempl, y)->FindDown<UILabel>(true);
    title->SetText(Format("{0}  [a9b8d4]{1}[-]", Tr(section.title), section.entries.size()));
    // Measured once the text is in, then the title is moved to its final place. From y = 0 and
    // with a height of 24, the splitter is at -10, half is 14, the title's centre is at -34, and y
    // ends at -48.
    const float half = float(title->GetHeight()) / 2 + titleGap;
    title->GetObject().SetLocalPosition({_captionTempl->GetLocalPosition().x, y - half, 0});
    y -= 2 * half;
}

void HeroListPageUi::AddHolders(const Section& section, float& y)
{
    // Centre of the first card. With a view of 640, cards of 200 by 100, a margin of 14 and y =
    // -48 it is (-213, -98). In 3 columns, card 4 is then in row 1, column 1, at (-13, -198).
    const float left = -_heroListScrollView->GetPanel()->GetViewSize().x / 2 + (_entryWidth + margin) / 2,
                top = y - _entryHeight / 2;
    for (int i = 0; i < int(section.entries.size()); i++) {
        const Ref<Object> object = CommonUiObjPools::Get().heroWideListEntryHolderPool().AcquireObj();
        object->SetParent(&_heroListScrollView->GetObject(), false);
        y = top - _entryHeight * float(i / _entryColumns);
        object->SetLocalPosition({left + _entryWidth * float(i % _entryColumns), y, 0});
        const Ref<UIScrollViewEntryHolder> holder = object->Get<UIScrollViewEntryHolder>();
        _entryHolders.push_back(holder);
        holder->groupName = section.name;
        holder->index = i;
        holder->charNameKey = section.entries[size_t(i)].def->nameKey;
        // The entry is copied, because the sections are gone after UpdateList and the callback may
        // run much later.
        holder->onEntryVisible = [this, entry = section.entries[size_t(i)]](
                                     UIScrollViewEntryHolder& seen, const std::string&, int) { AttachEntry(seen, entry); };
        object->SetActive(true);
        // Comes last, as attaching a card uses the position and the callback set above.
        holder->TryAttachEntryUi();
    }
    // From the centre of the last row to its lower edge. An empty section would wrongly take half
    // a card here, so UpdateList passes over those.
    y -= _entryHeight / 2;
}

HeroWideListEntryUi& HeroListPageUi::AttachEntry(UIScrollViewEntryHolder& holder, const Entry& entry)
{
    // A holder keeps its card, so calling this again takes no second one from the pool.
    if (holder.attachedEntryUi)
        return *holder.attachedEntryUi->Get<HeroWideListEntryUi>();
    const Ref<Object> object = CommonUiObjPools::Get().heroWideListEntryUiPool().AcquireObj();
    holder.attachedEntryUi = object;
    _entryUis.push_back(object);
    object->SetParent(&_heroListScrollView->GetObject(), false);
    object->SetLocalPosition(holder.GetObject().GetLocalPosition());
    object->SetActive(true);
    UIDragRelay::AddToAll(*object);
    HeroWideListEntryUi& card = *object->Get<HeroWideListEntryUi>();
    // Set on each attachment, since a card from the pool may have served another entry before.
    card.onClickEntryUi = [this](const HeroWideListEntryUi& clicked) { OnClickHeroEntry(clicked); };
    card.onClickSummonBt = [this](const HeroWideListEntryUi& clicked) { OnClickSummonBt(clicked); };
    if (entry.hero)
        card.UpdateWith(entry.hero, entry.isParty);
    else
        card.UpdateWith(*entry.def);
    return card;
}

// ---- Touches ----

void HeroListPageUi::OnClickHeroEntry(const HeroWideListEntryUi& entry) const
{
    // Either the hero or a charId is given, never both.
    HeroMainUi::Open({.hero = entry.hero, .charId = entry.hero ? 0 : entry.charDef->id});
}

void HeroListPageUi::OnClickSummonBt(const HeroWideListEntryUi& entry)
{
    SummonHero(*this, entry.charDef->id, [this](int charId) {
        // With both tricks cleared, FindButtonForTutorial no longer turns the card of an owned
        // hero into one to summon.
        ITutorialManager::Get().ClearTrick(TutorialTrickType::ShowSummonBt);
        ITutorialManager::Get().ClearTrick(TutorialTrickType::ShowSummonBt_FixChar);
        // The page may be closed before the progress is over, hence the life token taken now. The
        // red marks are updated even then; only the refresh needs the page.
        GameViewUtil::ShowSummonProgressUi(charId, [this, life = Opening().GetLife(), charId] {
            ICharRedMarkManager::Get().ExecuteCommandAll(charId);
            if (life.IsAlive())
                SetNeedRefresh();
        });
    });
}

// ---- Tutorials, and missions about one hero ----

Ref<UIScrollViewEntryHolder> HeroListPageUi::FindHolder(const ButtonFindParam& param) const
{
    std::string nameKey = param.id;
    const bool isPartyMember = param.findType >= ButtonFindType::ExploreHero0 && param.findType <= ButtonFindType::ExploreHero3;
    if (isPartyMember) {
        // The four types must follow each other in the enum: ExploreHero2 gives slot 2, and with
        // it the third member of the default party.
        const size_t slot = size_t(param.findType) - size_t(ButtonFindType::ExploreHero0);
        const auto party = IPartyManager::Get().GetParty(CharacterPartyType::Default);
        const auto hero = ICharacterManager::Get().FindCharacter(party->charNos[slot]);
        nameKey = hero ? hero->charDefCache()->nameKey : "";
    } else if (param.findType != ButtonFindType::CharNameKey) {
        return nullptr;
    }
    // Searches only what the present filters let into the list. A party member must also be in the
    // section that CollectSections names "PartyChars", so the two strings have to match.
    const auto found = std::ranges::find_if(_entryHolders, [&](const Ref<UIScrollViewEntryHolder>& holder) {
        return holder->charNameKey == nameKey && (!isPartyMember || holder->groupName == "PartyChars");
    });
    return found == _entryHolders.end() ? nullptr : *found;
}

bool HeroListPageUi::FindButtonForTutorial(ButtonFindParam& param)
{
    const Ref<UIScrollViewEntryHolder> holder = FindHolder(param);
    if (!holder)
        return false;
    // A hero out of view may have no card yet, so its holder's callback is run by hand. After that
    // attachedEntryUi is set.
    if (!holder->attachedEntryUi)
        holder->onEntryVisible(*holder, holder->groupName, holder->index);
    HeroWideListEntryUi& card = *holder->attachedEntryUi->Get<HeroWideListEntryUi>();
    if (param.doFocus)
        GuiUtil::CenterOn(holder->GetObject(), *_heroListScrollView, _entryHeight / 2, GuiUtil::CenterAlign::Top);
    const auto hasTrick = [](TutorialTrickType trick) { return ITutorialManager::Get().HasTrick(trick); };
    const bool isShown = card.GetSummonButton()->GetObject().IsActiveSelf();
    if (card.hero && !isShown
        && (hasTrick(TutorialTrickType::ShowSummonBt) || hasTrick(TutorialTrickType::ShowSummonBt_FixChar))) {
        // While one of the summon tricks is on, the card of an owned hero is drawn from its
        // definition alone, like that of a missing one, and gets the summon button.
        card.UpdateWith(*card.charDef);
        card.ShowSummonButtonForTutorialTest();
    }
    param.SetResult(isShown ? card.GetSummonButton()->GetObject() : card.GetObject());
    return true;
}
