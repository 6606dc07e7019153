/*
 * Holds the guild war's share of HomeMainUi. OnUpdate calls UpdateGuildwar, which derives
 * countdown, battle balloon and red mark from the remaining time, the button's lock and the guild
 * managers. The click handler lets guild members through to the war's own screen and shows others
 * a toast.
 */
#include "DB/I18N.h"
#include "Engine/Ui/Tweens.h"
#include "Entity/Shop.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Option/PopupStatus.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Home/HomeMainUi.h"
#include "View/GUI/Season/GWarHomeMainUiCtrl.h"

#include <utility>

// The guild war in the lobby: how long until it opens or closes, and the way there.

void HomeMainUi::UpdateGuildwar()
{
    const auto [time, isOpen, deltaRound] = GuildwarUtil::GetGuildWarRemainTime();
    const bool hasTime = time.GetTotalMilliseconds() > 0;    // else the player has no guild, or his guild no hours
    const bool isLocked =
        !_guildWarBtn->GetObject().IsActiveSelf() || (_guildWarBtn->_locker && _guildWarBtn->_locker->IsLocked());
    const bool isFighting = hasTime && isOpen && !isLocked;
    // The text is written only when the second changes, not at every update. The start value of -1
    // makes the first one count as a change.
    if (hasTime && std::exchange(_lastGWTimeSecond, time.GetSeconds()) != time.GetSeconds())
        _guildWarRemainTime->SetText(DateUtil::FormatTimeLeft_HHMMSS(time, true));
    _guildWarRemainTime->SetActive(hasTime);
    // Acting only on a change keeps the fade from starting over at every update while the fight
    // lasts.
    if (_battleTB->IsActiveSelf() != isFighting) {
        _battleTB->SetActive(isFighting);
        if (const Ref<TweenAlpha> tween = _battleTB->Get<TweenAlpha>(); isFighting && tween) {
            tween->SetFactor(0);
            tween->PlayForward();
        }
    }
    _guildWarBtn->ShowRedMark(
        IGuildManager::Get().isJoined() && (isFighting || IGuildwarSeasonManager::Get().HasResolvedQuest()));
}

void HomeMainUi::OnClickEnterWorldWars()
{
    if (!CanUseMenuButton())
        return;
    if (!IGuildManager::Get().isJoined())
        return talk::Toast(Tr("참여조건알림_왕국"));
    ContentResetUtil::CheckGwarDailyMissionReset([](bool) {
        GWarHomeMainUiCtrl::Open({}, [] {
            PopupStatus::Get().IncreaseConditionCount(PopupConditionType::GUILDWAR);
            PopupStatus::Get().Save();
        });
    });
}
