#pragma once
#include "Framework/Port.h"

// The chat lines that the client knows.
class IChatManager : public Port<IChatManager> {
public:
    virtual ~IChatManager() = default;

    virtual int GetTotalUnreadChatCount() const { return 0; }
};
