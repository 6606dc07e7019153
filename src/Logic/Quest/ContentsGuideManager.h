#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IContentsGuideManager.h"

#include <vector>

// Works out what the player could do to grow and what opens next: anew after every change, once somebody asks.
class ContentsGuideManager final : public EntityDataManager, public Fills<IContentsGuideManager> {
public:
    ContentsGuideManager();
    ~ContentsGuideManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>&) override { Outdate(); }
    void OnUnifiedChanged(const UnifiedChanged&) override { Outdate(); }

    const GuideInfo* GetContentsGuideInfo() override;
    void NextOrder() override;
    void ResetOrder() override;
    bool ShowGuideRedMark() override;
    const GuideInfo* FindGuideBehind(int order) override;
    const OpenInfo* GetContentsOpenGuideInfo() override;
    const OpenInfo* FindContentsOpenGuideInfoById(int id) override;
    bool ShowContentsGuideRedMark() override;
    void Make() override;

private:
    void Outdate() { _isMade = false; }
    void MakeIfNeeded();
    void MakeGuiders();
    void MakeOpeners();

    std::vector<GuideInfo> _guiders;
    std::vector<OpenInfo> _openers;
    int _guiderOrder = 1;    // of the guide whose turn it is
    bool _isMade = false;
    bool _showGuideBtRedMark = false, _showContentsOpenBtRedMark = false;
};
