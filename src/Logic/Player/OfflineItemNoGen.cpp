/*
 * Hands out consecutive item and hero numbers from two separate counters, and refuses to do so
 * outside the offline mode.
 */
#include "Logic/Player/OfflineItemNoGen.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Session/FrontInfo.h"

static int64_t TakeNext(int64_t& next)
{
    Require(FrontInfo::_offlineTest(), "only Use for the offline mode.");
    return next++;
}

int64_t OfflineItemNoGen::GetNextItemNo() { return TakeNext(nextItemNo); }

int64_t OfflineItemNoGen::GetNextCharNo() { return TakeNext(nextCharNo); }
