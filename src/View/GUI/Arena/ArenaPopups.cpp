/*
 * Holds two small popups, one announcing a new arena tier and one asking about a purchase of
 * entries. Each gets its values through a typed parameter and copies them into its widgets once,
 * in OnInit, so the parameter has to be set before that runs. OnTest sets a sample parameter.
 */
#include "DB/I18N.h"
#include "DB/LeagueTierDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/ArenaUtil.h"
#include "Logic/Common/RewardNames.h"
#include "View/GUI/Arena/ArenaTierUpPopupUiParam.h"
#include "View/GUI/Arena/PurchaseArenaPntParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Util/TierEmblem.h"

// The player has reached a higher tier of the arena.
class ArenaTierUpPopupUi : public UiCtrlT<ArenaTierUpPopupUiParam> {
public:
    void OnTest() override { SetUiParam(ArenaTierUpPopupUiParam{.oldTier = 1, .newTier = 2}); }
    void OnInit() override
    {
        // A tier without a definition leaves the labels and emblem as the layout has them. Only
        // the new tier is checked, as it alone supplies the emblem.
        if (!LeagueTierDB::Get().FindDef(_uiParam->newTier))
            return;
        _tearFrom->SetText(ArenaUtil::GetTierName(_uiParam->oldTier, _uiParam->isOldChampion));
        _tearTo->SetText(ArenaUtil::GetTierName(_uiParam->newTier, _uiParam->isNewChampion));
        ArenaUtil::SetTierEmblemSprites(_uiParam->newTier, _uiParam->isNewChampion, _tierSymbolFrame, _tierSymbolLevel);
    }

private:
    Ref<UISprite> _tierSymbolFrame, _tierSymbolLevel;
    Ref<UILabel> _tearFrom, _tearTo;
    FIELDS_ON(ArenaTierUpPopupUi, UiCtrl, _tierSymbolFrame, _tierSymbolLevel, _tearFrom, _tearTo)
};
COMPONENT(ArenaTierUpPopupUi)

// Asks whether to pay for more entries. Whoever opened it buys them.
class PurchaseArenaPntPopUpUiCtrl : public UiCtrlT<PurchaseArenaPntParam> {
public:
    void OnTest() override { SetUiParam(PurchaseArenaPntParam{.srcCnt = 20}); }
    void OnInit() override
    {
        // An empty custom text means that the layout's own wording stays, here and for the title
        // below.
        if (!_uiParam->customMsg.empty())
            _message->SetText(_uiParam->customMsg);
        if (!_uiParam->customTitle.empty())
            _title->SetText(_uiParam->customTitle);
        _srcUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->srcUnit));
        // Both counts are shown as plain digits, without the grouping or formatting of I18N.
        _srcGoodsCount->SetText(std::to_string(_uiParam->srcCnt));
        _destGoodsCount->SetText(std::to_string(_uiParam->destCnt));
    }

private:
    Ref<UILabel> _title, _message, _srcGoodsCount, _destGoodsCount;
    Ref<UISprite> _srcUnit;
    FIELDS_ON(PurchaseArenaPntPopUpUiCtrl, UiCtrl, _title, _message, _srcGoodsCount, _destGoodsCount, _srcUnit)
};
COMPONENT(PurchaseArenaPntPopUpUiCtrl)
