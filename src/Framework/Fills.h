#pragma once
#include "Framework/Port.h"

// An interface's owner. It answers while it lives; at its end the interface's own methods answer again, unless a successor
// stands there already.
//   class MailManager : public EntityDataManager, public Fills<IMailManager> { … };
template<class Interface> class Fills : public Interface {
protected:
    Fills() { Interface::Fill(this); }
    Fills(const Fills&) = delete;
    Fills& operator=(const Fills&) = delete;
    ~Fills() override
    {
        if (&Interface::Get() == this)
            Interface::Fill(nullptr);
    }
};
