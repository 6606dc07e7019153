/*
 * Decides from the constraint tables whether a button's content is closed, and keeps the
 * registered lockers in step with that. KnockLockerRoom does the round: it works out each lock,
 * compares it with the state remembered in the locker, shows or hides it and reserves a greeting
 * for what has opened. It has to be called after a change in progress, as adding a locker does not
 * update it. Lockers are held as bare pointers and must be removed before they are destroyed.
 */
#include "Logic/Player/ContentsLockManager.h"

#include "DB/ConstraintDB.h"
#include "DB/ContentsUnlockDB.h"
#include "DB/LobbyButtonDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Popups/ContentsUnlockPopupUiParam.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(ContentsLockManager)

static const ContentsUnlockDef* FindUnlockDef(int btId)
{
    // Unlock definitions are numbered from the button's id: button 105 has definition 100105.
    constexpr int idxNumber = 100000;
    return ContentsUnlockDB::Get().FindDef(btId + idxNumber);
}

const ConstraintDef* ContentsLockManager::GetConstraintDef(int btId, int constraintIndex) const
{
    const ContentsUnlockDef* def = FindUnlockDef(btId);
    // A button without a definition and an index outside its list both give null.
    const bool hasIndex = def && constraintIndex >= 0 && constraintIndex < int(def->constraint.size());
    return hasIndex ? ConstraintDB::Get().FindDef(def->constraint[size_t(constraintIndex)]) : nullptr;
}

// ---- Is it locked? ----

static bool HasClearedStage(const PlayerStatus& player, int stageId)
{
    // Without a stage list nothing counts as cleared, and a stage that is listed with a clear
    // count of 0 does not either.
    return player.stageListStatus && std::ranges::any_of(player.stageListStatus->stages, [stageId](const auto& stage) {
        return stage->sheetId == stageId && stage->clearCount >= 1;
    });
}

std::optional<bool> ContentsLockManager::IsLockedBy(const ConstraintDef& constraint)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const int openUntilLv = FrontInfo::_offlineTest() ? OfflineBook::Get().openUntilLv : 0;
    switch (constraint.constraintType()) {
    case ConstraintType::ctStage: return !HasClearedStage(player, constraint.stageId);
    // The stored level counts one higher here: with 9 stored, a demand of 10 is open and 11 is
    // locked. In the offline test openUntilLv can only raise that level, never lower it.
    case ConstraintType::ctCorpsLv: return std::max(player.lv + 1, openUntilLv) < constraint.corpsLv;
    case ConstraintType::ctGuild: return !IGuildManager::Get().isJoined();
    case ConstraintType::ctClose: return true;
    // No decision, so IsLockedByBtnId goes on to the next constraint.
    default: return {};
    }
}

// The first constraint that decides is the only one.
bool ContentsLockManager::IsLockedByBtnId(ButtonType btnId) const
{
    constexpr int firstButtonId = 100;
    // Ids below 100 are never locked, and neither is anything before there is a player manager to
    // ask.
    if (DeveloperConfig::Get().misc.contentsUnlock || !IPlayerManager::IsFilled() || int(btnId) < firstButtonId)
        return false;
    const ContentsUnlockDef* def = FindUnlockDef(int(btnId));
    for (int constraintId : def ? def->constraint : std::vector<int>()) {
        // A 0 ends the list as open, so constraints after it are not looked at.
        if (constraintId == 0)
            return false;
        // With a guild constraint before a level constraint, a guild member gets an open button
        // whatever his level.
        if (const auto isLocked = IsLockedBy(ConstraintDB::Get().GetDef(constraintId)))
            return *isLocked;
    }
    return false;
}

// ---- The locks on screen ----

bool ContentsLockManager::IsChecked(const ILocker& locker) const
{
    const ButtonType button = locker.GetButtonType();
    return !(_isDemoBattle && button == ButtonType::BBT_Guardian) && !DeveloperConfig::Get().misc.contentsUnlock
        && button != ButtonType::BT_Unknow && locker.GetSceneType() != UISceneType::ST_Unknow;
}

// Showing or hiding a lock may bring or remove others.
void ContentsLockManager::KnockLockerRoom()
{
    std::vector<ButtonType> opened;
    // Walks a copy, because SetShown may change the room. A pointer no longer in the room is
    // skipped before it is touched, as its locker may be gone. Lockers added meanwhile wait for
    // the next round.
    for (ILocker* locker : std::vector(_lockerRoom)) {
        if (std::ranges::find(_lockerRoom, locker) == _lockerRoom.end())
            continue;
        const bool isChecked = IsChecked(*locker);
        const bool isLocked = isChecked && IsLockedByBtnId(locker->GetButtonType());
        // For an unchecked locker the exchange is not run, so its remembered state survives. A
        // lock hidden by the developer switch is therefore not greeted as opened.
        const bool wasLocked = isChecked && std::exchange(locker->_isLockedByContentsLockManager, isLocked);
        if (wasLocked && !isLocked)
            if (const ContentsUnlockDef* def = FindUnlockDef(int(locker->GetButtonType())); def && def->unlockAni == 1)
                opened.push_back(locker->GetButtonType());
        locker->SetShown(isLocked);
    }
    // Reserved after the round, and only for buttons that have a lobby definition.
    for (const ButtonType button : opened)
        if (const LobbyButtonDef* def = LobbyButtonDB::Get().FindDef(int(button)))
            IHomeEventBroker::Get().ReserveEvent(HomeEventId::ContentsUnlock, ContentsUnlockPopupUiParam::screen,
                ContentsUnlockPopupUiParam{.lobbyButtonDbId = def->id});
}
