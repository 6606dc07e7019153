#include "View/Util/WrittenText.h"

#include "Engine/Ui/UILabel.h"

void GameViewUtil::ShowWritten(UILabel& label, std::string_view plain)
{
    label.SetText("");
    label.GetPrintedSize();    // the text before may have made the letters smaller
    std::string lines;
    label.Wrap(plain, lines, UntranslatedTextMarkType::Never);
    label.SetText(lines);
}
