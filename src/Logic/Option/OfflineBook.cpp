/*
 * Holds the one offline book in memory and empties it at shutdown.
 */
#include "Logic/Option/OfflineBook.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"

AT_START([] { loop::onShutdown.Add([] { OfflineBook::Get() = {}; }); })

OfflineBook& OfflineBook::Get()
{
    static OfflineBook book;
    return book;
}
