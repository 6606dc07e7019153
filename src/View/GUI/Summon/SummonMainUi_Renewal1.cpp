/*
 * Runs the summon screen, whose seven tabs share three pages. A tab's callback picks a handler,
 * which changes the background, asks to leave the hero tab where needed, requests products from
 * the shop for heroes and materials, and then fills and shows its page. Shop answers count only
 * while the screen is open on the tab that asked. On each update the screen reads back from its
 * pages whether one of them locks navigation and which figure belongs on the stage. OnInit must
 * load the pages before it chooses a tab, because the handlers index them.
 */
#include "View/GUI/Summon/SummonMainUi_Renewal1.h"

#include "DB/I18N.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IDashboard.h"
#include "Ports/ILotteryManager.h"
#include "Protocol/ShopCommands.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(SummonMainUi_Renewal1)

namespace {
    // The values index _pages, so they must keep the order in which InitTabMenu loads the panels.
    enum Page { Heroes, Stones, Materials };
    // Positions in tabs. The jobs take 2 to 5, so tab 4 is job 2 and gets background 3, since
    // background 0 serves heroes and materials.
    constexpr int factionTab = 1, firstJobTab = 2, materialTab = 6;

    constexpr std::string_view bgFilenames[] = {"Summon_Bg", "GachaStone_G", "GachaStone_B", "GachaStone_R", "GachaStone_Y"};

    using Marks = const LotteryRedMarker&;
    // A row's position is also its tab number in _menu. A row put in or moved shifts the constants
    // above and the job numbers.
    constexpr struct {
        std::string_view title;
        int shortcutIndex;    // -1: none leads here
        bool (*hasRedMark)(Marks);
    } tabs[] = {
        {"영웅_소환_탭", ShortcutIndexer::summonTab, [](Marks marks) { return marks.hasHeroStoneLotteryRedMark(); }},
        {"세력_소환", -1, [](Marks marks) { return marks.hasJobStoneLotteryRedMark(); }},
        {"탐험가_소환", ShortcutIndexer::explorerStoneSummonTab,
            [](Marks marks) { return marks.hasExplorerStoneLotteryRedMark; }},
        {"투사_소환", ShortcutIndexer::fighterStoneSummonTab, [](Marks marks) { return marks.hasFightStoneLotteryRedMark; }},
        {"용사냥꾼_소환", ShortcutIndexer::dragonHunterStoneSummonTab,
            [](Marks marks) { return marks.hasDragonHunterStoneLotteryRedMark; }},
        {"정복자_소환", ShortcutIndexer::conquerorStoneSummonTab,
            [](Marks marks) { return marks.hasConquerorStoneLotteryRedMark; }},
        {"재료_소환", ShortcutIndexer::itemSummon, [](Marks marks) { return marks.hasSummonItemRedMark(); }},
    };
}

std::optional<DashboardModification> SummonMainUi_Renewal1::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("소환"), .layout = DashboardLayoutType::Inventory};
}

void SummonMainUi_Renewal1::OnInit()
{
    // Once the name is forgotten, the next update builds the figure again even if the same one is
    // wanted.
    _shownFigure.clear();
    InitTabMenu();
    _event->SetActive(
        IChargingEventsManager::Get().HasAcquisitionEvent() || ILotteryManager::Get().IsHeroAdvancedSummonEventTime());
    ChangeTab(_uiParam->shortcutIndex);
}

void SummonMainUi_Renewal1::InitTabMenu()
{
    _pages.clear();
    for (const auto& [name, layout] : {std::pair{"Summon", "GUI/Summon/SummonLayout"},
             {"GachaStone", "GUI/Summon/GachaStone_Renewal1"}, {"GachaItem", "GUI/Summon/GachaItem"}}) {
        _pages.push_back(_panels.LoadPanel<SummonBaseUi>(name, layout));
        _pages.back()->SetActive(false);
    }
    _menu->Clear();
    for (int i = 0; i < int(std::size(tabs)); i++)
        _menu->Setup(i, Tr(tabs[i].title), TabState::Disable, [this](int tab, TabState state) {
            // The order of the tests matters: tab 6 also passes the test for jobs and would become
            // job 4, which has no background. The faction tab has no page and leads on to the
            // first job.
            if (tab == 0)
                OnHeroTab(state);
            else if (tab == materialTab)
                OnMaterialTab(state);
            else if (tab >= firstJobTab)
                OnJobTab(tab - firstJobTab, state);
            else if (state == TabState::Enable)
                _menu->ChangeTab(firstJobTab);
        });
    LotteryRedMarker::Get().CheckHeroStoneLotteryRedMark();
}

