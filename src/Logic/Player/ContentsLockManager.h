#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IContentsLockManager.h"

#include <optional>
#include <vector>

// Shows a lock on every button whose content is still closed, and greets what has opened.
class ContentsLockManager final : public DataManager, public Fills<IContentsLockManager> {
public:
    void SetDemoBattleMode(bool isDemoBattle) override { _isDemoBattle = isDemoBattle; }
    void AddLocker(ILocker& locker) override { _lockerRoom.push_back(&locker); }
    void RemoveLocker(ILocker& locker) override { std::erase(_lockerRoom, &locker); }
    void KnockLockerRoom() override;
    static std::optional<bool> IsLockedBy(const ConstraintDef& constraint);    // none: it decides nothing
    const ConstraintDef* GetConstraintDef(int btId, int constraintIndex) const override;
    bool IsLockedByBtnId(ButtonType btnId) const override;

private:
    bool IsChecked(const ILocker& locker) const;

    std::vector<ILocker*> _lockerRoom;
    bool _isDemoBattle = false;    // its guardian is free to use
};
