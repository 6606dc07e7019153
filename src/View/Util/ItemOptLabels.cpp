/*
 * Fills one row of an option list, either from a real item, with a comparison if wanted, or from a
 * definition that knows only a range. Labels that a screen lacks are passed over, and those
 * without content are emptied, so a row used again keeps no old text.
 */
#include "View/Util/ItemOptLabels.h"

#include "DB/I18N.h"
#include "DB/ItemDef.h"
#include "Engine/Ui/UILabel.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Item/ItemUtil.h"

static void Fill(const Ref<UILabel>& label, const std::string& text)
{
    if (label)
        label->SetText(text);
}

void GameViewUtil::ShowDifference(const Ref<UILabel>& label, int difference, std::string_view size)
{
    if (!label)
        return;
    label->SetText(difference == 0 ? "" : std::string(difference > 0 ? "▲ " : "▼ ").append(size));
    // An equal value also gets the red, but its text is empty.
    label->SetColor(Color::Rgb(difference > 0 ? 0x56c28a : 0xe2605a));
}

// All that the other item has of an option counts once: in the first row that names it. So the rows add up.
static int GetValueBeside(const Item& item, int optIndex, const Item& other)
{
    // If the item has the option twice, with 10 and 5, and the other has 12 in all, the rows show
    // -2 and +5. Together that is 15 - 12 = 3.
    const ItemOptType type = ItemUtil::GetOptType(item, optIndex);
    for (int i = 0; i < optIndex; i++)
        if (ItemUtil::GetOptType(item, i) == type)
            return 0;
    return ItemUtil::GetSumItemOptVal(other, type);
}

void GameViewUtil::FillItemOptLabelsWithItem(
    Ref<UILabel> name, Ref<UILabel> value, Ref<UILabel> comparison, const Item& item, int optIndex, const Item* comparedWith)
{
    Fill(comparison, "");
    const ItemOptType type = ItemUtil::GetOptType(item, optIndex);
    if (type == ItemOptType{}) {
        Fill(name, "");
        return Fill(value, "");
    }
    const int worth = ItemUtil::GetOptVal(item, optIndex);
    Fill(name, ItemOptTypeS::GetTypeString(type));
    Fill(value, ItemOptUiUtil::ToString(type, worth));
    if (!comparison || !comparedWith)
        return;
    const int difference = worth - GetValueBeside(item, optIndex, *comparedWith);
    // The arrow already shows the sign, so the text takes the absolute value.
    ShowDifference(comparison, difference, ItemOptUiUtil::ToString(type, std::abs(difference)));
}

void GameViewUtil::FillItemOptLabelsWithItemDef(
    Ref<UILabel> name, Ref<UILabel> value, Ref<UILabel> comparison, const ItemDef& itemDef, int optIndex)
{
    Fill(comparison, "");
    const ItemOptType type = itemDef.mainOptType;
    const std::vector<int>& range = itemDef.mainOptValRange;
    if (optIndex != 0 || type == ItemOptType{} || range.size() < 2) {
        // Only the main option is known beforehand. With subOptNum 2, rows 1 and 2 name a random
        // option and row 3 is blank.
        Fill(name, optIndex <= itemDef.subOptNum ? Tr("무작위_옵션") : "");
        return Fill(value, "");
    }
    Fill(name, ItemOptTypeS::GetTypeString(type));
    const std::string least = ItemOptUiUtil::ToString(type, range[0]), most = ItemOptUiUtil::ToString(type, range[1]);
    // The texts are compared, not the numbers: two values that read the same are shown once.
    Fill(value, least == most ? least : least + " ~ " + most);
}
