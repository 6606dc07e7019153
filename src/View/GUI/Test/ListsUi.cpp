#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/UIListView.h"

#include <numeric>

// Shows the list views at work.
class ListsUiRow : public Component {
public:
    Ref<UILabel> _title, _caption;

    void Show(int number)
    {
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
    }

private:
    Ref<UIListView> _rows, _grid, _cards;
    FIELDS_ON(ListsUi, Component, _rows, _grid, _cards)
};
COMPONENT(ListsUi)
