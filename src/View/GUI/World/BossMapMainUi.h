/*
 * Declares the boss map screen, which owns no stage data itself: it forwards to a ChapterMapPanel
 * and remembers the day it last saw.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/World/ChapterMapPanel.h"
#include "View/GUI/World/MapParams.h"

class BattleQuestTickerUi;

// The map of all boss dungeons.
class BossMapMainUi : public UiCtrlT<BossMapMainUiParam> {
public:
    Ref<StageButton> FindWoldmapButton(StageId stageId) const;
    void OnClickOpenRecentStageBt();
    void OnClickClose();

    void OnInit() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    // Static, so the panel's button callback can use it without holding on to the screen.
    static void TryOpenBattleReadyUi(StageId stageId);

    Ref<Object> _background;
    Ref<BattleQuestTickerUi> _questTickerUi;
    // Made in OnInit and not listed in FIELDS_ON; empty before that, so users check it.
    Ref<ChapterMapPanel> _currentChapterEntryUi;
    int _dayNo = 0;    // whose entries it shows
    FIELDS_ON(BossMapMainUi, UiCtrl, _background, _questTickerUi)
    METHODS(BossMapMainUi, OnClickOpenRecentStageBt, OnClickClose)
};
