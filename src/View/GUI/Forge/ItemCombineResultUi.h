#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Item.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// Over the combine page: the exclusive piece that has come out, with whoever it belongs to; or that the second piece is lost, and
// what another attempt costs.
class ItemCombineResultUi : public UiCtrl {
public:
    struct Answers {
        std::function<void()> onOk, onRetry, onClose;    // after a success; after a failure
    };
    void ShowSuccess(const std::shared_ptr<IItem>& item, Answers answers);
    void ShowFailure(const std::shared_ptr<IItem>& item, int retryCnt, Answers answers);

    void OnClickOkBt() { Answer(_answers.onOk); }
    void OnClickCombineRetryBt();
    void OnClickCloseBt() { Answer(_answers.onClose); }

    void OnTest() override;
    EscapeKey OnEscapeKey() override;    // answers first: who leaves loses the further attempts

private:
    struct OptDesc {
        Ref<UILabel> name, value;
        FIELDS(OptDesc, name, value)
    };
    int GetRetryPrice() const;    // none: -1
    static void Answer(const std::function<void()>& answer)
    {
        if (const auto then = answer)    // may show another result here
            then();
    }

    Ref<Object> _successUi, _failUi, _dollPivot, _retryBt;
    Ref<ItemEntryUiCtrl> _successResultItemUi, _failResultItemUi;
    Ref<UILabel> _successItemNameLb, _skillDesc, _failItemNameLb, _failInfoLb, _retryBtLb;
    std::vector<OptDesc> _opts;

    std::shared_ptr<IItem> _resultItem;
    int _retryCnt = 0;    // attempts that have failed
    Answers _answers;
    FIELDS_ON(ItemCombineResultUi, UiCtrl, _successUi, _failUi, _dollPivot, _successResultItemUi, _failResultItemUi,
        _successItemNameLb, _skillDesc, _failItemNameLb, _failInfoLb, _retryBtLb, _retryBt, _opts)
    METHODS(ItemCombineResultUi, OnClickOkBt, OnClickCombineRetryBt, OnClickCloseBt)
};
