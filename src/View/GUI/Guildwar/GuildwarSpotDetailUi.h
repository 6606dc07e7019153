/*
 * Declares two windows that take the same GuildwarSpotDetailUiParam: one for spots that grow and
 * are governed by heroes, one for special spots. Both draw everything in OnRefresh, which may run
 * again at any time, so the drawing has to overwrite what stood there before. The special one also
 * redraws its waiting time between refreshes.
 */
#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/GUI/Guildwar/GwarSpotHeadUi.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// Named here only, since this header holds nothing but references to it; the .cpp includes the
// full class.
class GwarCmdUiBuffThumbUi;

// An ordinary spot of the war: what it brings at this level and the next, and the heroes who govern it.
class GuildwarSpotDetailUi : public UiCtrlT<GuildwarSpotDetailUiParam> {
public:
    void OnClickSpotList();
    void OnClick_Party();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    struct GrowthRow {
        Ref<UILabel> current, next;
        FIELDS(GrowthRow, current, next)
    };
    void ShowGrowth();
    void ShowInternalAffairs();
    // Takes the ids chosen in the party window and asks for a refresh once the server has agreed.
    void SendHeroes(std::vector<int64_t> heroes);

    // Counts from 0; set in OnInit and read by ShowGrowth.
    int _spotLevel = 0;
    Ref<GwarSpotHeadUi> _head;
    Ref<UIProgressBar> _growthProgress;
    Ref<UILabel> _spotDesc, _gorwthPercent, _spotStability, _growthPointPerMin, _totalStarBonus;
    std::vector<GrowthRow> _growth;    // level, research, mana, supplies, durability, score, garrison
    Ref<UISmartButton> _btnInternalAffairsParty;
    // By place: thumb i shows entry i of the spot's nominatedChars.
    std::vector<Ref<HeroThumbUi>> _heroThumb;
    FIELDS_ON(GuildwarSpotDetailUi, UiCtrl, _head, _spotDesc, _growthProgress, _gorwthPercent, _spotStability, _growthPointPerMin,
        _totalStarBonus, _growth, _btnInternalAffairsParty, _heroThumb)
    METHODS(GuildwarSpotDetailUi, OnClickSpotList, OnClick_Party)
};

// A base, a portal or the lair of monsters.
class GuildwarSpotDetailUiForSpecial : public UiCtrlT<GuildwarSpotDetailUiParam> {
public:
    void OnTest() override;
    void OnInit() override { OnRefresh(0); }
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void ShowWaitTime();

    Ref<GwarSpotHeadUi> _head;
    Ref<Object> _monsterRoot;
    std::vector<Ref<GwarCmdUiBuffThumbUi>> _attackBuffIcons, _defenseBuffIcons;
    Ref<UILabel> _spotDescTitle, _spotDesc, _waitTime;
    // Only the first is used; OnRefresh hides the others.
    std::vector<Ref<HeroThumbUi>> _monsterInfos;
    FIELDS_ON(GuildwarSpotDetailUiForSpecial, UiCtrl, _head, _monsterRoot, _attackBuffIcons, _defenseBuffIcons, _spotDescTitle,
        _spotDesc, _waitTime, _monsterInfos)
};
