/*
 * Shows the events as a list with the page of the chosen one beside it. RefreshUIAll rebuilds it
 * all and chooses the first event; ChooseEvent then only moves the selection. ShowPage turns the
 * event's type into a layout and keeps one panel for each type, which is used again when that type
 * comes back. A page that has drawn itself calls onChanged, and that redraws the list with its
 * marks.
 */
#include "View/GUI/Event/ChargingEventsMainUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Event/EventPageUi.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(ChargingEventsListEntry)
COMPONENT(ChargingEventsMainUiCtrl)

// ---- The list ----

static void ShowImage(UITexture& image, const std::string& fileName)
{
    image.SetActive(!fileName.empty());
    if (!fileName.empty())
        TextureLoader::Load(image, ResourcesPath::rewardTypeIconRootDir + fileName);
}

void ChargingEventsListEntry::UpdateData(const TimedEvent& event)
{
    ShowImage(*_eventImage, event.icon);
    ShowImage(*_markImage, event.tout);
    _button->SetText(event.title);
}

void ChargingEventsListEntry::UpdateSelect(bool isSelected) { _button->Select(isSelected); }

void ChargingEventsListEntry::UpdateMarks(CashEventType type)
{
    const IChargingEventsManager& events = IChargingEventsManager::Get();
    _button->ShowRedMark(events.IsRedMarkerByEventType(type));
    // The red mark wins: a type with both shows only that one.
    _newMark->SetActive(events.HasNewMarkByType(type) && !events.IsRedMarkerByEventType(type));
}

// Kinds that the table lists come first, in its order.
static std::vector<std::shared_ptr<TimedEvent>> GetSortedEventList()
{
    auto events = IChargingEventsManager::Get().GetEventList();
    // The sort key is the type's position in this table; a type it lacks gets the table's size and
    // so comes last. With the table 7, 3 the types 5, 3, 7, 4 become 7, 3, 5, 4: the stable sort
    // keeps 5 before 4.
    const std::vector<int>& priority = MiscDB::Get().cacheEventTabPriority();
    std::ranges::stable_sort(
        events, {}, [&](const auto& event) { return std::ranges::find(priority, event->eventType) - priority.begin(); });
    return events;
}

// ---- The screen ----

std::optional<DashboardModification> ChargingEventsMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("특별이벤트"), .layout = DashboardLayoutType::Inventory};
}

void ChargingEventsMainUiCtrl::OnInit()
{
    // A closed event changes the list itself, so everything is rebuilt and the selection returns
    // to the first entry. A modified quest only concerns what the pages show.
    Listen(IChargingEventsManager::onEventClosed, [this] { RefreshUIAll(); });
    Listen(LogicEvents::onQuestModified, [this] { _pages.RefreshAll(); });
    RefreshUIAll();
    // Makes the check for the daily reset right away instead of waiting for the first tick.
    OnLazyUpdate(LazyUpdateType::Every10s);
}

// A subscription pays anew each day.
void ChargingEventsMainUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every10s)
        ContentResetUtil::CheckDailyMissionReset([](bool) {});
}

void ChargingEventsMainUiCtrl::RefreshUIAll()
{
    // Comes before the list is fetched, so that what is removed here isn't listed.
    IChargingEventsManager::Get().RemoveEventsAtEventsMainUi();
    _eventList = GetSortedEventList();
    _selectedEntryIndex = 0;
    // Reads the members afresh at each call, so a Refresh of the list is enough to move the
    // highlight and update the marks.
    const auto fill = [this](Object& entry, int index) {
        ChargingEventsListEntry& row = *layouts::FindPart<ChargingEventsListEntry>(entry);
        const TimedEvent& event = *_eventList.at(size_t(index));
        row.UpdateData(event);
        row.UpdateSelect(index == _selectedEntryIndex);
        row.UpdateMarks(CashEventType(event.eventType));
    };
    _eventListView->Init(int(_eventList.size()), 0, fill, {}, [this](Object&, int index) { ChooseEvent(index); });
    _emptyMark->SetActive(_eventList.empty());
    ShowPage(_eventList.empty() ? nullptr : _eventList[0]);
}

void ChargingEventsMainUiCtrl::ChooseEvent(int index)
{
    const std::shared_ptr<TimedEvent> event = _eventList.at(size_t(index));
    // Set before ShowPage: the page drawn there refreshes the list through onChanged, and the rows
    // compare themselves with this index.
    _selectedEntryIndex = index;
    ShowPage(event);
    _eventListView->Refresh();
    IChargingEventsManager::Get().SaveNewEventsViewTime(CashEventType(event->eventType));
}

std::string GetEventPagePath(CashEventType type)
{
    using ResourcesPath::GetUiPrefabPath;
    using enum CashEventType;
    switch (type) {
    case LevelInvest:
    case LevelInvest2:
    case LevelGrow:
    case LevelGrow2: return GetUiPrefabPath(UiId::ChargingEventsListPageUi);
    case CrystalUsed:
    case ItemAcquisition:
    case ItemUsed:
    case AttainmentReward0:
    case AttainmentReward1:
    case AttainmentReward5:
    case AttainmentReward6:
    case AttainmentReward7:
    case AttainmentReward8:
    case AttainmentReward9:
    case AttainmentReward10: return GetUiPrefabPath(UiId::ChargingCrystalUsePageUiCtrl);
    case ItemSwap:
    case ItemSwap2:
    case ItemSwap3: return GetUiPrefabPath(UiId::ItemExchangePageUiCtrl);
    case BurningTime:
    case Facebook: return GetUiPrefabPath(UiId::ChargingCommonPageUi);
    case CrystalCharging: return GetUiPrefabPath(UiId::ChargingCrystalPageUi);
    case UrgentBeginnerPackage: return "GUI/Event/BeginnerPackagePageUi";
    default: return {};
    }
}

void ChargingEventsMainUiCtrl::ShowPage(const std::shared_ptr<TimedEvent>& event)
{
    const auto type = event ? CashEventType(event->eventType) : CashEventType::None;
    // The panel is named by type, not by layout: LevelInvest and LevelGrow share a layout, yet
    // each has its own panel.
    const std::string path = GetEventPagePath(type), name = path.empty() ? "" : EnumName(type);
    if (!name.empty()) {
        const EventPageUiParam param{.event = event, .onChanged = [this] { _eventListView->Refresh(); }};
        // Has to be asked before LoadPanel, after which the panel exists in either case.
        const bool isLoaded = bool(_pages.GetPanel(name));
        const Ref<UiCtrl> page = _pages.LoadPanel(name, path, param);
        // A panel from before takes the new event here. Its OnInit makes it count as shown for the
        // first time, so its list doesn't keep the scroll position of the old event.
        if (isLoaded) {
            page->SetUiParam(param);
            page->OnInit();
        }
    }
    // With an empty name no panel is spared: no page stays up when there is no event or its type
    // has no layout.
    _pages.DisableAllExcept(name);
}
