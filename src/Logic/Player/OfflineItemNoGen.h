#pragma once
#include <cstdint>

// Numbers for the items and heroes that the client makes itself when it runs without a server.
namespace OfflineItemNoGen {
    inline int64_t nextItemNo = 1, nextCharNo = 1;

    inline void Init() { nextItemNo = nextCharNo = 1; }
    int64_t GetNextItemNo();
    int64_t GetNextCharNo();
}
