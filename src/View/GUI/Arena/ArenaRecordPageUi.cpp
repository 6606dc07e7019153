/*
 * Lists the player's past arena fights. The page takes the records from the data manager on
 * opening and at each refresh, shows a mark when there are none, and has each row fill itself from
 * one record. It does no sorting: the rows follow the manager's order. FormatTimeAgo turns the
 * time of a fight into a rough age.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IArenaDataManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A fight that is over.
class RecordEntryUi : public Component {
public:
    void UpdateWith(const ArenaUserRecordData& record);

private:
    Ref<UserThumbUi> _userThumbUi;
    Ref<UILabel> _Name, _LastPlayedTime, _GuildName, _IncreaseValue, _level;
    Ref<Object> _WinSprite, _LoseSprite;
    FIELDS_ON(RecordEntryUi, Component, _userThumbUi, _Name, _LastPlayedTime, _GuildName, _IncreaseValue, _level, _WinSprite,
        _LoseSprite)
};
COMPONENT(RecordEntryUi)

// The player's last fights in the arena, the newest first.
class ArenaRecordPageUi : public UiCtrl {
public:
    void OnInit() override { Refresh(); }
    void OnRefresh(int) override
    {
        const auto records = IArenaDataManager::Get().GetRecordData();
        _emptyMark->SetActive(records.empty());
        _mainListView->Rows<RecordEntryUi>(
            records, [](RecordEntryUi& row, const ArenaUserRecordData& record) { row.UpdateWith(record); });
    }

private:
    Ref<UIListView> _mainListView;
    Ref<Object> _emptyMark;
    FIELDS_ON(ArenaRecordPageUi, UiCtrl, _mainListView, _emptyMark)
};
COMPONENT(ArenaRecordPageUi)

static std::string FormatTimeAgo(int64_t time)
{
    const int64_t now = ClockManager::serverTime();
    // A time at or after the server's present gives an empty text rather than a negative age.
    if (time >= now)
        return {};
    const TimeSpan ago = ClockManager::TimestampToLocalDateTime(now) - ClockManager::TimestampToLocalDateTime(time);
    // The largest unit that fits wins and the remainder is dropped: 26 hours read as 1 day, 90
    // minutes as 1 hour. Less than a minute leaves the text empty.
    if (ago.GetDays() >= 1)
        return I18N::NumberWithFormat(Tr("{0}_일_전"), ago.GetDays());
    if (ago.GetHours() >= 1)
        return I18N::NumberWithFormat(Tr("{0}_시간_전"), ago.GetHours());
    return ago.GetMinutes() >= 1 ? I18N::NumberWithFormat(Tr("{0}_분_전"), ago.GetMinutes()) : "";
}

void RecordEntryUi::UpdateWith(const ArenaUserRecordData& record)
{
    _userThumbUi->Setup(record.portraitId, record.badge, record.nobility, UserThumbUi::hidden, true);
    _Name->SetText(PlayerText::ToPlain(record.playerName));
    _GuildName->SetText(PlayerText::ToPlain(record.guildName));
    _LastPlayedTime->SetText(FormatTimeAgo(record.lastPlayedTime));
    _WinSprite->SetActive(record.hasWon);
    _LoseSprite->SetActive(!record.hasWon);
    const int climbed = record.increaseValue;
    // The sign is carried by arrow and colour, so the number itself is shown positive: -3 becomes
    // a red "▼ 3", 3 a green "▲ 3", and 0 a white dash.
    _IncreaseValue->SetText(climbed < 0 ? Format("[ff0000]▼ {0}[-]", -climbed)
            : climbed == 0              ? "[ffffff]-[-]"
                                        : Format("[00ff00]▲ {0}[-]", climbed));
    // Levels count from 0, and a negative one hides the label.
    _level->SetActive(record.lv >= 0);
    _level->SetText(std::to_string(record.lv + 1));
}
