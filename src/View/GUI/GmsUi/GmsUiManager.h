#pragma once
#include "Logic/EntityDataManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/GmsUi/TickerContext.h"

struct NetResponseData;

// Keeps the server's notices and shows each when it is due, one after another. A running guild war makes one of its own.
class GmsUiManager : public Component, public EntityDataManager {
public:
    static inline Ref<GmsUiManager> Instance;
    static GmsUiManager& Get() { return *Instance; }

    GmsUiManager() : EntityDataManager(DataKeeper::GmsUiManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void ResetContent();
    void AddTickerData(const std::shared_ptr<TickerNotice>& notice) { DoProcessTicker("noticeAdd", notice); }
    void RemoveGuildwarTicker();    // the player has come to the war

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnTickerHandler(const NetResponseData& push);
    void DoProcessTicker(std::string_view cmd, const std::shared_ptr<TickerNotice>& notice);
    void StartRunning();
    void StopRunning();
    void OnLazyUpdate(LazyUpdateType type);
    void DoSchedule();
    void ActiveTickerUi(const TickerNotice& notice);
    void UpdateGuildwarTicker();
    TickerContext* Find(int64_t noticeUid);

    std::vector<TickerContext> _tickerList;    // in the order in which they came
    bool _isRunning = false;
    Ref<UiCtrl> _gmsUi;
    int64_t _shownTickerUid = 0, _insertedGuildwarTickerUid = 0;    // 0: none
    int64_t _deferedServerTime = 0;    // stands still while a text runs, so that nothing that falls due meanwhile is lost
    FIELDS_ON(GmsUiManager, Component)
};
