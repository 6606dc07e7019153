#include "Logic/Option/OfflineBook.h"

OfflineBook& OfflineBook::Get()
{
    static OfflineBook book;
    return book;
}
