#include "View/GUI/Test/TestListUi.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"

#include <numeric>

COMPONENT(TestListRow)
COMPONENT(TestListSlot)
COMPONENT(TestListUi)

static constexpr size_t rowCounts[] = {10000, 100, 3};

void TestListUi::OnInit()
{
    for (int i = 0; i < int(std::size(rowCounts)); i++)
        _filter->Setup(i, I18N::Number(rowCounts[i]), TabState::Disable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                ShowRows(rowCounts[idx]);
        });
    _filter->Show(0);

    std::vector<int> items(1000);
    std::iota(items.begin(), items.end(), 1);
    _slots->Rows<TestListSlot>(items, [](TestListSlot& slot, int item) {
        static constexpr const char* icons[] = {"Item_Weapon", "Shop_Gold", "Item_RewardType_Gem", "Item_RewardType_Exp"};
        slot._icon->SetSpriteName(icons[item % std::size(icons)]);
        slot._frame->SetSpriteName("slot_" + std::to_string(item % 6));
        slot._count->SetText(std::to_string(item));
    });
}

void TestListUi::ShowRows(size_t count)
{
    std::vector<int> ranks(count);
    std::iota(ranks.begin(), ranks.end(), 1);
    _rows->Rows<TestListRow>(
        ranks,
        [this](TestListRow& row, int rank) {
            row._name->SetText(Tr("시험_줄_{0}", rank));
            row._value->SetText(I18N::Number(1'000'000 / rank));
            row._chosen->SetActive(row.index == _chosenRow);
        },
        [this](TestListRow& row, int index) {
            _chosenRow = index;
            row.scrollView->Refresh();
        });
}