void SummonMainUi_Renewal1::ChangeTab(int shortcutIndex)
{
    // The faction row is skipped because its -1 is no shortcut; a call with -1 would otherwise
    // open it. An index that no row has leaves the tabs as they are.
    for (int i = 0; i < int(std::size(tabs)); i++)
        if (i != factionTab && tabs[i].shortcutIndex == shortcutIndex)
            _menu->ChangeTab(i);
}

// ---- What the tabs do ----

// When the shop doesn't answer no tab stays lit, so that each can be tried again.
void SummonMainUi_Renewal1::RequestShop(ShopProductType shop, std::function<void(const GetShopProductsResult&)> then)
{
    // Tab and life are noted before sending. An answer that comes after the player has changed
    // tabs or closed the screen is dropped, so it can't bring up a page over the current one.
    const auto life = Opening().GetLife();
    const int tab = _menu->GetCurrIdx();
    const auto isWanted = [this, life, tab] { return life.IsAlive() && _menu->GetCurrIdx() == tab; };
    NetSend(
        NetGetShopProducts(shop, 0, false),
        [isWanted, then = std::move(then)](const GetShopProductsResult& result) {
            if (isWanted())
                then(result);
        },
        [this, isWanted](const NetError& error) {
            // While the request is being sent again the tab stays chosen, because the later answer
            // is accepted only for that tab.
            if (!IsSentAgain(error) && isWanted())
                _menu->ChangeTab(-1);
            return NetErrorResult::None;
        });
}

// The player may stay to keep his discount.
void SummonMainUi_Renewal1::LeaveHeroTab(std::function<void()> then)
{
    // Either callback may come after the screen was closed, hence IfOpen around both. The second
    // one goes back to the hero tab.
    ILotteryManager::Get().ResetAdvancedSummonDiscount_HeroSummon(
        IfOpen(std::move(then)), IfOpen([this] { ChangeTab(ShortcutIndexer::summonTab); }));
}

void SummonMainUi_Renewal1::OnHeroTab(TabState state)
{
    if (state == TabState::Disable)
        _pages[Heroes]->SetActive(false);
    if (state != TabState::Enable)
        return;
    ChangeBgTexture(0);
    // The other pages are hidden only with the answer, so a stone page that was open stays in view
    // while the shop is asked.
    RequestShop(ShopProductType::Summon, [this](const GetShopProductsResult& shop) {
        _pages[Heroes]->UpdateGachaInfo(&shop, {}, 0);
        _pages[Heroes]->SetActive(true);
        _pages[Stones]->SetActive(false);
        _pages[Materials]->SetActive(false);
        ILotteryManager::Get().SetHeroSummonTabSelected(true);
    });
}

void SummonMainUi_Renewal1::OnJobTab(int job, TabState state)
{
    // The stone page is not hidden here, since the four jobs share it; the hero and material
    // handlers do that.
    if (state == TabState::Disable)
        _menu->SetState(factionTab, TabState::Disable);
    if (state != TabState::Enable)
        return;
    // Excited marks the faction tab as the parent of the chosen job. Its callback reacts to Enable
    // alone, with a jump to the first job, which would override the job just chosen.
    _menu->SetState(factionTab, TabState::Excited);
    ChangeBgTexture(size_t(job) + 1);
    LeaveHeroTab([this, job] {
        ILotteryManager::Get().SetHeroSummonTabSelected(false);
        // The stone page gets no products from here: it reads its lotteries from ILotteryManager
        // and requests them itself if they are missing.
        _pages[Stones]->UpdateGachaInfo(
            nullptr, [this] { UpdateAllRedMarks(); }, job);
        _pages[Stones]->SetActive(true);
    });
}

