/*
 * Keeps one light for each of three attendance books. RequestRedMarkRenew asks the book's rule and
 * passes the answer to its node; the queries read the node, so they are as fresh as the last
 * renewal. The daily book is also compared with its rule every second, while the other two wait
 * for a request.
 */
#include "Logic/Redmark/AttendanceBookRedMarkManager.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Event/AttentionUtil.h"

DATA_MANAGER(AttendanceBookRedMarkManager)

std::array<AttendanceBookRedMarkManager::Book, 3> AttendanceBookRedMarkManager::MakeBooks()
{
    using enum RedMarkIndex;
    // Must follow the order of RedMarkIndex, because GetPlace turns an index into a position by
    // subtraction.
    return {Book{RedMarkNode(attention_daily), &DailyAttentionUtil::HasRedMarkable},
        Book{RedMarkNode(attention_new), &NewAttentionUtil::HasRedMarkable},
        Book{RedMarkNode(attention_comeback), &ComebackAttentionUtil::HasRedMarkable}};
}

// An index before attention_daily becomes a huge number, so one comparison with the size rejects
// both sides.
static size_t GetPlace(RedMarkIndex index) { return size_t(int(index) - int(RedMarkIndex::attention_daily)); }

AttendanceBookRedMarkManager::Book& AttendanceBookRedMarkManager::GetBook(RedMarkIndex index, std::string_view asker)
{
    Require(GetPlace(index) < _books.size(), "Failed AttendanceBookRedMarkManager {0}, index: {1}", asker, index);
    return _books[GetPlace(index)];
}

// A new day begins while somebody plays.
void AttendanceBookRedMarkManager::OnEverySeconds()
{
    const Book& daily = _books[GetPlace(RedMarkIndex::attention_daily)];
    if (daily.hasRedMarkable() != daily.node.IsLit())
        RequestRedMarkRenew(RedMarkIndex::attention_daily);
}

void AttendanceBookRedMarkManager::RequestRedMarkRenew(RedMarkIndex index)
{
    Book& book = GetBook(index, "RequestRedMarkRenew");
    book.node.Light(book.hasRedMarkable());
}

bool AttendanceBookRedMarkManager::HasRedMark(RedMarkIndex index) const
{
    // An index of no book is answered with false here, where GetBook would fail.
    return GetPlace(index) < _books.size() && _books[GetPlace(index)].node.IsLit();
}

bool AttendanceBookRedMarkManager::HasRedMark_All() const
{
    return std::ranges::any_of(_books, [](const Book& book) { return book.node.IsLit(); });
}

void AttendanceBookRedMarkManager::AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener)
{
    GetBook(index, "AddRedMarkListener").node.Add(listener);
}

void AttendanceBookRedMarkManager::RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener)
{
    GetBook(index, "RemoveRedMarkListener").node.Remove(listener);
}
