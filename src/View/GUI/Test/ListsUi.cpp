/*
 * Fills four list views with made-up rows when the first frame comes. Two long lists get the
 * numbers 1 to 10000, and two short ones the first twelve of them; a callback then turns a number
 * into a row. Three lists share a plain row with a title and a caption, while the last builds
 * guild members.
 */
#include "Engine/Ui/UILabel.h"
#include "Entity/Guild.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "View/GUI/Guild/GuildInfoPanelUi.h"

#include <numeric>

// Shows the list views at work.
class ListsUiRow : public Component {
public:
    Ref<UILabel> _title, _caption;

    void Show(int number)
    {
        // Either label may be missing, as MAYBE allows, so one row type fits several layouts.
        if (_title)
            _title->SetText("Row " + std::to_string(number));
        if (_caption)
            _caption->SetText(std::to_string(number));
    }

private:
    FIELDS_ON(ListsUiRow, Component)
    MAYBE(ListsUiRow, _title, _caption)
};
COMPONENT(ListsUiRow)

class ListsUi : public Component {
public:
    void OnFirstFrame() override
    {
        std::vector<int> numbers(10000);
        std::iota(numbers.begin(), numbers.end(), 1);
        const auto fill = [](ListsUiRow& row, int number) { row.Show(number); };
        _rows->Rows<ListsUiRow>(numbers, fill);
        _grid->Rows<ListsUiRow>(numbers, fill);
        numbers.resize(12);
        _cards->Rows<ListsUiRow>(numbers, fill);
        _members->Rows<GuildInfoEntryUiCtrl>(numbers, [](GuildInfoEntryUiCtrl& row, int number) {
            constexpr int64_t day = 86'400'000;
            const auto& colors = ListSettings::Get().uiAttrib;
            GuildMember member;
            member.name = Format("Member {0}", number);
            // Levels run from 59 down to 48.
            member.lv = 60 - number;
            member.job = number == 1 ? GuildJobType::LEADER : GuildJobType::NORMAL;
            // Whole division, so the third member has 83333. Numbers start at 1, which keeps the
            // divisor from being 0.
            member.pnt = 250'000 / number;
            // In milliseconds: the first member is dated now, the twelfth eleven days ago.
            member.modifiedTime = ClockManager::serverTime() - (number - 1) * day;
            member.rank = number;
            row.UpdateWith(member, number % 2 ? colors.listRowColorA : colors.listRowColorB);
        });
    }

private:
    Ref<UIListView> _rows, _grid, _cards, _members;
    FIELDS_ON(ListsUi, Component, _rows, _grid, _cards, _members)
};
COMPONENT(ListsUi)
