/*
 * Claims waiting rewards in passes. Start creates a Run and sends what is claimable; each good
 * answer adds its rewards and leads to another pass, until nothing waits or a pass has taken
 * nothing off the list. The Run lives through the callbacks of its own request, while ClaimAll
 * holds just a weak_ptr, so IsRunning turns false by itself when the last callback is dropped.
 */
#include "View/GUI/Quest/ClaimAll.h"

#include "DB/I18N.h"
#include "Logic/Item/RewardUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/InstantErrorUiParam.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/NetErrorHelper.h"

#include <algorithm>
#include <utility>

class ClaimAll::Run : public std::enable_shared_from_this<Run> {
public:
    explicit Run(Source source)
        : _source(std::move(source)),
          _notice(
              GuiManager::Get().ShowPopup(UiId::InstantErrorUi, InstantErrorUiParam{.msg = Tr("아이템_수령_중"), .toggle = true}))
    {
    }
    Run(const Run&) = delete;
    // Also when a request ends without an answer: the session has told the player then.
    ~Run() { CloseNotice(); }

    void DoPass(const Ids& ids)
    {
        // Both callbacks hold the run. Without them it would end as soon as Start returns.
        const auto self = shared_from_this();
        _source.send(
            ids, [self, ids](const CompleteQuestResult& result) { self->TakeResult(ids, result); },
            [self](const NetError& error) { return HandleError(error); });
    }

private:
    void CloseNotice()
    {
        // Emptying _notice first lets this run twice without harm: the ending closes the notice
        // and the destructor calls here again.
        if (const Ref<UiCtrl> notice = std::exchange(_notice, nullptr))
            notice->Close();
    }

    void TakeResult(const Ids& sent, const CompleteQuestResult& result)
    {
        if (result.result != 0 || result.warning == WarningCode::ResetContent)
            return Fail();
        std::ranges::copy(RewardUtil::MergeRewards({result.basicRewards}), std::back_inserter(_gained));    // the box stays apart
        // Asked only after the answer, so the source must already reflect it; otherwise the ids
        // just sent would still seem to wait and the run would stop.
        const Ids left = _source.getClaimable();
        const auto isLeft = [&](int id) { return std::ranges::find(left, id) != left.end(); };
        // If 1 and 2 were sent and 1, 2 and 3 are left, nothing was taken and the run stops. If 2
        // and 5 are left, 1 is gone and the next pass asks for 2 and 5.
        if (left.empty() || std::ranges::all_of(sent, isLeft))    // a server that gives nothing would be asked for ever
            ShowGained(left.empty());
        else
            DoPass(left);
    }

    void ShowGained(bool hasTakenAll)
    {
        CloseNotice();
        // When nothing was gained, a failure is told only if something still waits.
        if (!_gained.empty())
            GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = _gained});
        else if (!hasTakenAll)
            missionRewards::TellFailure();
    }

    void Fail()
    {
        CloseNotice();
        missionRewards::TellFailure();
    }

    static NetErrorResult HandleError(const NetError& error)
    {
        return NetErrorHelper::ShowErrorMsg(error, {{ErrorCode::MismatchedQuestTime, Tr("알림"), Tr("다시_시도해_주세요.")}});
    }

    Source _source;
    Ref<UiCtrl> _notice;
    std::vector<Reward> _gained;
};

void ClaimAll::Start(Source source)
{
    // A run under way is treated like an empty list, so the source is not even asked.
    const Ids ids = IsRunning() ? Ids() : source.getClaimable();
    if (ids.empty())
        return;
    const auto run = std::make_shared<Run>(std::move(source));
    _run = run;
    run->DoPass(ids);
}
