/*
 * Keeps the chat lines of one kind in memory, without duplicate ids, and hands them to a list
 * view. Pages from the server and single pushed lines pass the same id check, then go either to
 * the visible lines or to a separate store for blocked writers. When the block list changes, lines
 * move between the two. The list reads the feed by index, so it has to be told when the feed
 * changes.
 */
#include "View/GUI/Chat/ChatFeed.h"

#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Ports/IChatManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Chat/ChatEntryUiCtrl.h"

#include <algorithm>
#include <utility>

void ChatFeed::Clear()
{
    _lines.clear();
    _blocked.clear();
    _ids.clear();
    isLoaded = isComplete = false;
    _oldestId = 0;
}

bool ChatFeed::Belongs(const Chat& line) const { return type == ChatType::Channel || line.type == int(type); }

bool ChatFeed::IsFromBlocked(const Chat& line)
{
    const bool isOwn = line.writer == IPlayerManager::Get().GetPlayerData().name;
    return !isOwn && IChatManager::Get().FindBlockedPlayer(line.writerUid);
}

// Lines that the client makes up have no number.
bool ChatFeed::Add(const std::shared_ptr<Chat>& line)
{
    // Belongs is tested first, so a line of another kind doesn't use up its id here.
    if (!Belongs(*line) || (line->id != 0 && !_ids.insert(line->id).second))
        return false;
    const bool isBlocked = IsFromBlocked(*line);
    (isBlocked ? _blocked : _lines).push_back(line);
    return !isBlocked;
}

int ChatFeed::AddOlder(const Lines& page)
{
    Lines older;
    isComplete = true;
    for (const auto& line : page) {
        if (!line || !Belongs(*line) || (line->id != 0 && !_ids.insert(line->id).second))
            continue;
        // Pages run from oldest to newest, so the first new line gives the id to ask from next
        // time, even if its writer is blocked. A page with nothing new leaves isComplete true and
        // ends the asking.
        if (std::exchange(isComplete, false))
            _oldestId = line->id;
        (IsFromBlocked(*line) ? _blocked : older).push_back(line);
    }
    _lines.insert(_lines.begin(), older.begin(), older.end());
    return int(older.size());
}

void ChatFeed::OnBlockedListModified()
{
    const auto isBlocked = [](const auto& line) { return IsFromBlocked(*line); };
    const auto back = std::ranges::partition(_blocked, isBlocked);
    // back refers into _blocked, so its lines are copied out before the erase, and the erase comes
    // before copy_if can grow that vector.
    _lines.insert(_lines.end(), back.begin(), back.end());
    if (!back.empty())
        std::ranges::stable_sort(_lines, {}, &Chat::writeTime);
    _blocked.erase(back.begin(), back.end());
    std::ranges::copy_if(_lines, std::back_inserter(_blocked), isBlocked);
    std::erase_if(_lines, isBlocked);
}

// ---- In a list ----

void ChatFeed::ShowIn(UIListView& list, OnClick onClick) const
{
    const int count = int(_lines.size());
    const auto update = [this](Object& entry, int index) {
        if (index >= 0 && index < int(_lines.size()))
            layouts::FindPart<ChatEntryUiCtrl>(entry)->UpdateWith(*_lines[size_t(index)]);
        else
            QvDebug::Error(Format(
                "OnUpdateChatEntry() invalid index (idx:{0}, type:{1}, listCnt: {2})", index, EnumName(type), _lines.size()));
    };
    UIListView::OnClickListEntry click;
    if (onClick)
        click = [onClick = std::move(onClick)](Object&, int index) { onClick(index); };
    list.Init(count, count - 1, update, {}, std::move(click));
}

void ChatFeed::ShowNewest(UIListView& list) const
{
    // Measured before the entry is added, since that can move the end. With a maximum of 1000 and
    // cells of 50, the list follows from any position above 900.
    const bool isNearEnd = list.GetCurrScrollPos() > list.GetScrollMaxPos() - 2 * list.cellHeight;
    const bool isOwn = _lines.back()->writer == IPlayerManager::Get().GetPlayerData().name;
    list.AddNextEntry(false);
    if (isNearEnd || isOwn)
        list.SetFocusIndex(int(_lines.size()) - 1);
}

bool ChatFeed::IsPulledDown(UIListView& list) { return list.GetCurrScrollPos() < -list.cellHeight; }
