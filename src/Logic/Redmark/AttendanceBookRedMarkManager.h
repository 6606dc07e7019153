/*
 * Pairs each attendance book's light with the function that decides it, behind the interface
 * through which screens ask for marks, request a renewal and register listeners.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Logic/Redmark/RedMarkNode.h"
#include "Ports/IRedMarkManagers.h"

#include <array>

// Tells the player that a day can be ticked in an attendance book.
class AttendanceBookRedMarkManager final : public DataManager, public Fills<IAttendanceBookRedMarkManager> {
public:
    void OnEverySeconds() override;
    void RequestRedMarkRenew(RedMarkIndex index) override;
    bool HasRedMark(RedMarkIndex index) const override;
    bool HasRedMark_All() const override;
    void AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;

private:
    struct Book {
        RedMarkNode node;
        // Asked anew at each renewal; the node keeps the last answer.
        bool (*hasRedMarkable)();
    };
    Book& GetBook(RedMarkIndex index, std::string_view asker);
    static std::array<Book, 3> MakeBooks();

    std::array<Book, 3> _books = MakeBooks();    // from attention_daily on
};
