#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IHotTimeEventManager.h"

struct NetResponseData;

// Keeps the hot times that the server has announced. Those that have not begun yet wait aside.
class HotTimeEventManager final : public EntityDataManager, public Fills<IHotTimeEventManager> {
public:
    HotTimeEventManager();
    ~HotTimeEventManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override { Update(); }

    const Events& GetEvents() const override { return _running; }

private:
    void OnHotTimeEvent(const NetResponseData& push);
    void Update();

    Events _announced, _running;
};
