#pragma once
#include "Entity/Chat.h"

#include <functional>
#include <unordered_set>
#include <vector>

class ChatEntryUiCtrl;
class UIListView;

// The lines of one kind, the oldest first, and how a list shows them.
class ChatFeed {
public:
    using Lines = std::vector<std::shared_ptr<Chat>>;

    explicit ChatFeed(ChatType type) : type(type) {}

    const ChatType type;    // Channel also takes what has no feed of its own
    const Lines& GetLines() const { return _lines; }
    int64_t GetOldestId() const { return _oldestId != 0 || _lines.empty() ? _oldestId : _lines.front()->id; }

    void Clear();
    bool Add(const std::shared_ptr<Chat>& line);    // false: it is there already, or nobody wants to read it
    int AddOlder(const Lines& page);                // returns how many of them show
    void OnBlockedListModified();                   // lines of whom the player has blocked go, and come back with him
    static bool IsFromBlocked(const Chat& line);
    bool isLoaded = false;      // the server was asked for the last ones
    bool isComplete = false;    // there are no older ones

    // ---- In a list ----

    using OnClick = std::function<void(int index)>;
    void ShowIn(UIListView& list, OnClick onClick = {}) const;    // the newest at the bottom
    void ShowNewest(UIListView& list) const;                      // one was added. Who reads older ones goes on doing so
    static bool IsPulledDown(UIListView& list);                   // past the oldest line: the player wants more

private:
    bool Belongs(const Chat& line) const;

    Lines _lines, _blocked;
    std::unordered_set<int64_t> _ids;
    int64_t _oldestId = 0;    // that the server has told of: its writer may be blocked
};
