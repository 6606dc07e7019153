#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/PlayerLvUp/PlayerLvUpPopupUiParam.h"

struct PlayerLevelDef;

// Congratulates the player on a new level, and says what it opens.
class PlayerLvUpPopupUi : public UiCtrlT<PlayerLvUpPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override { return _touchCloseBt->IsActive() ? UiCtrl::OnEscapeKey() : EscapeKey::Taken; }

private:
    void ShowContents(const PlayerLevelDef& reached, const PlayerLevelDef& news);

    Ref<UILabel> _tlSrc, _tlDest, _mslSrc, _mslDest, _slAmount;    // levels, the most stamina, and what is given at once
    std::vector<Ref<UISprite>> _cocBar;                            // a line for each thing that opens
    std::vector<Ref<UILabel>> _coChapter0, _coChapter1, _cocTeamLv;
    Ref<Object> _touchCloseBt;
    FIELDS_ON(PlayerLvUpPopupUi, UiCtrl, _tlSrc, _tlDest, _mslSrc, _mslDest, _slAmount, _cocBar, _coChapter0, _coChapter1,
        _cocTeamLv, _touchCloseBt)
};