void SummonMainUi_Renewal1::OnMaterialTab(TabState state)
{
    if (state == TabState::Disable)
        _pages[Materials]->SetActive(false);
    if (state != TabState::Enable)
        return;
    ChangeBgTexture(0);
    LeaveHeroTab([this] {
        RequestShop(ShopProductType::GearGacha, [this](const GetShopProductsResult& shop) {
            // Set only when the shop has answered, so a failed request leaves the earlier value in
            // place.
            ILotteryManager::Get().SetHeroSummonTabSelected(false);
            _pages[Materials]->UpdateGachaInfo(
                &shop, [this] { UpdateAllRedMarks(); }, 0);
            _pages[Materials]->SetActive(true);
            _pages[Stones]->SetActive(false);
        });
    });
}

void SummonMainUi_Renewal1::ChangeBgTexture(size_t index)
{
    TextureLoader::Load(*_bg, std::string(ResourcesPath::bgIllustRootDir) + std::string(bgFilenames[index]));
}

void SummonMainUi_Renewal1::UpdateAllRedMarks()
{
    LotteryRedMarker& marks = LotteryRedMarker::Get();
    // The checks come first because the marks read below depend on what LotteryRedMarker holds.
    marks.CheckHeroStoneLotteryRedMark();
    marks.CheckItemSummonRedMark();
    for (size_t i = 0; i < std::size(tabs); i++)
        _menu->buttons[i].button->ShowRedMark(tabs[i].hasRedMark(marks));
}

// ---- While materials are revealed, the player can't go elsewhere ----

void SummonMainUi_Renewal1::OnUpdate()
{
    const bool isLocked =
        std::ranges::any_of(_pages, &SummonBaseUi::InterLocking, [](const auto& page) -> SummonBaseUi& { return *page; });
    // Applied on a change only; otherwise the buttons would be set anew on each update.
    if (isLocked != _interlockState)
        ApplyInterlock(isLocked);
    ShowFigure();
}

// The hero of the page that shows stands in the circle.
void SummonMainUi_Renewal1::ShowFigure()
{
    const auto page = std::ranges::find_if(_pages, [](const Ref<SummonBaseUi>& any) { return any->IsActiveAndEnabled(); });
    const std::string wanted = page == _pages.end() ? "" : (*page)->figure;
    const Ref<Object> place = _stage->GetWorld() ? _stage->GetWorld()->FindChild("Figure") : nullptr;
    // Without a place the name is not stored, so later updates try again. With one, the exchange
    // stores the name at once, and a prefab that can't be made is not tried on every update.
    if (!place || std::exchange(_shownFigure, wanted) == wanted)
        return;
    // Loops over a copy of the list, as destroying children may change the original.
    for (Object* before : std::vector(place->GetChildren()))
        world::Destroy(before);
    if (wanted.empty())
        return;
    if (const Ref<Object> figure = QvUtil::InstantiatePrefab("Models/Character/" + wanted, place, true))
        figure->SetLayerDeep(place->layer);
}

void SummonMainUi_Renewal1::ApplyInterlock(bool isLocked)
{
    _interlockState = isLocked;
    for (const TabBehaviourInfo& tab : _menu->buttons) {
        tab.button->SetButtonEnabled(!isLocked);
        tab.button->Select(false);
    }
    // The material tab is selected on locking and on unlocking alike. This relies on the materials
    // page being the one that locks.
    _menu->buttons[materialTab].button->Select(true);
    IDashboard::Get().SetInterLocking(isLocked);
}

EscapeKey SummonMainUi_Renewal1::OnEscapeKey()
{
    // Hidden pages are not asked, so they can't hold back the key.
    for (const Ref<SummonBaseUi>& page : _pages)
        if (page->IsActiveAndEnabled() && page->OnEscapeKey() == EscapeKey::Taken)
            return EscapeKey::AskToQuit;
    return UiCtrl::OnEscapeKey();
}
