#pragma once
#include "View/GUI/GameConfig/DeviceOptionEntryUi.h"

// Which notifications reach the player while he does not play.
class GameConfigPushPageUi : public UiCtrl {
public:
    // Tells from which day on he gets notices, or none, in the words that the caller gives.
    static void NoticeMsg(bool useAlarm, const std::string& onValue, const std::string& offValue);

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    struct Reminder;

    void SetupNotice();
    void SetupGuildwar();
    void SendGuildwar(bool isOn);

    Ref<DeviceOptionEntryUi> _notice, _stamina, _newUserAttention, _gwar, _missionPush;
    FIELDS_ON(GameConfigPushPageUi, UiCtrl, _notice, _stamina, _newUserAttention, _gwar, _missionPush)
};
