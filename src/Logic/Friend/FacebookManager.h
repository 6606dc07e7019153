/*
 * Answers questions about the invitation event from two shared records that a player status
 * brings. Until the quest record has come, the count is zero, the quest list is empty and the
 * lookup by id gives null, so callers need no check of their own for the first two.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IFacebookManager.h"

// Keeps the event of inviting friends from the social network as the server told it.
class FacebookManager final : public EntityDataManager, public Fills<IFacebookManager> {
public:
    FacebookManager() : EntityDataManager(DataKeeper::FacebookManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::string GetId() const override { return _facebookId; }
    void SetId(const std::string& id) override { _facebookId = id; }
    // Null until a player status has brought the event.
    std::shared_ptr<TimedEvent> GetEvent() const override { return _eventStatus; }
    int GetInvitedCount() const override { return _questStatus ? _questStatus->invitedCount : 0; }
    Quests GetQuests() const override { return _questStatus ? _questStatus->quests : Quests(); }
    // The result may be null, and it must not be kept beyond the quest status it came from.
    const QuestInfo* GetQuestInfoById(int id) const override;
    void SetQuestStatus(const FacebookInviteFriends_Quest& changed) override;

private:
    void Apply(const FacebookInviteFriends_Quest& changed);

    std::string _facebookId;
    std::shared_ptr<TimedEvent> _eventStatus;
    std::shared_ptr<FacebookInviteFriendsStatus> _questStatus;
};
